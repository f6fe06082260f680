#pragma once

#include <functional>

#include "client/Com/Events.h"
#include "client/Layer/Battle/CommanderSkillBar.h"

namespace salient {

/// What interrupts the opening battle: a talk before the fight, before each of the two commander skills and at the end,
/// and after the second talk the one tap that the player has to make.
class OpeningScript : public Node {
public:
    explicit OpeningScript(CommanderSkillBar& skillBar);

    /// Plays the next interruption, and calls back when it is over.
    void executePerformance(std::function<void()> callback);

private:
    void showTalk(int number, std::function<void()> callback);
    void forceTap(std::function<void()> callback);
    /// Calls back the next time that the event comes, and only then.
    void await(EventName<> event, std::function<void()> callback);

    CommanderSkillBar& skillBar_;
    int openingTalkStep_ = 0;
    Subscription listener_;
};

}  // namespace salient
