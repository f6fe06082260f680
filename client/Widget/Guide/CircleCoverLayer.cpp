/*
 * Cuts a round hole into a dark picture with an inverted stencil and frames it with a rim. The
 * disc and the rim are separate nodes, so each change of size or place is applied to both.
 */
#include "client/Widget/Guide/CircleCoverLayer.h"

#include "engine/Render/Sprite.h"

namespace salient {

namespace {

constexpr Size kVeilSize{2048, 1536};
constexpr engine::MaskRule kOutsideTheDisc{.inverted = true, .alphaThreshold = 0.9f};
/// How much larger than the hole the rim's picture is.
constexpr float kRimScale = 1.25f;

}  // namespace

CircleCoverLayer::CircleCoverLayer(Size hole)
    : hole_(setStencil(std::make_unique<engine::Sprite>("frame/dot.png"), kOutsideTheDisc)) {
    emplace<engine::NineSlice>("frame/zhandoulibeijing.png", kVeilSize);
    // Also a child of the clipping node, so the part of it over the disc is cut away and a ring
    // remains.
    rim_ = emplace<engine::Sprite>("guide/rim.png");
    setCascadeOpacity(true);
    // Comes last because it sizes the rim as well.
    setHoleSize(hole);
}

void CircleCoverLayer::setHoleSize(Size size) {
    // A size of 100 by 60 gives a disc 60 across and a rim of 75.
    const float diameter = std::min(size.width, size.height);
    hole_->setSize({diameter, diameter});
    rim_->setSize(hole_->size() * kRimScale);
}

void CircleCoverLayer::setPos(Vec2 middle) {
    hole_->setPosition(middle);
    rim_->setPosition(middle);
}

}  // namespace salient
