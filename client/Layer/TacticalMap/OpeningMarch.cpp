/*
 * Plays the opening as a timetable of delayed steps on the map. The units are set in formation and
 * walk to the right, then converge on the start cell, where a flash goes up as the display changes
 * to the active unit alone. A phase of PLAY_PLAYMOVE becomes PLAY_FIRST for the duration and is
 * turned back later. The time of `done` grows with the number of units.
 */
#include "client/Layer/TacticalMap/OpeningMarch.h"

#include "client/Layer/TacticalMap/Board/OverlayDepths.h"
#include "client/Layer/TacticalMap/MapState.h"
#include "client/Layer/TacticalMap/MinMapUIPanel.h"

namespace salient {
namespace {

// Offsets from the place of the first unit: a front column of three, then a second column 100
// behind it. A seventh unit would make at() throw.
constexpr std::array<Vec2, 6> kPlaces{{{0, 100}, {0, 0}, {0, -100}, {-100, 100}, {-100, 0}, {-100, -100}}};
constexpr Vec2 kMarch{250, 0};
constexpr float kMarchSeconds = 1.5f;
constexpr float kGatherSeconds = 0.5f;
constexpr Vec2 kFlashLift{0, 40};
constexpr float kFlashSeconds = 0.3f;

// Seconds from the start.
constexpr float kGatherAt = 1.7f;
// The flash begins before the gathering ends at 1.7 + 0.5 = 2.2, and is gone at 2 + 0.3 = 2.3.
constexpr float kFlashAt = 2;
constexpr float kTurnAt = 4.1f;
constexpr float kDoneAt = 2.3f;
constexpr float kDonePerUnit = 0.4f;

void marchIn(const std::vector<Ref<ExpandNpc>>& units) {
    // Copied before the loop, because the loop moves the first unit as well. The line-up must not
    // be empty.
    const Vec2 base = units.front()->position();
    for (std::size_t index = 0; index < units.size(); ++index) {
        ExpandNpc& unit = *units[index];
        unit.setPosition(base + kPlaces.at(index));
        // The depth follows from y, so the position has to be set first.
        unit.setZ(MapDepth::standing(unit.y()));
        unit.setVisible(true);
        // They march so closely that plates and stands would cover their neighbours.
        unit.HideUI();
        unit.hideLampstand();
        unit.Run();
        unit.run(act::moveBy(kMarchSeconds, kMarch));
    }
}

void gather(MinMapUIPanel& map, Vec2 start) {
    for (const Ref<ExpandNpc>& unit : map.pieces().herolist) {
        unit->run(act::moveTo(kGatherSeconds, start));
        MapLineUp::salute(*unit);
    }
    map.display().runFristCard();
}

void flash(Node& board, Vec2 start) {
    auto* flash = board.add(std::make_unique<engine::Skeleton>("res/ui_animation/flash.json"), MapDepth::kTop);
    flash->setPosition(start + kFlashLift);
    flash->setAnimation("animation", true);
    flash->run(act::sequence({act::delay(kFlashSeconds), act::removeSelf()}));
}

}  // namespace

void playOpeningMarch(MinMapUIPanel& map, std::function<void()> done) {
    const Vec2 start = map.config().getTitleToPos(map.lineUp().startCell());
    const std::vector<Ref<ExpandNpc>>& units = map.pieces().herolist;
    marchIn(units);
    map.ranges().hideAtkFrame();
    map.delay(0, [] {
        if (mapState.PLAY_ACTION == MapPhase::PLAY_PLAYMOVE) mapState.PLAY_ACTION = MapPhase::PLAY_FIRST;
    });
    map.delay(kGatherAt, [&map, start] { gather(map, start); });
    map.delay(kFlashAt, [&map, start] {
        flash(map.board(), start);
        map.lineUp().showOnlyActiveUnit();
    });
    // A small line-up is in play by then.
    map.delay(kTurnAt, [] {
        // Four units have `done` called at 2.3 + 4 * 0.4 = 3.9, before this step, and five at 4.3,
        // after it. The test leaves a phase alone that has already moved on.
        if (mapState.PLAY_ACTION == MapPhase::PLAY_FIRST) mapState.PLAY_ACTION = MapPhase::PLAY_PLAYMOVE;
    });
    map.delay(kDoneAt + kDonePerUnit * static_cast<float>(units.size()), std::move(done));
}

}  // namespace salient
