/*
 * Maps positions and sizes from the design spaces to the part of the screen that shows. The named
 * points and the scaling helpers all go back to the Director's visible rectangle on each call and
 * cache nothing, so results follow a change of it, while nodes already placed must be placed
 * again.
 */
#include "client/Widget/Geometry.h"

#include <algorithm>

namespace salient {

namespace VisibleRect {
namespace {

/// The share of the design area that shows, along each axis.
Vec2 shownShare() {
    const Size design = Director::get().designSize();
    return {size().width / design.width, size().height / design.height};
}

}  // namespace

Rect getVisibleRect() {
    return Director::get().visibleRect();
}
Size size() {
    return getVisibleRect().size;
}

Vec2 left() {
    return getVisibleRect().at(Anchor::Left);
}
Vec2 right() {
    return getVisibleRect().at(Anchor::Right);
}
Vec2 top() {
    return getVisibleRect().at(Anchor::Top);
}
Vec2 bottom() {
    return getVisibleRect().at(Anchor::Bottom);
}
Vec2 center() {
    return getVisibleRect().at(Anchor::Center);
}
Vec2 leftTop() {
    return getVisibleRect().at(Anchor::TopLeft);
}
Vec2 rightTop() {
    return getVisibleRect().at(Anchor::TopRight);
}
Vec2 leftBottom() {
    return getVisibleRect().at(Anchor::BottomLeft);
}
Vec2 rightBottom() {
    return getVisibleRect().at(Anchor::BottomRight);
}

Vec2 getNewPosition(Vec2 point) {
    const Vec2 share = shownShare();
    const Vec2 origin = leftBottom();
    // Only the axis with the smaller share is squeezed. With 540 of 640 visible from y 50, the
    // share is 0.84375 and y 640 becomes 50 + 540 = 590, while x stays.
    return share.x < share.y ? Vec2{origin.x + point.x * share.x, point.y}
                             : Vec2{point.x, origin.y + point.y * share.y};
}

float getScale() {
    const Vec2 share = shownShare();
    return std::min(share.x, share.y);
}

}  // namespace VisibleRect

namespace UIScale {

void setUIScale(Node* node, Size size) {
    // A zero size stands for the standard panel, which also keeps zero out of the divisions below.
    const Size panel = size == Size{} ? disSize : size;
    const Size visible = VisibleRect::size();
    if (panel.width > visible.width) {
        // A panel of 960 on a visible width of 800 gets 0.833. One that fits keeps the scale it
        // has; it is not reset to 1.
        node->setScale(visible.width / panel.width);
    } else if (panel.height > visible.height) {
        node->setScale(visible.height / panel.height);
    }
}

Vec2 changePositionScale(Vec2 point) {
    // Goes by shares of the panel: {480, 270} becomes {0.5, 0.5}, the centre of the visible
    // rectangle.
    return VisibleRect::getVisibleRect().at({point.x / disSize.width, point.y / disSize.height});
}

void setNodePositonScale(Node* node) {
    // Reads the present position as a panel point, so a second call would map it twice.
    node->setPosition(changePositionScale(node->position()));
}

void place(Node* node, Vec2 point) {
    setUIScale(node);
    node->setPosition(changePositionScale(point));
}

float setBmgScaleFill(Node* node, std::optional<Size> size) {
    const Size picture = size.value_or(node->size());
    const Size visible = VisibleRect::size();
    const bool isTooNarrow = picture.width < visible.width;
    // An empty picture must leave here, before its size becomes a divisor. In this case and when
    // the picture already covers the screen, the node's scale is not touched.
    if (Rect{{}, picture}.isEmpty() || (!isTooNarrow && picture.height >= visible.height)) return 1;

    // A picture 800 wide on a visible 960 gets 1.2 on both axes.
    const float factor = isTooNarrow ? visible.width / picture.width : visible.height / picture.height;
    node->setScale(factor);
    return factor;
}

}  // namespace UIScale
}  // namespace salient
