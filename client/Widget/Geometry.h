#pragma once

#include "client/Com/Engine.h"

namespace salient {

/// The part of the 960 by 640 design area that is on the screen, and its named points.
namespace VisibleRect {

Rect getVisibleRect();
Size size();

Vec2 left();
Vec2 right();
Vec2 top();
Vec2 bottom();
Vec2 center();
Vec2 leftTop();
Vec2 rightTop();
Vec2 leftBottom();
Vec2 rightBottom();

/// A point of the design area, squeezed into sight along the axis that is cut.
Vec2 getNewPosition(Vec2 point);
/// How much of the cut axis is left.
float getScale();

}  // namespace VisibleRect

namespace AnchorPoint {
inline constexpr Vec2 LeftTop = Anchor::TopLeft, TopCenter = Anchor::Top, RightTop = Anchor::TopRight;
inline constexpr Vec2 LeftMid = Anchor::Left, Center = Anchor::Center, RightMid = Anchor::Right;
inline constexpr Vec2 LeftBot = Anchor::BottomLeft, BotCenter = Anchor::Bottom, RightBot = Anchor::BottomRight;
}  // namespace AnchorPoint

/// Panels are designed in a space of 960 by 540; these fit them to the screen.
namespace UIScale {

inline constexpr Size disSize{960, 540};
inline constexpr Vec2 posCenter = disSize.center();

/// Shrinks a panel of that size to the visible width or, if that fits, to the visible height. Never enlarges.
void setUIScale(Node* node, Size size = disSize);
/// A point of the panel space as the matching point of the visible rectangle.
Vec2 changePositionScale(Vec2 point);
/// Moves a node so.
void setNodePositonScale(Node* node);
/// The usual recipe: shrinks a panel to fit, and puts it at a point of the panel space.
void place(Node* node, Vec2 point = posCenter);

/// Enlarges a background to the visible width or, if it has that, to the visible height. Gives the factor.
float setBmgScaleFill(Node* node, std::optional<Size> size = {});

}  // namespace UIScale
}  // namespace salient
