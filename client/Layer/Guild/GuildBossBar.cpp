/*
 * Works out how much of a boss is left and shows it, with the player's own damage, as text and
 * bars.
 */
#include "client/Layer/Guild/GuildBossBar.h"

#include <algorithm>

#include "common/Rules/GuildRules.h"
#include "engine/UI/LoadingBar.h"

namespace salient {

double hpPercent(const BossSnap& boss) {
    return boss.totalHp > 0 ? 100.0 * boss.curHp / boss.totalHp : 0;
}

std::string ownDamageText(const BossSnap& boss) {
    return fmt::format("我的伤害:{}({}%)", boss.myHarm, shareText(boss.myHarmDouPercent));
}

void showBossHp(Node& parent, const BossSnap& boss) {
    const double left = hpPercent(boss);
    parent.find<ui::LoadingBar>("ProgressBar_14")->setPercent(left);
    // The share is in hundredths of a per cent: 40 left and a share of 560 give 45.6.
    parent.find<ui::LoadingBar>("ProgressBar_15")->setPercent(std::min(100.0, left + boss.myHarmDouPercent / 100.0));
}

}  // namespace salient
