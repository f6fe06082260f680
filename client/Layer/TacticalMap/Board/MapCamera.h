#pragma once

#include "client/Layer/TacticalMap/Board/TitleMap.h"

namespace salient {

/// Carries the board, and scrolls and zooms it within the board's limits.
class MapCamera : public Node {
public:
    explicit MapCamera(std::unique_ptr<TitleMap> board);

    TitleMap& board() const { return *board_; }

    /// Puts a point of the board a quarter of the way across the screen and half way up, as far as the limits allow.
    void follow(Vec2 point);
    void scrollTo(Vec2 position);
    /// Closes in on a fight, and backs off again.
    void zoomIn();
    void zoomOut();

private:
    void fitField();
    void zoomTo(float scale);

    TitleMap* board_;
    MapMoveSiz mapMoveSiz_;
    float restScale_ = 1;
};

}  // namespace salient
