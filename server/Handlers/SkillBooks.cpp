// A skill book teaches a troop card a passive skill, if it has a free place for one.

#include <algorithm>

#include "common/Data/DataManager.h"
#include "common/Rules/Skill.h"
#include "server/Game/Army.h"
#include "server/Game/GoodsUsed.h"
#include "server/Game/Player.h"

namespace salient::server {
namespace {

void studySkillBook(Player& player, const GoodsUsed& used) {
    if (used.effect != GoodsEffect::TroopSkill) return;
    // `useGoods` multiplies the item's number by the count, and the product serves here as the
    // skill's tempID, so a count of 2 would name another skill.
    refuseUnless(used.request.number == 1, "技能书一次只能学习一本");
    SoldierSnap& card = found(player.findSoldier(given(used.request.soldierID)), "部队不存在");
    refuseUnless(!findBy(card.skillSnapList, &SkillSnap::tempID, used.amount), "该部队已经学会这个技能");

    // Active skills take up no place.
    const auto passive =
        std::ranges::count_if(card.skillSnapList, [](const SkillSnap& skill) { return !isActiveSkill(skill.tempID); });
    // The places depend on the card's occupation and present stage. With `skillGridCount` at 2 and
    // two passive skills known, 2 < 2 fails and the book is refused.
    const Row& stage = DataManager::requireItem("SoldierJinJieTemp", "occupation",
                                                troopRow(card.tempID).text("occupation"), "jieDuan", card.jieDuan);
    refuseUnless(passive < stage.integer("skillGridCount"), "没有空闲的技能栏，部队进阶后可以解锁");
    card.skillSnapList.push_back({.skillID = player.newId(), .tempID = used.amount, .skillLevel = 1, .isUse = true});
    // Left unset, `useGoods` would refuse the item.
    used.served = true;
}

const Registration skillBookHandlers{studySkillBook};

}  // namespace
}  // namespace salient::server
