/*
 * Lines up the content's children, which are the only record of the items and their order. Each
 * change made through the view ends in `arrange`, which works out the inner size and all positions
 * afresh from the items' bounds.
 */
#include "engine/UI/ListView.h"

namespace engine::ui {

void ListView::removeAllItems() {
    content()->removeAllChildren();
    arrange();
}

void ListView::setGap(float points) {
    gap_ = points;
    arrange();
}

void ListView::arrange() {
    const bool across = direction() == Direction::Horizontal;
    const auto lengthOf = [across](const Node* item) {
        return across ? item->bounds().size.width : item->bounds().size.height;
    };

    // Starting one gap short leaves gaps only between items: 50 and 30 with a gap of 10 make -10 +
    // 60 + 40 = 90.
    float total = -gap_;
    for (const Node* item : items()) total += lengthOf(item) + gap_;
    setInnerSize(across ? Size{total, 0} : Size{0, total});

    Vec2 corner{0, innerSize().height};
    for (Node* item : items()) {
        // Shifts the item by the distance from its top left corner to the target, so its anchor
        // does not matter.
        item->setPosition(item->position() + corner - item->bounds().at(Anchor::TopLeft));
        corner += (across ? Vec2{1, 0} : Vec2{0, -1}) * (lengthOf(item) + gap_);
    }
}

void ListView::onResize() {
    ScrollView::onResize();
    arrange();
}

}  // namespace engine::ui
