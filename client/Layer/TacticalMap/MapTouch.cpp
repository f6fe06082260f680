/*
 * Turns touches into scrolling, observing, commands and an info panel. began notes the grip and
 * starts the long-press timer, moved scrolls and may begin observing, and ended decides whether
 * the touch was a tap. touchMove_ says whether the player is observing, endTouchMove_ whether
 * lifting this finger ends that, and openNpcPanel_ keeps a long press from also counting as a tap.
 * In tapped, the first tap on a tile plans a move and a second on the selected tile carries it
 * out.
 */
#include "client/Layer/TacticalMap/MapTouch.h"

#include "client/Com/Constant.h"
#include "client/Com/SoundEffects.h"
#include "client/Global/HelpLogic.h"
#include "client/Layer/TacticalMap/Board/Block.h"
#include "client/Layer/TacticalMap/Board/Item.h"
#include "client/Layer/TacticalMap/Board/OverlayDepths.h"
#include "client/Layer/TacticalMap/Display/ExpandNpcLayer.h"
#include "client/Layer/TacticalMap/MainMapLayer.h"
#include "client/Layer/TacticalMap/MapState.h"
#include "client/Layer/TacticalMap/MinMapUIPanel.h"

namespace salient {
namespace {

using Deed = MainMapLayer::Deed;

/// A drag of more than this, both across and up or down, begins to observe.
constexpr float kObserveTravel = 15;
constexpr float kSelectionScale = 1.02f;
constexpr Vec2 kThingPanelLift{0, 40};

/// The first of the pieces that stands on the tile, or null.
template <class Piece>
const Piece* pieceAt(const std::vector<Ref<Piece>>& pieces, const TitleMap& board, Tile tile) {
    const auto found =
        std::ranges::find_if(pieces, [&](const Ref<Piece>& piece) { return board.getTankInTitle(*piece) == tile; });
    return found == pieces.end() ? nullptr : found->get();
}

}  // namespace

MapTouch::MapTouch(MinMapUIPanel& map)
    : map_(map),
      xuanzhongEff_(
          map.board().add(std::make_unique<engine::Skeleton>("res/ui_animation/xuanzhong.json", kSelectionScale),
                          MapDepth::kSelection)),
      infoPanel_(map.board().add(std::make_unique<ExpandNpcLayer>(), MapDepth::kTop)) {
    map.listenToTouches({.began = [this](const Touch& touch) { return began(touch); },
                         .moved = [this](const Touch& touch) { moved(touch); },
                         .ended = [this](const Touch& touch) { ended(touch); },
                         .cancelled = [this](const Touch&) { unLongPress(); }});
}

bool MapTouch::began(const Touch& touch) {
    openNpcPanel_ = false;
    // While observing, any touch will end it when lifted, unless moved finds a slanting drag.
    endTouchMove_ = touchMove_;
    infoPanel_->hide();
    // Keeps the map under the finger: with the finger at 300 and the camera at 100 the grip is
    // 200, so moving to 340 scrolls to 140.
    grip_ = touch.location - map_.camera().position();
    unLongPress();
    // The point is turned into board coordinates now, so scrolling before the timer fires does not
    // change which tile is meant.
    longPressHand_ = Director::get().scheduler().after(
        &map_, Constant::LONG_PRESS_TIME, [this, point = map_.board().toLocal(touch.location)] { longPress(point); },
        TimeBase::Real);
    return true;
}

void MapTouch::moved(const Touch& touch) {
    // During the guide or auto-play a drag still scrolls, but cannot begin observing.
    if (!MainMapLayer::isGuided() && !mapState.GAME_AOTU_PLAY) {
        const Vec2 travel = touch.travel();
        // Both directions must exceed 15: a travel of (40, 5) only scrolls, while (20, 16) begins
        // to observe.
        const bool isSlanting = std::abs(travel.x) > kObserveTravel && std::abs(travel.y) > kObserveTravel;
        if (isSlanting) setObserving(true);
        endTouchMove_ = touchMove_ && !isSlanting;
    }
    map_.camera().scrollTo(touch.location - grip_);
}

void MapTouch::ended(const Touch& touch) {
    unLongPress();
    if (mapState.GAME_AOTU_PLAY || (guideState.HELP_LOCK_MAP && MainMapLayer::isGuided())) return;
    // Comes before the check of the phase, so it runs even when the touch cannot give a command.
    map_.loop().stopMoveAction();
    if (mapState.PLAY_ACTION != MapPhase::PLAY_PLAYMOVE || !map_.loop().isIdle()) return;

    // A touch that ends observing is used up by that and commands nothing.
    if (endTouchMove_) {
        setObserving(false);
    } else if (!touchMove_ && !openNpcPanel_ && map_.guide().mayCommand(touch.location)) {
        const Tile touched = map_.config().tappedTile(map_.board().toLocal(touch.location));
        tapped(map_.guide().pointedTile().value_or(touched));
    }
}

void MapTouch::tapped(Tile tile) {
    playxuanzhongEff(tile);
    MovePreview& preview = map_.preview();
    const ExpandNpc& unit = map_.activeUnit();
    // Read before heroGo, so that the guide hears what the tile held when it was tapped.
    const bool isTarget = map_.board().isOccupied(tile);
    if (preview.isSelected(tile)) {
        se::PlayEffect("res/sound/a_move04.mp3");
        map_.loop().heroGo();
        map_.guide().notice(isTarget ? Deed::ConfirmedAttack : Deed::ConfirmedWalk);
    } else if (isTarget) {
        const bool isPlanned = preview.findTouchNpcPath(map_.activeTile(), tile, unit, unit.range());
        // The guide hears of a preview only if a path was found, so a tap that leads nowhere does
        // not advance the lesson.
        if (isPlanned) map_.guide().notice(Deed::PreviewedAttack);
    } else {
        const bool isPlanned = preview.findTouchTitlePath(map_.activeTile(), tile, unit);
        if (isPlanned) map_.guide().notice(Deed::PreviewedWalk);
    }
}

void MapTouch::longPress(Vec2 point) {
    const TitleMap& board = map_.board();
    const MapPieces& pieces = map_.pieces();
    const Tile tile = map_.config().tappedTile(point);
    const ExpandNpc* enemy = pieceAt(pieces.npclist, board, tile);
    const Item* item = pieceAt(pieces.itemlist, board, tile);
    const Block* block = pieceAt(pieces.blocklist, board, tile);
    // With nothing there, openNpcPanel_ stays false, and lifting the finger still counts as a tap.
    if (!enemy && !item && !block) return;

    openNpcPanel_ = true;
    infoPanel_->setPosition(enemy ? point : point + kThingPanelLift);
    if (enemy) {
        infoPanel_->showEnemy(enemy->combat().tempID, enemy->getHP());
    } else {
        // An enemy on the tile comes first, then an item, then an obstacle. The check above
        // ensures that block is set when both others are null.
        infoPanel_->showThing(item ? item->itemID() : block->itemID());
    }
}

void MapTouch::hideInfo() {
    infoPanel_->hide();
}

void MapTouch::setObserving(bool observing) {
    // exchange gives the old state, so the display is told only of real changes, although moved
    // may call this at every step of a drag.
    if (std::exchange(touchMove_, observing) != observing) map_.display().setMovieLayer(observing);
}

void MapTouch::playxuanzhongEff(Tile tile) {
    xuanzhongEff_->setPosition(map_.config().middleOf(toCell(tile)));
    xuanzhongEff_->setAnimation("xuanzhong");
}

}  // namespace salient
