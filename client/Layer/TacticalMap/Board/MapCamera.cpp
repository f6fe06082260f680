#include "client/Layer/TacticalMap/Board/MapCamera.h"

#include "client/Widget/Geometry.h"

namespace salient {
namespace {

/// Times the scale at rest.
constexpr float kFightScale = 1.25f;
constexpr float kZoomSeconds = 1;

// What the bars take of the screen's height, and how far a unit's plate stands above the middle of its tile.
constexpr float kTopBar = 41;
constexpr float kCards = 125;
constexpr float kUnitHeight = 110;

}  // namespace

MapCamera::MapCamera(std::unique_ptr<TitleMap> board)
    : board_(add(std::move(board))), mapMoveSiz_(board_->getMapMoveSiz()) {
    fitField();
}

/// Every row that can be walked on shows between the bars, wherever the active unit stands. On a low screen the board
/// is a little smaller for it.
void MapCamera::fitField() {
    const Rect screen = VisibleRect::getVisibleRect();
    const auto [lowest, highest] = board_->walkableHeights();
    restScale_ = std::min(1.0f, (screen.size.height - kTopBar - kCards) / (highest - lowest + kUnitHeight));
    setScale(restScale_);
    // Where the board lies when its lowest row touches the cards, and when its highest one touches the top bar.
    const float low = screen.bottom() + kCards - lowest * restScale_;
    const float high = screen.top() - kTopBar - (highest + kUnitHeight) * restScale_;
    mapMoveSiz_.bottom = std::max(mapMoveSiz_.bottom, screen.top() + (low - screen.top()) / restScale_);
    mapMoveSiz_.top = std::min(mapMoveSiz_.top, screen.bottom() + (high - screen.bottom()) / restScale_);
}

void MapCamera::follow(Vec2 point) {
    const Vec2 centre = VisibleRect::center();
    scrollTo(Vec2{centre.x / 2, centre.y} - point * scaleX());
}

void MapCamera::scrollTo(Vec2 position) {
    // The limits are those of the plain size: zoomed, no more of the board's rim may show than then.
    const auto zoomed = [this](float limit, float screenEdge) { return screenEdge + (limit - screenEdge) * scaleX(); };
    const Rect screen = VisibleRect::getVisibleRect();
    const float x = std::max(position.x, zoomed(mapMoveSiz_.right, screen.right()));
    const float y = std::max(position.y, zoomed(mapMoveSiz_.bottom, screen.top()));
    setPosition(std::min(x, zoomed(mapMoveSiz_.left, screen.left())),
                std::min(y, zoomed(mapMoveSiz_.top, screen.bottom())));
}

void MapCamera::zoomIn() {
    zoomTo(restScale_ * kFightScale);
}

void MapCamera::zoomOut() {
    zoomTo(restScale_);
}

void MapCamera::zoomTo(float scale) {
    stopAllActions();
    run(act::scaleTo(kZoomSeconds, scale).eased(Ease::ExpoOut));
}

}  // namespace salient
