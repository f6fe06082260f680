#pragma once

#include <optional>

#include "client/Com/Engine.h"

namespace salient {

/// The panel that a long press opens: an enemy's figures and skill, or what a pickup or an obstacle is. It starts
/// closed. Put it at the point pressed before showing it; it keeps itself on the screen from there.
class ExpandNpcLayer : public Node {
public:
    ExpandNpcLayer();

    /// An id that no row describes leaves the words as they were, and so does none at all.
    void showEnemy(int monsterID, double hp);
    void showThing(std::optional<int> itemID);
    void hide();

private:
    void fillEnemy(int monsterID, double hp);
    void fillThing(int itemID);
    void unfold(bool isEnemy);
    void keepOnScreen();

    Ref<Node> container_;
};

}  // namespace salient
