#pragma once

#include <array>
#include <functional>

#include "client/Layer/Battle/Battlefield.h"
#include "client/Layer/Battle/CommanderSkillBar.h"
#include "client/Layer/Battle/SidePanel.h"
#include "client/Widget/Bar/FightStarUI.h"

namespace salient {

class BossBars;
class TipsWindow;

/// What one battle's HUD shows and offers.
struct HudOptions {
    enum class Kind {
        Simulated,
        Playback,  ///< The auto button is out of use, and a marker runs along the skill bar.
        Opening,   ///< The same without buttons.
    };

    Kind kind = Kind::Simulated;
    Leader player;
    Leader enemy;
    int maxRound = 0;
    std::vector<CommanderSkill> skills;
    int pointsPerAction = kCommandPointsPerAction;
    /// Runs when the player has confirmed that he leaves. Without it there is no back button.
    std::function<void()> leave;
};

/// Everything that lies over a battlefield whose armies stand: the sides' panels, the round and the stars, the skill
/// bar, the buttons and the damage counter. All but the start button stay out of sight until `runActionUI`.
class FightHud : public Node {
public:
    FightHud(Battlefield& field, HudOptions options);

    CommanderAvatar& avatar(Side side) const { return panel(side).avatar(); }
    CommanderSkillBar& skillBar() const { return *skillBar_; }
    FightStarUI& fightStar() const { return *fightStar_; }
    ui::Button& startFightBtn() const { return *root_->find<ui::Button>("startFightBtn"); }
    /// The commander's skills are used without the player's taps.
    bool isAutoSkill() const { return isAutoSkill_; }

    void createBossUI(BattleUnit& boss, int bloodNumber);
    /// Clears the top left corner, by so many points, for a panel of the mode's own.
    void makeRoomAtLeft(float width);
    /// Slides the start button up; it takes touches when it has arrived. Hiding it ends that for good.
    void showStartButton(std::function<void()> arrived);
    void hideStartButton();
    /// Plays the versus banner, brings the HUD in, calls back and frees the buttons.
    void runActionUI(std::function<void()> callback);

    /// The battle is decided: nobody can leave it any more.
    void retire();

    void showRound(int round);
    /// Brings the sides' bars, the boss's bars and the red frame up to date.
    void UpdataCurrentHP();
    /// Fades the count of the damage dealt to the enemy; the next hit starts a new one.
    void hideHurtUI();
    /// A commander announces a skill with his banner. The own side pays for it.
    void showCommanderSKillClickUI(int tempID, Side side);

protected:
    void onEnter() override;

private:
    const SidePanel& panel(Side side) const { return panels_[static_cast<std::size_t>(side)]; }
    SidePanel& panel(Side side) { return panels_[static_cast<std::size_t>(side)]; }
    const Leader& leader(Side side) const { return panel(side).leader(); }
    ui::Button& button(const char* container) const { return *root_->find(container)->find<ui::Button>("bgBtn"); }

    void prepareUI();
    void slideIn(std::function<void()> callback);
    void redLoopBlink(bool on);
    void showHurtUI(double damage);

    // In FightHudButtons.cpp.
    void initButtons();
    void enableButtons();
    void updateArmyInfoUI();
    void toggleAuto();
    void updateAotuItemNum();
    void showSpeed();
    void askToLeave();

    Battlefield& field_;
    HudOptions options_;
    Node* root_;
    std::array<SidePanel, kSides.size()> panels_;
    CommanderSkillBar* skillBar_;
    FightStarUI* fightStar_;
    BossBars* bossBars_ = nullptr;
    Ref<TipsWindow> question_;  ///< Whether to leave.
    double damageDealt_ = 0;
    bool isAutoSkill_ = false;
};

}  // namespace salient
