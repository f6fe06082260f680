/*
 * Places each bound node on its bone when it is bound, and again on every update once the
 * skeletons have advanced.
 */
#include "client/Roles/BoneBinder.h"

namespace salient {
namespace {

/// Skeletons advance at priority 0.
constexpr int kAfterSkeletons = 1;

}  // namespace

BoneBinder::BoneBinder() {
    enableUpdate(kAfterSkeletons);
}

Node* BoneBinder::bind(std::unique_ptr<Node> node, std::string bone) {
    Node* bound = add(std::move(node));
    bindings_.push_back({bound, std::move(bone)});
    // Reads `parent()`, so the binder must already be a child of its skeleton when `bind()` is
    // called.
    follow();
    return bound;
}

void BoneBinder::onUpdate(float /*seconds*/) {
    follow();
}

void BoneBinder::follow() {
    // Bindings of removed nodes go first, since the loop below uses each node unchecked.
    std::erase_if(bindings_, [](const Binding& binding) { return !binding.node; });
    const auto* skeleton = parent()->as<engine::Skeleton>();
    for (const auto& [node, bone] : bindings_) {
        if (const auto position = skeleton->bonePosition(bone)) node->setPosition(*position);
    }
}

}  // namespace salient
