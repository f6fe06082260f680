#include "client/Layer/TacticalMap/Board/MapCamera.h"

#include "client/Widget/Geometry.h"

namespace salient {
namespace {

constexpr float kFightScale = 1.25f;
constexpr float kZoomSeconds = 1;

}  // namespace

MapCamera::MapCamera(std::unique_ptr<TitleMap> board)
    : board_(add(std::move(board))), mapMoveSiz_(board_->getMapMoveSiz()) {}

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
    zoomTo(kFightScale);
}

void MapCamera::zoomOut() {
    zoomTo(1);
}

void MapCamera::zoomTo(float scale) {
    stopAllActions();
    run(act::scaleTo(kZoomSeconds, scale).eased(Ease::ExpoOut));
}

}  // namespace salient
