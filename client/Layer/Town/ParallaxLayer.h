#pragma once

#include <string_view>

#include "client/Com/Engine.h"

namespace salient {

/// One of the town's layers: a picture wider than the screen, which slides sideways. All the layers reach their ends
/// together, so a narrower one moves less and seems further away.
class ParallaxLayer : public Node {
public:
    /// Takes the node "bg" out of a layout. When centred, its `anchor` lies at `home`.
    ParallaxLayer(std::string_view layout, Vec2 anchor, Vec2 home);

    /// How far it can slide to either side of the centre.
    float reach() const;
    /// -1 shows its right end, 0 its middle and 1 its left end.
    void slideTo(float share) { setX(homeX_ + share * reach()); }

protected:
    Node& picture() const { return *picture_; }

private:
    Ref<Node> picture_;
    float homeX_;
};

}  // namespace salient
