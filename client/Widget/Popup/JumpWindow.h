#pragma once

#include "client/Com/Engine.h"
#include "common/Data/Codes.h"
#include "common/Data/Row.h"

namespace salient {

/// The get-way window: a thing's card and name, and the ways to get it, each with a button that leads there.
/// It stays open after a jump, unless that changes the scene.
class JumpWindow : public Node {
public:
    /// Opens it in a popup host on the running scene, for an item, a troop card or a troop's fragments.
    static JumpWindow* run(Constant::TYPETAB type, int tempID);

    /// What the templates do not know shows an empty card and no ways.
    JumpWindow(Constant::TYPETAB type, int tempID);

private:
    void showOwnership(int tempID);
    void showWays(const Row& row);
};

}  // namespace salient
