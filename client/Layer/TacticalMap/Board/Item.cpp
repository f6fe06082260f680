/*
 * Keeps the life of a pickup: the constructor rolls its amount, `countMove` ages it, and
 * `playOver` collects it once. Collecting runs the kind's `removeMe`, removes the node after the
 * seconds that this returns, and books the item in `runState`.
 */
#include "client/Layer/TacticalMap/Board/Item.h"

#include <algorithm>

#include "client/Com/SoundEffects.h"
#include "client/Global/RunState.h"
#include "common/Rules/Dice.h"

namespace salient {
namespace {

/// Above the board, on the map panel.
constexpr int kFlightZ = 1;

}  // namespace

Item::Item(const Desc& desc, MapHost& mapLayer)
    : ItemSkeleton(desc.res, kFieldScale), mapLayer_(mapLayer), itemID_(desc.itemID) {
    setVisible(!desc.hidden && (!desc.row || desc.row->integer("display") != 0));
    run(act::forever(act::sequence({act::scaleTo(0.5f, 1.3f, 1.1f), act::scaleTo(0.5f, 1)})));
    if (!desc.row) return;
    const int small = desc.row->integer("small");
    // A maximum below `small` is raised to it, so 5 and 0 ask the dice for 5 to 5.
    number_ = rulesDice()(small, std::max(small, desc.row->integer("max")));
    round_ = desc.row->integer("round");
    relationID_ = desc.row->text("relationID");
}

bool Item::countMove() {
    ++gameRound_;
    // With `round_` 3 the third move gives true; with 0 none does.
    return round_ > 0 && gameRound_ >= round_;
}

void Item::playOver(bool silent) {
    if (std::exchange(isTaken_, true)) return;
    setVisible(true);
    stopAllActions();
    // `removeMe` runs while this argument is built, after the idle pulse was stopped; stopping
    // later would kill the kind's own actions.
    run(act::sequence({act::delay(removeMe(silent)), act::removeSelf()}));
    record();
}

void Item::record() const {
    if (relationID_) runState.GetThearticleList.insert(runState.GetThearticleList.begin(), *relationID_);
    runState.ThearticlefallsItemIds.insert(runState.ThearticlefallsItemIds.begin(), itemID_);
}

void Item::pickUp() {
    moveOnto(mapLayer_.panel(), *this, kFlightZ);
    se::PlayEffect("res/sound/get_daoju.mp3");
}

void Item::flyTo(Vec2 screenPoint) {
    pickUp();
    // `pickUp` has changed the parent, so this converts to the panel's coordinates.
    Get(parent()->toLocal(screenPoint));
}

void Item::burst() {
    run(act::spawn({act::scaleTo(0.1f, 2), act::fadeOut(0.1f)}));
}

}  // namespace salient
