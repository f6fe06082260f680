/*
 * Shows the player's name, id, level, experience, title, avatar and stamina in a panel inside a
 * `CoverLayerManager`. `fill` writes all of these from the shared `PlayerInfo` state and is
 * registered with `keepShown`, so the panel holds no copy of the data. The settings button swaps
 * this panel for the settings one within the same host. An avatar change goes to the server first
 * and reaches `PlayerInfo` only when the reply carries an icon.
 */
#include "client/Layer/Profile/PlayerInformation.h"

#include "client/Com/EventHelper.h"
#include "client/Com/Routes/Profile.h"
#include "client/Global/Lookups.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/Records.h"
#include "client/Global/Settings.h"
#include "client/Global/Stamina.h"
#include "client/Layer/Profile/Setting.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Popup/CoverLayerManager.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "common/Protocol/Player.h"
#include "engine/UI/Button.h"
#include "engine/UI/LoadingBar.h"

namespace salient {
namespace {

std::string wornTitle() {
    // The title counts only if its id is among the player's achievements, whatever `titleID` says.
    const bool isOwned =
        findRecord(PlayerInfo::state.attainmentSnaps, &AttainmentSnap::tempID, PlayerInfo::state.titleID);
    const Row* row = isOwned ? DataManager::getDataItem("ChengJiu", "tempID", PlayerInfo::state.titleID) : nullptr;
    // Falls back to the "no title" text in three cases: the title is not owned, its row is
    // missing, or the row has an empty name.
    return row && !row->text("name").empty() ? row->text("name") : "无称号";
}

}  // namespace

PlayerInformation::PlayerInformation() : root_(add(csh::createNormal("res/ncsui/vwk_info.json"))) {
    setSize(root_->size());
    root_->find<ui::Button>("btn_back")->onTap([this] { CoverLayerManager::close(this); });
    root_->find<ui::Button>("btn_add")->onTap([] { PlayerInfo::buyPower(); });
    root_->find<ui::Button>("btn_setting")->onTap([this] { openSettings(); });
    root_->find<ui::Button>("btn_icon")->onTap([] { ShowText::createAndRun("此功能暂未开放"); });
    PlayerInfo::keepShown(this, [this] { fill(); });
}

std::string PlayerInformation::staminaText(int total, int cap) {
    // Stamina exactly at the cap still prints as one number: 100 of 100 gives "100", and 101 gives
    // "100 + 1".
    return total <= cap ? std::to_string(total) : fmt::format("{} + {}", cap, total - cap);
}

void PlayerInformation::fill() {
    const TPlayer& player = PlayerInfo::state.player;
    // Takes strings and numbers alike, as `fmt::to_string` formats both. The label may be a path
    // through the node tree.
    const auto write = [this](const char* label, const auto& value) {
        root_->find<engine::Label>(label)->setText(fmt::to_string(value));
    };
    write("img_name/lab_txt", player.name);
    write("img_id/lab_txt", player.playerID);
    write("img_lv/lab_txt", player.level);
    write("img_lvmax/lab_txt", player.exp);
    write("img_lvmax/lab_max", fmt::format(" / {}", player.expOfUpgrade));
    // Puts the "/ needed" label right behind the current experience. It must follow the writing of
    // `lab_txt`, whose right edge moves with its text.
    root_->find("img_lvmax/lab_max")->setX(root_->find("img_lvmax/lab_txt")->bounds().right());
    write("lb_title", wornTitle());
    write("lab_ver", "版本号:" + Tool::getCurrentVersion());
    root_->find<ui::Image>("icon_bg/avatar")->setImage(Tool::getAvatartPathByID(player.headIcon));

    const int stamina = PlayerInfo::stamina();
    // The cap is read from the row with `tempID` 1, whatever the player's level. `requireItem` is
    // used because the text and the bar below both need a value.
    const int cap = DataManager::requireItem("PlayerTemp", "tempID", 1).integer("maxRecoveryTiLi");
    write("lab_tili1", staminaText(stamina, cap));
    write("lab_tili2", cap);
    // The 100.0 makes this a floating-point division: 45 of 120 gives 37.5, where integers would
    // give 37.
    root_->find<ui::LoadingBar>("ProgressBar_17")->setPercent(100.0 * stamina / cap);
}

void PlayerInformation::openSettings() {
    auto* host = ancestor<CoverLayerManager>();
    // The callback captures the host and not `this`, since it runs for the removal of this very
    // panel.
    host->removeBg([host] { host->setCurrentBg(std::make_unique<Setting>()); });
}

void PlayerInformation::change_icon_request(const std::string& icon) {
    // Sent without an owner, and the callback captures nothing of the panel, so it does not depend
    // on the panel still being open.
    NetworkManager::sendPack(Owner::none(), ChoicePlayerIconRequest{.playerIcon = icon}, Wait::None,
                             [](const ChoicePlayerIconRequest::Reply& reply) {
                                 ShowText::createAndRun(reply.playerIcon ? "更换成功" : "更换失败");
                                 // A reply without an icon means the change failed, and the stored
                                 // avatar stays as it was.
                                 if (!reply.playerIcon) return;
                                 // Stored before the event goes out, so that listeners reading
                                 // `PlayerInfo` find the new avatar.
                                 PlayerInfo::noteAvatar(*reply.playerIcon);
                                 EventHelper::sendEvent(Constant::Event::NET_PLAYER_HAND_CHANGE);
                             });
}

void Routes::openProfile() {
    auto* host = CoverLayerManager::create();
    host->setOutTouchEnabled(false);
    host->setCurrentBg(std::make_unique<PlayerInformation>());
}

}  // namespace salient
