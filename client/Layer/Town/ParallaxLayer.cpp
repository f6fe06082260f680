/*
 * Sizes a layer to the picture taken from its layout and works out its slide: a picture 1200 wide
 * on a screen 960 wide reaches 120 to either side.
 */
#include "client/Layer/Town/ParallaxLayer.h"

#include <algorithm>

#include "client/Widget/Geometry.h"
#include "client/Widget/csh.h"

namespace salient {

ParallaxLayer::ParallaxLayer(std::string_view layout, Vec2 anchor, Vec2 home)
    : picture_(add(csh::createNormal(layout)->child("bg")->detach())), homeX_(home.x) {
    picture_->setAnchor(Anchor::BottomLeft);
    picture_->setPosition({});
    setSize(picture_->size());
    setAnchor(anchor);
    setPosition(home);
}

float ParallaxLayer::reach() const {
    return std::max(width() - VisibleRect::size().width, 0.0f) / 2;
}

}  // namespace salient
