/*
 * Plans a move and draws it on the board without moving the unit. Both find methods fetch a path
 * and pass it to plan, which stores it, draws the route, forecasts the fuel and places a ghost at
 * the end to see whom it could hit. The path waits until takePath hands it over; showStepTaken
 * then fades the route during the walk, and clear drops everything. The confirm tag and the
 * no-path sign are made once and shown or hidden, while route and ghost come and go.
 */
#include "client/Layer/TacticalMap/MovePreview.h"

#include "base/Random.h"
#include "client/Com/SoundEffects.h"
#include "client/Layer/TacticalMap/Board/OverlayDepths.h"
#include "client/Layer/TacticalMap/Board/PathNode.h"
#include "client/Layer/TacticalMap/MinMapUIPanel.h"
#include "engine/Render/Sprite.h"

namespace salient {
namespace {

constexpr Vec2 kConfirmLift{0, 40};
constexpr float kNoPathInSeconds = 0.1f;
constexpr float kNoPathOutSeconds = 0.5f;
constexpr Color kGhostTint{100, 250, 168};
constexpr int kGhostOpacity = 200;

constexpr const char* kAttackSound = "res/sound/a_attack.mp3";
constexpr std::array kMoveSounds{"res/sound/a_move01.mp3", "res/sound/a_move02.mp3", "res/sound/a_move03.mp3"};

}  // namespace

MovePreview::MovePreview(MinMapUIPanel& map)
    : map_(map),
      confirm_(map.board().add(std::make_unique<engine::Skeleton>("res/ui_animation/queren.json"), MapDepth::kTop)),
      noPath_(map.board().add(std::make_unique<engine::Sprite>("res/map/notMove.png"), MapDepth::kTop)) {
    confirm_->setName("confirm");
    confirm_->setVisible(false);
    noPath_->setName("noPath");
    noPath_->setVisible(false);
}

bool MovePreview::findTouchTitlePath(Tile from, Tile to, const ExpandNpc& walker) {
    Path path = map_.aStar().findPath(from, to);
    if (path.empty()) {
        showNoPath(to);
        return false;
    }
    const bool wouldHit = plan(from, to, std::move(path), walker, "step");
    se::PlayEffect(wouldHit ? kAttackSound : base::Random::cosmetics().pick(kMoveSounds));
    return true;
}

bool MovePreview::findTouchNpcPath(Tile from, Tile target, const ExpandNpc& walker, const AttackRange& range) {
    std::optional<Approach> approach = map_.mover().findMovePos(range.atkRect, from, target);
    if (!approach) {
        showNoPath(target);
        return false;
    }
    plan(from, target, std::move(approach->path), walker, "attack");
    se::PlayEffect(kAttackSound);
    return true;
}

bool MovePreview::plan(Tile from, Tile selected, Path path, const ExpandNpc& walker, std::string_view tag) {
    selected_ = selected;
    path_ = std::move(path);

    // The drawn route starts with the unit's own cell. If the path is just that cell, the unit
    // stays put and the cell isn't added twice. A path of three other cells gives a route of four
    // and a forecast of 3 steps; staying put gives 0.
    Path route{toCell(from)};
    if (path_ != route) route.insert(route.end(), path_.begin(), path_.end());
    // This also resets the shown fuel cost, so it must come before the new forecast.
    removeRoute();
    pathNode_ = map_.board().add(std::make_unique<PathNode>(route, map_.config()), MapDepth::kRoute);
    map_.fuel().forecast(static_cast<int>(route.size()) - 1);

    confirm_->setPosition(map_.config().getTitleToPos(toCell(selected)) + kConfirmLift);
    confirm_->setAnimation(tag, true);
    confirm_->setVisible(true);

    // Needs a path of at least one cell.
    placeGhost(walker, path_.back());
    const std::vector<ExpandNpc*> inRange = map_.ranges().checkAtkInHero(*ghost_);
    for (ExpandNpc* enemy : inRange) enemy->PlayEmoticon(Emote::Shock);
    return !inRange.empty();
}

void MovePreview::placeGhost(const ExpandNpc& walker, MapCell cell) {
    // Later plans only move the ghost, so a different walker needs a clear() first.
    if (!ghost_) {
        const MapUnitDesc copy{.name = walker.combat().tempID, .jd = walker.combat().jieDuan};
        ghost_ = map_.board().add(std::make_unique<ExpandNpc>(copy), MapDepth::kGhost);
        ghost_->setName("ghost");
        ghost_->setColor(kGhostTint);
        ghost_->setOpacity(kGhostOpacity);
        ghost_->HideUI();
        ghost_->Run();
    }
    ghost_->setPosition(map_.config().getTitleToPos(cell));
    map_.ranges().showAtkFrame(*ghost_);
}

void MovePreview::showNoPath(Tile tile) {
    // Drops any earlier plan, so that a further tap can't confirm a move that is no longer shown.
    clear();
    map_.ranges().hideAtkFrame();

    noPath_->setPosition(map_.config().middleOf(toCell(tile)));
    // A new failure within the 0.6 seconds of the last flash starts it afresh; otherwise the old
    // hide would cut it short.
    noPath_->stopAllActions();
    noPath_->setOpacity(0);
    noPath_->run(
        act::sequence({act::show(), act::fadeIn(kNoPathInSeconds), act::fadeOut(kNoPathOutSeconds), act::hide()}));
}

Path MovePreview::takePath() {
    // With the tile forgotten, isSelected is false again, and the same move can't be confirmed
    // twice.
    selected_.reset();
    confirm_->setVisible(false);
    return std::exchange(path_, {});
}

void MovePreview::showStepTaken(bool isLast) {
    if (pathNode_) pathNode_->visiPath();
    if (isLast) removeGhost();
}

void MovePreview::clear() {
    takePath();
    removeGhost();
    removeRoute();
}

void MovePreview::removeGhost() {
    if (ghost_) ghost_->removeFromParent();
}

void MovePreview::removeRoute() {
    if (pathNode_) pathNode_->removeFromParent();
    map_.display().mapTopUi().resetOilFor();
}

}  // namespace salient
