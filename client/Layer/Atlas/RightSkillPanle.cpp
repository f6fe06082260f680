/*
 * Shows one troop's skill in a layout loaded by the constructor. Each update looks up the troop,
 * then its skill, refills the block and replaces the range picture.
 */
#include "client/Layer/Atlas/RightSkillPanle.h"

#include "client/Widget/Card/RangePictures.h"
#include "client/Widget/Card/SkillBlock.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"

namespace salient {
namespace {

constexpr float kSkillRangeScale = 0.8f;

}  // namespace

RightSkillPanle::RightSkillPanle() {
    add(csh::createNormal("res/ncsui/AtlasDetail_Skill.json"));
    block_ = find("skill")->emplace<SkillBlock>();
}

void RightSkillPanle::update(int tempID) {
    const Row& troop = DataManager::requireItem("SoldierTemp", "tempID", tempID);
    // The whole text of the field serves as one key; it is not split into several.
    const Row& skill = DataManager::requireItem("SkillTemp", "tempID", troop.text("skillIDs"));
    block_->showSkill(skill);
    Node* range = find("range");
    range->removeAllChildren();
    range->add(RangePictures::inBattle(AttackMode{skill.integer("battleEffectRange")}))->setScale(kSkillRangeScale);
}

}  // namespace salient
