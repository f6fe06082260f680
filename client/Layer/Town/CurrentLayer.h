#pragma once

#include "client/Com/Listeners.h"
#include "client/Layer/Town/ParallaxLayer.h"
#include "client/Layer/Town/TownBuildings.h"

namespace salient {

/// The town's front layer: the ground with the ten buildings that lead to the features, and the creatures between them.
/// Each answers a tap with an animation, during which the whole screen takes no other touch.
class CurrentLayer : public ParallaxLayer {
public:
    CurrentLayer();

    /// What a tap on the building must hit.
    Node* building(BuildingTag tag) const;
    /// A tap at a point of the world.
    void checkClick(Vec2 point);

protected:
    void onEnter() override;
    void onExit() override { listeners_.clear(); }

private:
    void raise(Node& site, const TownBuilding& building);
    void refresh();
    void tapBuilding(Node& site);
    void playTap(Node& site, std::function<void()> action);
    void endTap();

    Ref<Node> cover_;                  ///< Lies over the screen while a tap plays.
    std::function<void()> tapAction_;  ///< What follows that tap.
    Listeners listeners_;
};

}  // namespace salient
