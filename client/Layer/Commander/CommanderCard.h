#pragma once

#include "client/Com/Engine.h"

namespace salient {

struct CommanderEntry;

/// A commander in the strip at the foot of his page: whether he is owned, in use, locked or not yet to be had.
class CommanderCard : public Node {
public:
    CommanderCard();

    void update(const CommanderEntry& commander);
    void setSelected(bool selected);

private:
    Ref<Node> card_;
};

}  // namespace salient
