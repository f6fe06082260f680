#pragma once

#include <memory>
#include <string>
#include <vector>

#include "client/Com/Engine.h"
#include "engine/Skeleton/Skeleton.h"

namespace salient {

/// A child of a skeleton that keeps its own children on bones of that skeleton. One whose bone does not exist stays
/// where it is. Removing a child ends its binding.
class BoneBinder : public Node {
public:
    BoneBinder();

    Node* bind(std::unique_ptr<Node> node, std::string bone);

protected:
    void onUpdate(float seconds) override;

private:
    struct Binding {
        Ref<Node> node;
        std::string bone;
    };

    void follow();

    std::vector<Binding> bindings_;
};

}  // namespace salient
