#pragma once

#include "client/Widget/Geometry.h"
#include "client/Widget/List/ListView1.h"
#include "engine/UI/Button.h"

namespace salient {

/// Trials of a card list with arrows, and of the rules that fit panels to the screen.
class Test_Map : public Layer {
public:
    Test_Map();

    /// Scatters pictures over the panel space, to see where each lands on a screen of another shape.
    void testMap();

private:
    void addCardList();
    std::pair<ui::Button*, ui::Button*> addListLRButton(std::function<void()> left, std::function<void()> right);

    // The rules of `UIScale`, with a line in the log for what each has done.
    static void setUIScale(Node* node, Size size = UIScale::disSize);
    static void setNodePositonScale(Node* node);
    static Vec2 changePositionScale(Vec2 point);
    static void setBmgScaleFill(Node* node, std::optional<Size> size = {});
};

}  // namespace salient
