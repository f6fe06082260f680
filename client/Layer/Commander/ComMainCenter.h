#pragma once

#include <array>
#include <optional>

#include "client/Com/Engine.h"
#include "client/Global/Commanders.h"
#include "engine/UI/Button.h"

namespace engine {
class Skeleton;
}

namespace salient {

class SkeletonPlayer;

/// The middle of the commander page: the selected commander, with all that can be done for him.
class ComMainCenter : public Node {
public:
    ComMainCenter();

    void update(const CommanderEntry& commander);
    int leaderTempID() const { return leaderTempID_; }

    // For the hints to point at. Slots count from 1.
    ui::Button* btn_uplv() const { return layout_->find<ui::Button>("btn_uplv"); }
    ui::Button* btn_skill() const { return layout_->find<ui::Button>("btn_skill"); }
    ui::Button* equp(int slot) const { return layout_->find<ui::Button>(fmt::format("equp_{}", slot)); }

private:
    const CommanderEntry& data() const;
    void showRank();
    void showOwnership();
    void showEquip();
    void showLock(bool isReady);

    void putInUse();
    void touchLock();
    void playUnlock(int leaderTempID);
    void unlock(int leaderTempID);
    void openPromotion();
    void touchSlot(int slot);

    Ref<Node> layout_;
    Ref<SkeletonPlayer> readyLock_;
    Ref<engine::Skeleton> medal_;
    int leaderTempID_ = 0;
    /// A request is on its way, or about to be; meanwhile nobody can be unlocked or put in use.
    bool lock_ = false;
    std::optional<int> opening_;  ///< The commander whose lock is springing open.
    std::array<std::optional<GoodsSnap>, Constant::kCommanderEquipSlots> worn_;
};

}  // namespace salient
