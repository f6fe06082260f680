/*
 * Shows the player's name, level, stamina, points and currencies, and offers to buy stamina.
 * `updateAll` reads everything from the shared player state, once when the layer is built and
 * again at each player update while the layer is entered. The purchases change no label
 * themselves.
 */
#include "client/Layer/Legacy/Main/PlayHandLayer.h"

#include "client/Global/PlayerInfo.h"
#include "client/Global/Stamina.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Factories.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "common/Protocol/Player.h"
#include "engine/UI/LoadingBar.h"

namespace salient {
namespace {

constexpr std::string_view kPortrait = "zhuye/icon_touxiang.png";

/// 100 + 30/100 for 130 out of 100.
std::string staminaText(int stamina, int cap) {
    // Exactly at the cap the plain form still applies: 100/100.
    return stamina > cap ? fmt::format("{} + {}/{}", cap, stamina - cap, cap) : fmt::format("{}/{}", stamina, cap);
}

}  // namespace

PlayHandLayer::PlayHandLayer()
    : palyTemp_(DataManager::requireItem("PlayerTemp", "tempID", 1)),
      root_(add(csh::create("res/ccsui/PlayHandLayer.json"))) {
    const auto notOpen = [] { ShowText::createAndRun("此功能暂未开放"); };
    root_->find<ui::Button>("btn_tili")->onTap([this] { addTili(); });
    root_->find<ui::Button>("btn_gold")->onTap(notOpen);
    root_->find<ui::Button>("btn_zuanshi")->onTap(notOpen);
    updateAll();
}

void PlayHandLayer::updateAll() {
    // Read once, so that the label and the bar show the same value.
    const int stamina = PlayerInfo::stamina();
    const int cap = palyTemp_.integer("maxRecoveryTiLi");
    const std::pair<const char*, std::string> texts[] = {
        {"hand_name", PlayerInfo::state.player.name},
        {"hand_lv", fmt::format("lv{}", PlayerInfo::state.player.level)},
        {"hand_li", staminaText(stamina, cap)},
        {"hand_tyl", fmt::format("{}/{}", PlayerInfo::state.currentPoint, PlayerInfo::state.allPoint)},
        {"hand_jw", std::to_string(PlayerInfo::state.player.gold)},
        {"hand_go", std::to_string(PlayerInfo::state.player.money)},
    };
    for (const auto& [label, text] : texts) root_->find<engine::Label>(label)->setText(text);
    root_->find<ui::Image>("ico_commander")->setImage(kPortrait);

    // The whole of the experience bar is the sum of both numbers: an `exp` of 30 and an
    // `expOfUpgrade` of 70 fill 30 percent.
    const std::tuple<const char*, int, int> bars[] = {
        {"change_type_xp", PlayerInfo::state.player.exp,
         PlayerInfo::state.player.exp + PlayerInfo::state.player.expOfUpgrade},
        {"change_type_tili", stamina, cap},
        {"change_type_tsl", PlayerInfo::state.currentPoint, PlayerInfo::state.allPoint},
    };
    for (const auto& [bar, value, whole] : bars) {
        // A whole of 0 gives an empty bar instead of a division by zero. The float factor comes
        // first, so 1 of 3 gives 33.3 and not 0. Stamina above its cap passes more than 100.
        root_->find<ui::LoadingBar>(bar)->setPercent(whole > 0 ? 100.0f * value / whole : 0);
    }
}

void PlayHandLayer::addTili() {
    PlayerInfo::buyPower();
}

void PlayHandLayer::network_request() {
    NetworkManager::sendPack(this, BuyPowerRequest{}, [](const BuyPowerRequest::Reply& reply) {
        // Any result but 1 is told as a failure.
        ShowText::createAndRun(reply.result == 1 ? "购买成功" : "购买失败");
    });
}

void PlayHandLayer::onEnter() {
    // Bound on entering and cleared in `onExit`, so the callback, which holds `this`, is dropped
    // when the layer leaves.
    listeners_.onAny(
        this, [this] { updateAll(); }, Constant::Event::NET_PLAYER_UPDATE);
}

PlayerIcon::PlayerIcon(Id id, Vec2 pos) : playerID(id) {
    add(Sprite::create({.img = std::string(kPortrait), .pos = pos}));
}

}  // namespace salient
