#pragma once

#include <optional>

#include "client/Com/Engine.h"
#include "client/Layer/Campaign/StageView.h"

namespace engine {
class Skeleton;
}

namespace salient {

/// A stage on its chapter's map: its building, number, name, level and stars, the screen that shows its boss, and the
/// markers of its events. It fills a place of the map's layout.
class StageIcon : public Node {
public:
    /// `number` counts from 1.
    StageIcon(const StageView& stage, int number);

    /// Shows what can change while the map is open: how far the player has come, whether his level suffices, the
    /// markers and the tasks.
    void update(const StageView& stage);

    /// The first marker that lies about a point of the world.
    std::optional<MarkerKind> markerAt(Vec2 world) const;
    /// Whether a point of the world lies on the screen that shows the boss, which stands out over the place.
    bool isOnScreen(Vec2 world) const;

    /// Has a hand point at it.
    void showPointer();

private:
    void build(const StageView& stage, int number);
    void showProgress(const StageView& stage);
    void showBoss(const StageView& stage);

    Node* card_;
    Color levelInk_;  ///< Of a level that the player has.
    engine::Skeleton* building_;
    Node* arrow_;  ///< Over a stage that is still to be won.
    Node* screen_ = nullptr;
};

}  // namespace salient
