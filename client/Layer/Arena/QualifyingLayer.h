#pragma once

#include <variant>

#include "client/Com/Routes/LineUpViewer.h"
#include "client/Widget/Popup/Window.h"

namespace salient {

/// The line-up viewer: who somebody is, his commander, and his troops or, for a computer, its monsters.
class QualifyingLayer : public Window {
public:
    using Army = std::variant<std::vector<FormationGridSnap>, std::vector<int>>;

    QualifyingLayer(const ViewedPlayer& player, const Army& army, const ViewedCommander& commander);

private:
    void describe(const ViewedPlayer& player, bool isNpc);
    void createCommander(const ViewedCommander& commander);
    void createBottomCard(const Army& army);

    Node* info_;
};

/// Shows the line-up of a player of the arena's lists.
void viewLineUp(const QualifyingSnap& player);

}  // namespace salient
