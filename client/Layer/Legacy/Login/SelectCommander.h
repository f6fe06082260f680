#pragma once

#include <deque>
#include <string>
#include <vector>

#include "client/Widget/Card/CommanderAvatar.h"

namespace salient {

/// The older creation of a role: a name, and one of three commanders, who answer to a tap.
class SelectCommander : public Layer {
public:
    SelectCommander();

private:
    void choose(std::size_t index);
    void idle();
    void changeMood();
    void rollName();
    void takeName();
    void createRole();

    std::vector<Ref<CommanderAvatar>> avatars_;
    std::size_t chosen_ = 0;
    int mood_ = 0;
    std::deque<std::string> nameArray_;  ///< The random names not yet taken.
    bool isCreating_ = false;
};

}  // namespace salient
