/*
 * Builds a panel of widgets from one description, list by list, and then makes opacity cascade
 * through the whole tree. A `ChildTree` keeps a copy of such a description and builds a new panel
 * from it for each parent it is added to.
 */
#include "client/Widget/UIUtils.h"

namespace salient {
namespace {

void cascadeOpacityThroughout(Node& node) {
    node.setCascadeOpacity(true);
    for (Node* child : node.children()) cascadeOpacityThroughout(*child);
}

}  // namespace

ChildTree::ChildTree(const UIUtils::Desc& desc) : desc_(std::make_shared<UIUtils::Desc>(desc)) {}

void ChildTree::addTo(Node& parent) const {
    // Without a description nothing is added, so the parent has no child under `kTag`.
    if (desc_) parent.add(UIUtils::create(*desc_), 0, kTag);
}

std::unique_ptr<ui::Panel> UIUtils::create(const Desc& desc) {
    auto tree = std::make_unique<ui::Panel>();
    for (const auto& entry : desc.sprite) tree->add(Sprite::create(entry));
    for (const auto& entry : desc.ListView) tree->emplace<ListView>(entry);
    for (const auto& entry : desc.button) tree->add(Button::create(entry));
    for (const auto& entry : desc.ProgressBar) tree->emplace<ProgressBar>(entry);
    for (const auto& entry : desc.Label) tree->add(Label::create(entry));
    for (const auto& entry : desc.LabelAtlas) tree->add(LabelAtlas::create(entry));
    // This comes after the last add, because it reaches only the nodes that are already in the
    // tree.
    cascadeOpacityThroughout(*tree);
    return tree;
}

}  // namespace salient
