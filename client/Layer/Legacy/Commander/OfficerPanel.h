#pragma once

#include "client/Com/Engine.h"
#include "client/Layer/Legacy/Commander/CommanderFragments.h"
#include "engine/UI/Button.h"

namespace salient {

class CommanderAvatar;

/// The older screen's papers of one commander: his figure, his qualities, what he wears, and what his next step takes.
class OfficerPanel : public Node {
public:
    OfficerPanel();

    void initDetailData(const CommanderEntry& commander, const CommanderFragments& fragments);
    /// From now on his experience reads 0 of 100, until he gains some.
    void setNewcomer(int leaderTempID) { newcomer_ = leaderTempID; }
    /// Plays the promotion of the commander on show.
    void celebrate();

    /// Unlocks or promotes him.
    ui::Button* actionButton() const { return container_->find<ui::Button>("action"); }
    ui::Button* fightButton() const { return container_->find<ui::Button>("fight"); }
    /// Where the list of all commanders goes.
    Node* pagesPlace() const { return container_->find("pages"); }

private:
    void showQualities(const CommanderEntry& commander);
    void showLevel(const CommanderEntry& commander);
    void showFragments(const CommanderEntry& commander, const CommanderFragments& fragments);
    void showGlow(bool isReady);
    void initEquipData(const CommanderEntry& commander);
    void touchEquip(const CommanderEntry& commander, int slot, int equipTempID);
    void openCompose();

    Ref<Node> container_;
    Ref<CommanderAvatar> avatar_;
    int newcomer_ = 0;
};

}  // namespace salient
