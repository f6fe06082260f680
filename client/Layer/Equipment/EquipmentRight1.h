#pragma once

#include <functional>

#include "client/Com/Engine.h"
#include "common/Data/Row.h"

namespace salient {

/// A recipe: what it makes, what it takes and how much of that there is, and the button that makes it.
class EquipmentRight1 : public Node {
public:
    /// `onMaterial` gets the material that is tapped.
    explicit EquipmentRight1(std::function<void(int tempID)> onMaterial);

    /// `recipe` is a row of `EquipProductTemp`.
    void update(const Row& recipe);

private:
    void compose();

    const Row* data_ = nullptr;
    std::function<void(int)> onMaterial_;
    Ref<Node> root_;
};

}  // namespace salient
