/*
 * Loads layout files in three forms: in a layer fitted to the visible rectangle, inside a plain
 * holder node, or as the bare root.
 */
#include "client/Widget/csh.h"

#include "client/Widget/Geometry.h"
#include "engine/UI/Layout.h"

namespace salient::csh {

std::unique_ptr<Layer> create(std::string_view path) {
    auto layer = std::make_unique<Layer>();
    layer->setSize(VisibleRect::size());
    layer->setPosition(VisibleRect::leftBottom());
    Node* root = layer->add(ui::loadLayout(path, VisibleRect::size()));
    root->setTag(kRootTag);
    // This puts the root's lower left corner on the layer's origin whatever its anchor: a 960 by
    // 640 root anchored at its middle goes to 480, 320.
    root->setPosition(root->size().at(root->anchor()));
    return layer;
}

std::unique_ptr<Node> createWidget(std::string_view path) {
    auto holder = std::make_unique<Node>();
    holder->add(createNormal(path));
    return holder;
}

std::unique_ptr<Node> createNormal(std::string_view path) {
    return ui::loadLayout(path);
}

}  // namespace salient::csh
