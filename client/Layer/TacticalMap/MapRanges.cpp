/*
 * Works out who is in range of whom and draws the ranges. Both directions ask getInAtk of the
 * attacker, with the attacker's tile first and the target's second. The active unit has a single
 * frame, rebuilt by createAtkFrame, which must run before that frame is shown or hidden. The
 * enemies share one NpcAtkFrame, where each has its entry under npcMapIndext.
 */
#include "client/Layer/TacticalMap/MapRanges.h"

#include "client/Layer/TacticalMap/Board/AtkFrames.h"
#include "client/Layer/TacticalMap/Board/Block.h"
#include "client/Layer/TacticalMap/Board/OverlayDepths.h"
#include "client/Layer/TacticalMap/MapState.h"
#include "client/Layer/TacticalMap/MinMapUIPanel.h"

namespace salient {
namespace {

using Formula::Restriction;

constexpr float kFrameDistance = 960;

}  // namespace

MapRanges::MapRanges(MinMapUIPanel& map)
    : map_(map), npcFrames_(map.board().add(std::make_unique<NpcAtkFrame>(map.config()), MapDepth::kEnemyRanges)) {}

std::vector<ExpandNpc*> MapRanges::checkAtkInHero(const ExpandNpc& stand) const {
    const TitleMap& board = map_.board();
    std::vector<ExpandNpc*> hit;
    for (const Ref<ExpandNpc>& enemy : map_.pieces().npclist) {
        if (mapState.GAME_AOTU_PLAY && enemy->isShielded()) continue;
        const bool isHit = !enemy->isDown() && !enemy->isBoss() &&
                           map_.activeUnit().getInAtk(board.getTankInTitle(stand), board.getTankInTitle(*enemy));
        // Written for hits and misses alike, so a call for a new position also clears marks left
        // by the last one.
        enemy->updateSuppress(isHit ? Formula::GetRestrictionState(stand.occupation(), enemy->occupation())
                                    : Restriction::None);
        if (isHit) hit.push_back(enemy.get());
    }
    return hit;
}

std::vector<TargetRef> MapRanges::targets() const {
    const ExpandNpc& unit = map_.activeUnit();
    std::vector<TargetRef> targets;
    // This call also updates the marks on the enemies, so asking for targets changes what the
    // board shows.
    for (ExpandNpc* enemy : checkAtkInHero(unit)) targets.emplace_back(*enemy);
    for (const Ref<Block>& block : map_.pieces().blocklist) {
        if (unit.getInAtk(map_.activeTile(), map_.board().getTankInTitle(*block))) targets.emplace_back(*block);
    }
    return targets;
}

bool MapRanges::checkAtkInNpcOne(const ExpandNpc& enemy) const {
    return !enemy.isDown() && enemy.getInAtk(map_.board().getTankInTitle(enemy), map_.activeTile());
}

void MapRanges::createAtkFrame() {
    // The old frame has to leave the board first, or the former unit's range would stay beside the
    // new one.
    if (atkFrame_) atkFrame_->removeFromParent();
    atkFrame_ = map_.board().add(std::make_unique<TankAtkFrame>(map_.config()), MapDepth::kUnitRange);
    atkFrame_->reSetFrame(map_.activeUnit().range());
    showAtkFrame(map_.activeUnit());
}

void MapRanges::showAtkFrame(const Node& stand) {
    atkFrame_->setPosition(stand.position());
    atkFrame_->setVisi(true);
}

void MapRanges::hideAtkFrame() {
    atkFrame_->setVisi(false);
}

void MapRanges::updateNpcFrames() {
    for (const Ref<ExpandNpc>& enemy : map_.pieces().npclist) {
        // Enemies at 960 or farther are skipped, not cleared: a frame drawn earlier stays until
        // removeFrame.
        if (enemy->isDown() || std::abs(enemy->x() - map_.activeUnit().x()) >= kFrameDistance) continue;
        npcFrames_->reSetFrame(enemy->npcMapIndext, enemy->range().atkRect, enemy->position());
    }
}

void MapRanges::removeFrame(const ExpandNpc& enemy) {
    npcFrames_->removeFrame(enemy.npcMapIndext);
}

}  // namespace salient
