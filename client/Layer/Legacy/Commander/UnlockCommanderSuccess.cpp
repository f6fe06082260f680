/*
 * Fills a popup with a commander's portrait and name over a fan that keeps turning, and waits for
 * its button.
 */
#include "client/Layer/Legacy/Commander/UnlockCommanderSuccess.h"

#include "client/Global/Commanders.h"
#include "client/Layer/Legacy/Commander/OfficerPictures.h"
#include "client/Widget/csh.h"
#include "engine/Text/Label.h"
#include "engine/UI/Button.h"
#include "engine/UI/Image.h"

namespace salient {
namespace {

constexpr float kFanSeconds = 15;

}  // namespace

UnlockCommanderSuccess::UnlockCommanderSuccess(int leaderTempID) {
    setZ(OverlayZ::kPopup);
    Node* panel = add(csh::create("res/ccsui/UnlockCommanderSuccess.json"));
    // One full turn takes kFanSeconds and then starts again.
    panel->find("fan")->run(act::forever(act::rotateBy(kFanSeconds, 360)));
    panel->find<ui::Image>("portrait")->setImage(OfficerPictures::portrait(leaderTempID));
    panel->find<engine::Label>("text")->setText(
        fmt::format("您获得了{}!", PlayerInfo::getCommanderByID(leaderTempID)->name));
    // The callback is read at the tap, so it may be set after construction or left out. It runs
    // before the removal, which can destroy this layer and the callback with it.
    panel->find<ui::Button>("btn_ok")->onTap([this] {
        if (onTap_) onTap_();
        removeFromParent();
    });
}

}  // namespace salient
