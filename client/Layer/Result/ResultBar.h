#pragma once

#include <functional>

#include "client/Com/Engine.h"
#include "engine/UI/Button.h"

namespace salient {

/// What the two buttons under a result do.
struct ResultActions {
    std::function<void()> retry;  ///< Without it there is no such button.
    std::function<void()> leave;
};

/// The buttons under a victory or a defeat. They wait, hidden, just below the screen.
class ResultBar : public Node {
public:
    explicit ResultBar(const ResultActions& actions);

    /// Comes up after `wait` seconds, unless it has come already.
    void rise(float wait, float seconds, Ease ease = Ease::Linear);
    /// Makes room again.
    void hide();

    /// Makes the retry button that of a robbery, which can be tried again only while it has brought nothing.
    void offerRobbingAgain(bool isAllowed);
    /// Adds the button of the next stage, greyed: a defeat does not lead there.
    void showNextStageLocked();

    Node* returnBtn() const { return find("returnBtn"); }

private:
    /// Centres the buttons that show.
    void arrange();
};

}  // namespace salient
