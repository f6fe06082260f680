#pragma once

#include <string>

#include "client/Com/Engine.h"
#include "common/Protocol/Guild.h"

// What the list of bosses and the reward tiers both show of a boss.
namespace salient {

/// It was slain today, and can be opened again tomorrow.
inline bool isSlain(const BossSnap& boss) {
    return !boss.isOpenAttack && boss.curHp == 0;
}

double hpPercent(const BossSnap& boss);

/// "我的伤害:1234(5.6%)"
std::string ownDamageText(const BossSnap& boss);

/// Sets the two bars: the hit points left, and behind them the player's own share of what is gone.
void showBossHp(Node& parent, const BossSnap& boss);

}  // namespace salient
