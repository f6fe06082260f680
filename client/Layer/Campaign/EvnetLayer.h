#pragma once

#include "client/Widget/Popup/Window.h"
#include "common/Data/Award.h"

namespace salient {

/// The investigation of a spot on a chapter's map: the player starts it, waits for a bar to fill and sees what was
/// found. When the server refuses or does not answer, he may try again or leave.
class EvnetLayer : public Window {
public:
    /// `closeBack` runs when he confirms the result.
    EvnetLayer(int stageID, OwnedCallback closeBack);

private:
    enum class Step { Start, Investigating, Result };

    void updateUI(Step step);
    void tell(int firstWordsID);
    void investigate();
    void sendMsg();
    void offerRetry();
    void showResult(const std::vector<Award>& awards);

    int stageID_;
    Step step_ = Step::Start;
    Node* ui_;
};

}  // namespace salient
