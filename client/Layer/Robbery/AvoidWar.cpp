/*
 * Shows the price and length of a truce from the robbery's terms and asks the server for one when
 * a use button is tapped. A granted truce goes to `endCall_`, and the popup closes; a refusal
 * leaves it open for another try, while a failed request closes it.
 */
#include "client/Layer/Robbery/AvoidWar.h"

#include "client/Global/PlayerInfo.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/csh.h"
#include "common/Data/Codes.h"
#include "common/Data/DataManager.h"
#include "common/Protocol/DuoBao.h"
#include "engine/UI/Button.h"

namespace salient {
namespace {

const Row& robberyTerms() {
    return *DataManager::getTempData("DuoBaoTemp").front();
}

// The table holds minutes. Dividing by 60.0 keeps the fraction, so 90 gives 1.5 hours.
double truceHours() {
    return robberyTerms().integer("goldFbcMin") / 60.0;
}

}  // namespace

AvoidWar::AvoidWar(std::function<void(int seconds)> endCall) : endCall_(std::move(endCall)) {
    setOutTouchEnabled(false);
    Node* dialog = setCurrentBg(csh::createNormal("res/ncsui/AvoidWar.json"));
    dialog->find<ui::Button>("btn_close")->onTap([this] { removeBg(); });
    dialog->find<ui::Button>("btn_use_1")->onTap([this] { buy(0); });
    dialog->find<ui::Button>("btn_use_2")->onTap([this] { buy(1); });

    const std::string& price = robberyTerms().text("fbcNeedGold");
    dialog->find<engine::Label>("count")->setText(
        fmt::format("x{}", PlayerInfo::getBagItemCountByID(Constant::kTruceTokenID)));
    dialog->find<engine::Label>("desc_2")->setText(fmt::format("消耗：{}钻石", price));
    dialog->find<engine::Label>("Label_18")->setText(fmt::format("{}钻石免战{}小时", price, truceHours()));
}

void AvoidWar::buy(Byte isGold) {
    const auto answered = [this](const FbcRequest::Reply& reply) {
        if (reply.isSuc != 1) return;
        // `remainSec` is all the truce left, while the message names the hours added. Closing
        // comes last because `endCall_` belongs to this popup.
        endCall_(reply.remainSec);
        ShowText::createAndRun(fmt::format("免战成功,免战时间增加{}小时", truceHours()));
        removeBg();
    };
    // The page beneath will show whether the truce holds.
    NetworkManager::sendPack(this, FbcRequest{.isGold = isGold}, answered, [this] { removeBg(); });
}

}  // namespace salient
