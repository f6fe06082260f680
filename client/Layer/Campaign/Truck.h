#pragma once

#include <functional>
#include <optional>

#include "client/Com/Engine.h"

namespace engine {
class DrawNode;
class ParticleSystem;
class Skeleton;
}  // namespace engine

namespace salient {

/// The player's truck on a chapter's map, with its name plate and its dust. It marks the way ahead on the map with a
/// line and a ring. All points are the map's.
class Truck : public Node {
public:
    /// Drops onto its start. The caller adds it to `map`.
    explicit Truck(Node& map);

    /// The point of the truck that counts for what it has reached.
    Vec2 nose() const;

    /// Follows a finger that is still down: it is aimed anew ten times a second at most.
    void follow(Vec2 target);
    /// Drives straight to a point, and calls back there.
    void driveTo(Vec2 target, std::function<void()> arrived);
    /// Keeps the line between the truck and its target, or hides the ring if it has none.
    void refreshMarks();
    void clearTarget();
    void idle();

protected:
    void onUpdate(float seconds) override;

private:
    void aim(Vec2 target);
    void move(Vec2 target, std::function<void()> arrived);
    void face(bool right);
    void drawPathLine(Vec2 to);

    engine::Skeleton* figure_;
    engine::ParticleSystem* trail_;
    Node* plate_;
    Node* plateMark_;  ///< Points from the plate to the truck.
    Vec2 platePlace_;
    Ref<engine::DrawNode> pathLine_;
    Ref<Node> focus_;
    std::optional<Vec2> target_;
    float sinceAimed_ = 0;
};

}  // namespace salient
