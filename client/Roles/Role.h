#pragma once

#include <functional>
#include <optional>
#include <string>

#include "client/Roles/Emoticon.h"
#include "client/Roles/Followers.h"
#include "client/Roles/RoleArgs.h"
#include "client/Roles/RoleAttack.h"
#include "client/Roles/RoleMarks.h"
#include "client/Roles/RolePanel.h"
#include "client/Roles/UnitFigure.h"
#include "common/Rules/Hits.h"
#include "common/Rules/RecordDamage.h"

namespace engine {
class ParticleSystem;
}

namespace salient {

class BoneBinder;

/// A troop card or a monster on screen, in a battle, on the tactical map or in a menu. Its position is a little below
/// its feet and it faces right.
///
/// The host orders an attack; the unit reports each hit to `DmgCallback`; the host calls `Damage` on the targets. The
/// rules then change the target's `Combatant`, and the unit shows what they did. A unit without health dies when its
/// hurt animation ends, or its own attack does, and tells `DeadCallback`. It stays in the scene until the host removes
/// it.
class Role : public UnitFigure {
public:
    /// A buff's looping animation is the child with this tag plus the effect's id.
    static constexpr int kBuffTagBase = 9300;

    /// `scale` replaces the base size of the unit's class. Throws, naming the row, if a template row is missing.
    explicit Role(const RoleArgs& args, std::optional<float> scale = {});

    // What it is

    const RoleArgs& args() const { return args_; }
    /// The host sets the side, the bonuses, terrain and weather, and `beatState` here. HP and the skill gauge change
    /// through the unit, which shows them.
    Combatant& combat() { return combat_; }
    const Combatant& combat() const { return combat_; }
    const UnitProperties& p() const { return combat_.p; }
    const Skill& s() const { return combat_.s; }
    bool isDead() const { return combat_.isDead; }
    bool isSoldier() const { return combat_.isSoldier(); }
    bool isTank() const { return combat_.isTank(); }
    bool isCannon() const { return combat_.isCannon(); }
    Occupation getType() const { return combat_.occupation; }
    /// The frame of its class icon.
    std::string getRoleSpritePath() const { return roleSpritePath(combat_.occupation, combat_.jieDuan); }
    /// The followers that still live.
    std::vector<Follower*> followTable() const { return followers_.living(); }

    // The host's side

    /// Without it the unit only goes through the motions: no hits, no projectiles, no release effect.
    std::function<void(Role& attacker, const HitRecord& hit)> DmgCallback;
    std::function<void(Role& unit)> DeadCallback;
    /// Hears every damage number of a unit that is neither on the left side nor on the tactical map.
    std::function<void(double amount)> showHurtUI;

    using TouchHandler = std::function<void(const Touch&)>;
    /// The unit takes a touch only once it has a handler for its beginning. A cancelled touch counts as ended.
    void setTouchBegan(TouchHandler handler) { touchBegan_ = std::move(handler); }
    void setTouchMoved(TouchHandler handler) { touchMoved_ = std::move(handler); }
    void setTouchEnded(TouchHandler handler) { touchEnded_ = std::move(handler); }

    // Actions, which the followers copy. A dead unit takes none.

    void Stand();
    /// Neither restarts a unit that runs already.
    void Run();
    void FastRun();
    void Shoot(AttackArgs args = {});
    void UseSkill(AttackArgs args = {});
    /// Drops in, with its panel hidden until it is down.
    void Landing(LandingArgs args = {});
    void Win();
    /// Flinches, unless it is attacking.
    void Hurt();
    /// Shows its death at once, whatever its health.
    void Dead(bool withSound = true, bool withFollowers = false);
    /// Loops an animation of its rig.
    void PlayAction(std::string_view name) { setAnimation(name, true); }
    void SwitchSkin(std::string_view skin) { setSkin(skin); }
    /// True turns it to face left.
    void setFlipX(bool flipped);

    // Taking hits. Numbers appear `delay` seconds later; health changes at once.

    /// `skill` is null for a normal attack.
    void Damage(Role& attacker, const Skill* skill, const HitArgs& args, float delay = 0);
    void DamagedByCommander(const Skill& skill, const HitArgs& args);
    /// Loses a known amount, without any formula.
    void OnNormalDamage(double amount, bool isCritical = false, float delay = 0);
    /// One effect of a recorded hit; `attacker` is null for a commander.
    void Record_Damage(const RecordedHit& hit, Role* attacker, const Skill* skill);

    double getHP() const { return combat_.hp; }
    void setHP(double hp) { showHpChange(combat_.setHP(hp)); }
    void setMaxHP(double maxhp) { combat_.maxhp = maxhp; }
    int getSkillCD() const { return combat_.skillCD; }
    /// Cut to the range from 0 to the skill's cool-down.
    void setSkillCD(int count);

    // Buffs

