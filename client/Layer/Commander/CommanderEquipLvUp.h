#pragma once

#include <array>
#include <functional>
#include <vector>

#include "client/Com/Engine.h"
#include "common/Protocol/GoodsRecords.h"
#include "common/Stats/CommanderEquipment.h"
#include "engine/UI/Button.h"

namespace salient {

/// Feeds up to four pieces of the bag to the one that a commander wears, and shows beforehand what becomes of it.
class CommanderEquipLvUp : public Node {
public:
    CommanderEquipLvUp(int equipTempID, int level, int equipExp, int leaderTempID);

    /// Hears of each new level.
    std::function<void(int level)> onLevel;

    /// Shows the piece as the server has it.
    void update(int level, int equipExp);
    /// Makes these the chosen fodder.
    void addEquip(std::vector<GoodsSnap> fodder);

private:
    ui::Button* slot(int number) const { return panel_->find<ui::Button>(fmt::format("cardBtn{}", number)); }
    void touchSlot(std::size_t index);
    void autoAdd();
    /// Asks before a piece of a higher quality is devoured, unless the player has agreed.
    void levelUp(bool hasAgreed = false);
    void playDevouring();
    /// Takes the next card of the fodder away, and with the last one the piece has grown.
    void eatNext();
    void finish();

    void show(int level, int equipExp);
    void showSlots();
    void showPreview();
    void showStats(int levelAfter);
    void showExperience(const CommanderEquipment::Growth& growth);

    Ref<Node> panel_;
    GoodsSnap piece_;
    int leaderTempID_;
    std::vector<GoodsSnap> addEquipList_;
    bool noClick_ = false;  ///< The fodder is being devoured.
};

}  // namespace salient
