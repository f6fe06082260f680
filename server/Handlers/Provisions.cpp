// What the items of the bag do when they are used: experience, stamina and gifts.

#include "common/Protocol/Goods.h"
#include "server/Game/Army.h"
#include "server/Game/Awards.h"
#include "server/Game/Deeds.h"
#include "server/Game/GoodsUsed.h"
#include "server/Game/Stamina.h"

namespace salient::server {
namespace {

// Compares level and experience before and after, so a unit that gains nothing causes a refusal.
// Both are needed, as a level gained may leave the same experience.
template <class Unit>
void feed(const Account& account, Unit& unit, int exp) {
    const auto [level, before] = std::pair(unit.level, unit.exp);
    gainExp(account, unit, exp);
    refuseUnless(unit.level != level || unit.exp != before, "经验已满");
}

// Applies one use of an item according to its effect. An effect not listed here returns early and
// leaves served untouched; the others set it at the end.
void applyProvisions(Player& player, const GoodsUsed& used) {
    switch (used.effect) {
        case GoodsEffect::TroopExperience:
            feed(player, found(player.findSoldier(given(used.request.soldierID)), "部队不存在"), used.amount);
            player.announce(DeedDone{Deed::FeedTroop, *used.request.number});
            break;
        case GoodsEffect::CommanderExperience:
            feed(player, found(findBy(player.leaders, &LeaderSnap::leaderID, given(used.request.leaderID))),
                 used.amount);
            break;
        case GoodsEffect::Stamina: gainStamina(player, used.amount); break;
        case GoodsEffect::Gift:
            for (Award award : Tool::splitActivityAward(used.item.text("reward"))) {
                // The table gives the award for one item: an award of 3 with two items used grants
                // 6. The loop variable is a copy, and the reply reports the multiplied number.
                award.num *= *used.request.number;
                grant(player, award);
                used.reply.awardSnapList.push_back({static_cast<int>(award.type), award.id, award.num});
            }
            break;
        default: return;
    }
    used.served = true;
}

const Registration provisionsHandlers{applyProvisions};

}  // namespace
}  // namespace salient::server