    /// Damage and heals over time tick at the start of its turn; buffs run out at the end.
    void BuffRoundStart();
    void BuffRoundEnd();
    /// One recorded tick of a buff.
    void RecordBuffRoundStart(int effectId, double amount);
    /// Takes away a buff's icon and animation; the rules' own list stays as it is.
    void hideBuff(int effectId);
    void stopBuffAnimationByID(int effectId) { removeChild(kBuffTagBase + effectId); }
    void stopAllBuffAnimation();
    /// Makes the icons those of the rules' list.
    void updateBuffBar();

    // The panel

    void HideUI();
    void ShowUI();
    /// The plate with class, name, level and stars. Hiding it also ends the blink of low health.
    void hideInfo() { panel_->setInfoVisible(false); }
    void showInfo() { panel_->setInfoVisible(true); }
    void HideHpBar() { panel_->setHpBarVisible(false); }
    void ShowHpBar() { panel_->setHpBarVisible(true); }
    void HideSkillCDBar() { panel_->setSkillBarVisible(false); }
    void ShowSkillCDBar() { panel_->setSkillBarVisible(true); }
    /// Places the panel for the unit's present scale and redraws its bars. Happens by itself a frame after creation.
    void resetUI();
    int taopaoRound() const { return args_.taopaoRound; }
    void SetTaopaoRound(int rounds);
    void ShowCoinParticle() { panel_->showCoins(); }

    // Marks

    /// The pedestal in the colour of its advance stage.
    void showLampstand(Vec2 position = {0, 20}) { marks_.showLampstand(combat_.jieDuan, position); }
    void hideLampstand() { marks_.hideLampstand(); }
    /// The sights of a range preview, with the share of the damage, which reads rightly on either side.
    void showForesight(std::optional<double> rate = {}) { marks_.showForesight(rate); }
    void hideForesight() { marks_.hideForesight(); }
    bool isForesightVisible() const { return marks_.isForesightVisible(); }
    void showDamageRate(double rate) { marks_.showDamageRate(rate); }
    void hideDamageRate() { marks_.hideDamageRate(); }
    void showSelectCricle() { marks_.showSelectCircle({}); }
    void showSelectCricleByType(SelectCircle kind) { marks_.showSelectCircle(kind); }
    void hideSelectCricle() { marks_.hideSelectCircle(); }
    void ShowConvergeMark(bool show) { show ? marks_.showConvergeMark(isTank()) : marks_.fadeConvergeMark(); }
    void ShowConvergeSelectedMark() { marks_.showConvergeSelectedMark(isTank()); }
    void ShowConvergeLock() { marks_.showConvergeLock(); }
    void RemoveConvergeLock() { marks_.removeConvergeLock(); }
    void RemoveEscapeMark() { marks_.removeEscapeMark(); }
    /// Gathers its strength, unless it is doing so already.
    void ShowJiQi() { marks_.showJiQi(); }
    void ShowWeakDamage() { marks_.showImpact("fangyu"); }
    void ShowStrongDamage() { marks_.showImpact("jipo"); }
    /// Stops all actions of the unit and its followers, which then pulse in any colour but white.
    void Flash(Color color = Color::White);
    void PlayEmoticon(Emote emote, std::function<void()> callback = {}, bool loop = false);
    /// Moves the stains of wounded infantry sideways, as the ground scrolls.
    void driftStains(float distance);
    /// Keeps a node on a bone of the rig until the node is removed.
    Node* bindToBone(std::unique_ptr<Node> node, std::string bone);
    /// Removes such a node in the next frame.
    void removeBindToBone(Node& node);

    // Floating numbers

    void ShowHurtNum(double amount, bool isCritical = false, bool withReaction = true);
    void ShowDeBuffHurtNum(double amount);
    void ShowHealNum(double amount);
    void ShowMiss(const Role* attacker = nullptr);
    /// A miss in green.
    void ShowDodge();

protected:
    void onSignal(const engine::SkeletonEvent& event) override;
    bool isActive() const override { return !isDead() && UnitFigure::isActive(); }
    /// Like `delay`, but it outlasts `stopAllActions`, which hosts call on units freely.
    void later(float seconds, std::function<void()> callback) { panel_->delay(seconds, std::move(callback)); }

private:
    friend class RoleAttack;
    class OutcomeViewer;
    struct Build;

    Role(const RoleArgs& args, Build build);

    void listenForTouches();
    void startRunning(std::string_view animation);
    void updateDust();
    void playSound(const engine::SkeletonEvent& event) const;
    void dieIfDoomed();
    void playDeathEffect();

    void show(const Outcomes& outcomes, Role* attacker = nullptr, float delay = 0);
    void showHpChange(HpChange change);
    void showSkillHit(const Skill& skill, Role* attacker);
    void showBuff(int effectId, int index);

    RoleArgs args_;
    Combatant combat_;
    Followers followers_;
    RolePanel* panel_;
    RoleMarks marks_{*this};
    RoleAttack attack_{*this};

    Ref<engine::ParticleSystem> dust_;
    Ref<Emoticon> emoticon_;
    Ref<BoneBinder> binder_;
    TouchHandler touchBegan_;
    TouchHandler touchMoved_;
    TouchHandler touchEnded_;
};

}  // namespace salient
