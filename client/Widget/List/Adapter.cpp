/*
 * Supplies a ready-made `build` for adapters, which loads the layout file anew for each cell.
 */
#include "client/Widget/List/Adapter.h"

#include "engine/UI/Layout.h"

namespace salient {

std::function<void(Cell&)> cellLayout(std::string file) {
    return [file = std::move(file)](Cell& cell) {
        constexpr int kContentTag = 100;
        Node* content = cell.add(ui::loadLayout(file), {}, kContentTag);
        // Shifting by the gap between both centers works whatever the layout's anchor is.
        content->setPosition(content->position() + cell.size().center() - content->bounds().center());
    };
}

}  // namespace salient
