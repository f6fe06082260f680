#pragma once

#include "client/Global/CardRows.h"
#include "client/Layer/Result/FinishReport.h"

namespace salient {

class NewStarBar;
class ProgressBar;
class Role;

/// The picture that says what keeps a troop from gaining experience; empty if nothing does.
std::string_view capBadge(const SoldierSnap& card, int playerLevel);

/// What a victory has done for one troop: its figure, its experience, and its stats before and after a new level.
/// It is hidden until it is given a troop.
class TroopGainSheet : public Node {
public:
    /// `widgets` is the sheet's part of the army page's layout.
    explicit TroopGainSheet(std::unique_ptr<Node> widgets);

    void show(const CardData& card, const Growth::Card& gain);
    /// Plays the level-up around the figure on show.
    void celebrate(std::function<void()> done);
    /// Takes the figure away. A celebration ends with it, and does not call back.
    void clearFigure();

private:
    void showFigure(const SoldierSnap& card);
    void showExperience(const SoldierSnap& card, int gained);
    void showStats(const CardData& card, const Growth::Card& gain);
    void showStat(std::string_view name, double now, std::optional<double> before);

    Node* stand_;
    NewStarBar* stars_;
    ProgressBar* bar_;
    Ref<Role> figure_;
};

}  // namespace salient
