#pragma once

#include "client/Com/Listeners.h"
#include "client/Com/Routes/Equipment.h"
#include "client/Layer/Equipment/EquipUpLv.h"
#include "client/Layer/Equipment/EquipUpgrade.h"
#include "client/Layer/Equipment/EquipmentInfo.h"
#include "client/Widget/Popup/CoomonInfo.h"

namespace salient {

/// The popup of a piece of troop equipment: what it is on one side, and its level-up or its advance on the other. This
/// layer is unseen. It keeps the piece current, and goes with the panels.
class Equipment : public EquipmentPopup {
public:
    Equipment(const GoodsSnap& piece, Options options);

    ui::Button* closeButton() const override;
    ui::Button* levelTab() const override;
    ui::Button* levelUpButton() const override;
    ui::Button* advanceTab() const override;
    ui::Button* advanceButton() const override;

protected:
    void onEnter() override;
    void onExit() override { listeners_.clear(); }

private:
    /// Their numbers are those of the function panels.
    enum class Tab { LevelUp = 1, Advance = 2 };

    CoomonInfo::WhenOpen fillInfo(Node& area);
    CoomonInfo::WhenOpen fillFunction(Node& area);
    void choose(Tab tab);
    void refresh();
    void showRedPoints();
    void change();
    void takeOff();

    GoodsSnap snap_;
    Options options_;
    Tab tab_ = Tab::LevelUp;
    Ref<CoomonInfo> popup_;
    Ref<EquipmentInfo> info_;
    Ref<EquipUpLv> levelUp_;
    Ref<EquipUpgrade> upgrade_;
    Listeners listeners_;
};

}  // namespace salient
