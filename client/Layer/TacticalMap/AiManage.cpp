/*
 * Picks a tile from which an attacker can hit its target, plans the enemies' walks on one shared
 * grid, and moves a unit along a path cell by cell. The plan is stored in each enemy, and the
 * stepping method shortens the path it is given, so that path holds what is left to walk.
 */
#include "client/Layer/TacticalMap/AiManage.h"

#include "client/Com/Constant.h"
#include "client/Layer/TacticalMap/Board/ExpandNpc.h"
#include "client/Layer/TacticalMap/Board/TitleMap.h"

namespace salient {

std::optional<Approach> AiManage::findMovePos(std::span<const RangeOffset> atkRect, Tile from, Tile target,
                                              Heading heading, const BlockedGrid* balkList) const {
    // The tiles that reach the target are those that it would reach if it looked back with the same range.
    const Heading backwards = heading == Heading::Right ? Heading::Left : Heading::Right;
    for (const Tile stand : getRect(atkRect, target, backwards)) {
        // This asks the board itself and not `balkList`, so a tile blocked there is refused even
        // if the plan has freed it.
        if (tmap_.isBalk(stand)) continue;
        if (Path path = aStar_.findPath(from, stand, heading, balkList); !path.empty()) {
            return Approach{stand, std::move(path)};
        }
    }
    return std::nullopt;
}

void AiManage::playerAiDefault(std::span<const Ref<ExpandNpc>> enemies, const ExpandNpc& activeUnit) const {
    BlockedGrid plan = tmap_.getBalk();
    const Tile target = tmap_.getTankInTitle(activeUnit);
    for (const Ref<ExpandNpc>& enemy : enemies) {
        // Cleared before the checks, so that an enemy that is passed over keeps no path from an
        // earlier round.
        enemy->reAtkPath.clear();
        if (enemy->isDown() || enemy->hitAtk || !enemy->Attack) continue;
        const Tile start = tmap_.getTankInTitle(*enemy);
        auto approach = findMovePos(enemy->range().atkRect, start, target, Heading::Left, &plan);
        if (!approach) continue;
        plan.set(approach->stand, BlockedGrid::kOccupied);
        plan.set(start, BlockedGrid::kFree);
        enemy->reAtkPath = std::move(approach->path);
    }
}

void AiManage::npcMoveOne(ExpandNpc& unit, Path& path, std::function<void()> callback) const {
    const Action done = act::call([callback = std::move(callback)] {
        if (callback) callback();
    });
    // Each branch runs `done`, so a caller that waits for the callback goes on even if the unit
    // stays put.
    if (unit.isDead() || unit.combat().isPinned()) return unit.run(done);
    if (path.empty() || tmap_.isBalk(toTile(path.front()))) {
        path.clear();
        return unit.run(done);
    }
    // Read before the erase, which makes the next cell the front.
    const Vec2 point = tmap_.titledConfig().getTitleToPos(path.front());
    path.erase(path.begin());
    unit.run(act::sequence({act::moveTo(Constant::HERO_MOVE_TIME, point), done}));
    unit.Run();
}

}  // namespace salient
