/*
 * Shows what a victory has added to the player's experience. The constructor writes the standing
 * from before the battle and sends the bar on its way; when the bar arrives, its callback writes
 * the new standing and calls `done`. Both standings come from the gain record, while name, icon
 * and badge come from the global player state.
 */
#include "client/Layer/Result/PlayerGainPanel.h"

#include "client/Global/LevelUp.h"
#include "client/Global/Lookups.h"
#include "client/Global/PlayerInfo.h"
#include "client/Widget/Bar/ProgressBar.h"
#include "client/Widget/csh.h"
#include "common/Data/Tool.h"
#include "engine/Text/Label.h"

namespace salient {
namespace {

constexpr float kFadeInSeconds = 0.5f;
constexpr float kBarStretch = 1.2f;
constexpr int kHurriedSpeed = 5;

}  // namespace

// 50 of 200 gives 25. A need of 0 would divide by zero, so it counts as empty.
float expPercent(int exp, int needed) {
    return needed > 0 ? 100 * static_cast<float>(exp) / static_cast<float>(needed) : 0;
}

PlayerGainPanel::PlayerGainPanel(const PlayerExpSnap& gain, bool isHurried, std::function<void()> done) {
    add(csh::createNormal("res/ncsui/fightEndPlayerLayer.json"));
    setCascadeOpacity(true);
    // Starts unseen; the cascade lets the children fade in along with the panel.
    setOpacity(0);
    run(act::fadeIn(kFadeInSeconds));

    const TPlayer& player = PlayerInfo::state.player;
    find<ui::Image>("icon")->setImage(Tool::getPlayerIcon());
    find<engine::Label>("nameLabel")->setText(player.name);
    find<engine::Label>("expAddLabel")->setText(fmt::format("Exp+{}", gain.addExp));
    // Full experience at the top level: nothing more can be gained.
    find("badge")->setVisible(player.level == kTopLevel && player.exp == player.expOfUpgrade);
    showStanding(gain.orgLevel, gain.orgExp);

    Node* track = find("expBg");
    auto* bar = track->emplace<ProgressBar>(
        ProgressBarDesc{.img = "progressbar/jingyan_tiao.png", .isScale9 = false, .pos = track->size().center()});
    bar->setScaleX(kBarStretch);
    // Experience counts within a level, so the end is measured by the need of the new level and
    // the start by that of the old. From level 5 to 7 the round count is 3: the rest of 5, the
    // whole of 6 and a part of 7.
    const float end = expPercent(gain.curExp, PlayerInfo::expNeededAt(gain.level));
    bar->runToPercent({.startPercent = expPercent(gain.orgExp, PlayerInfo::expNeededAt(gain.orgLevel)),
                       .endPercent = end,
                       .speed = isHurried ? kHurriedSpeed : 1,
                       .roundCount = gain.level - gain.orgLevel + 1,
                       .callHandler = [this, bar, end, gain, done = std::move(done)] {
                           // Sets the exact end, whatever the run has left on the bar.
                           bar->setPercent(end);
                           showStanding(gain.level, gain.curExp);
                           done();
                       }});
}

void PlayerGainPanel::showStanding(int level, int exp) {
    find<engine::Label>("lvLabel")->setText(std::to_string(level));
    find<engine::Label>("expLabel")
        ->setText(Tool::numberFormat(exp) + "/" + Tool::numberFormat(PlayerInfo::expNeededAt(level)));
}

}  // namespace salient
