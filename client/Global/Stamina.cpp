// The dialogue that sells stamina.

#include "client/Com/Routes/Guide.h"
#include "client/Com/Routes/MessageBox.h"
#include "client/Com/Routes/Toast.h"
#include "client/Global/PlayerInfo.h"
#include "client/Network/NetworkManager.h"
#include "common/Data/DataManager.h"
#include "common/Protocol/Player.h"
#include "common/Protocol/Vip.h"
#include "common/Rules/StaminaOffer.h"

namespace salient::PlayerInfo {
namespace {

/// Seconds until the box has opened, so that the guide finds its button at rest.
constexpr float kGuideDelay = 0.5f;

// Only a result of 1 runs `onBought`. Any other shows the failure toast, and the caller hears
// nothing.
void buy(const std::function<void()>& onBought) {
    NetworkManager::sendPack(Owner::none(), BuyPowerRequest{}, [onBought](const BuyPowerRequest::Reply& reply) {
        const bool bought = reply.result == 1;
        Routes::showToast(bought ? "购买成功" : "购买失败");
        if (bought && onBought) onBought();
    });
}

void showBuyPowerPanel(int price, const std::function<void()>& onBought, const std::function<void(Node*)>& guideHook) {
    const auto confirm = [onBought, isGuided = guideHook != nullptr] {
        if (isGuided) Routes::showHelpLayer();
        buy(onBought);
    };
    const std::string question = fmt::format("是否花费{}钻石购买{}体力?", price, Constant::kStaminaPerPurchase);
    Node* okButton = Routes::showMessageBox(question, Routes::BoxStyle::OkCancel, confirm);
    // Without a button there is nothing to point at, and the hook is not called.
    if (okButton && guideHook) {
        Director::get().scheduler().after(okButton, kGuideDelay, [guideHook, okButton] { guideHook(okButton); });
    }
}

}  // namespace

// Asks the server first how many purchases were made, and decides in the reply. With 2 made, the
// price comes from row 3 of `BuyNumberCost`, and the VIP level's `buyPhysical` must be at least 3.
void buyPower(std::function<void()> onBought, std::function<void(Node*)> guideHook, const std::string& reason) {
    const auto offer = [onBought = std::move(onBought), guideHook = std::move(guideHook),
                        reason](const VipFunTimesRequest::Reply& times) {
        // A refusal ends it here: no box opens, and neither callback runs.
        if (times.refused) return;
        const Row& vip = DataManager::requireItem("VipTemp", "vip", state.player.vipLevel);
        // Null when the table has no row for the next purchase. That ends the sale even where the
        // VIP level would allow more.
        const Row* prices = DataManager::getDataItem("BuyNumberCost", "number", times.buyPower + 1);
        const bool isAllowed = times.buyPower < vip.integer("buyPhysical");
        if (isAllowed && prices) {
            return showBuyPowerPanel(prices->integer("buyPhysical"), onBought, guideHook);
        }
        // Within the VIP limit only a missing price leads here, hence the fixed text. `reason`
        // stands before either text.
        Routes::showToast(reason + (isAllowed ? "今日购买次数已用完" : staminaSoldOut(state.player.vipLevel)));
        // Null tells the guide that no button will come, so a hook must accept it.
        if (guideHook) guideHook(nullptr);
    };
    NetworkManager::sendPack(Owner::none(), VipFunTimesRequest{}, Wait::AtOnce, offer);
}

}  // namespace salient::PlayerInfo
