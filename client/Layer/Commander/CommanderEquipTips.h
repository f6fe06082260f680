#pragma once

#include <functional>
#include <string>

#include "client/Com/Engine.h"

namespace salient {

/// Asks before a piece that a commander wears is devoured.
class CommanderEquipTips : public Node {
public:
    /// Opens it in a popup host. `onConfirm` is dropped with its owner.
    static void open(Owner owner, std::string commanderName, std::function<void()> onConfirm);

    CommanderEquipTips(std::string commanderName, std::function<void()> onConfirm);
};

}  // namespace salient
