#pragma once

#include "client/Com/Listeners.h"
#include "client/Layer/Legacy/Troop/SelectCards.h"
#include "client/Widget/Older/LeaderCard.h"
#include "client/Widget/Older/OlderPanel.h"

namespace salient {

/// The older way to level a troop card up: it devours up to six others. The panel shows beforehand what they bring.
class Upgrade : public OlderPanel {
public:
    explicit Upgrade(Id soldierID);

protected:
    void onEnter() override;
    void onExit() override { listeners_.clear(); }

private:
    /// What the chosen cards bring.
    struct Preview {
        int lv_up = 0;  ///< The level after.
        int live_up = 0, attack_up = 0, defense_up = 0;
        int next_up = 0, next_upAll = 0;  ///< The experience towards the next level, of all that it takes.
    };

    void upDateAll();
    void setData_leader(const Row& level);
    void setDate_up(const Preview& preview);
    void selectMaterials();
    void returnToSlots();
    void levelUp();

    Id cardId_;
    Ref<LeaderCard> leader_;
    DevourSlots cards_;
    Ref<SelectCards> selection_;
    Listeners listeners_;
};

}  // namespace salient
