#pragma once

#include <vector>

#include "client/Com/Engine.h"
#include "common/Protocol/ActivityCopy.h"

namespace salient {

/// The side of the daily hub for the daily copies: three panels and, for the copies that a troop's advance needs, the
/// window in which one of a branch is chosen.
class DailyCopies : public Node {
public:
    /// `board` holds the panels and the label of the attempts.
    explicit DailyCopies(Node& board);

    void showExperience();
    void showAdvance();
    /// The pages that have no copies yet.
    void showDifficulties();
    void hide();

    /// Of the server's last answer. Without one there is no telling, and 100 are shown.
    void setAttempts(std::vector<DailyCopySnap> snaps);

private:
    void showPanels(const std::vector<std::string>& names);
    void openWindow(std::size_t group);
    void refreshWindow();
    void enterCopy(int copyID);
    int attemptsOf(int kind) const;

    Node& board_;
    Node* window_;
    std::vector<DailyCopySnap> dailyCopySnaps_;
    std::size_t group_ = 0;
    bool showsExperience_ = false;
    bool isEntering_ = false;
};

}  // namespace salient
