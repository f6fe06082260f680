#pragma once

#include <string>
#include <string_view>

#include "client/Com/Engine.h"
#include "common/Rules/Combatant.h"
#include "common/Rules/Formulas.h"

namespace engine {
class Label;
class Skeleton;
}  // namespace engine

namespace salient {

class BuffBar;
class SkillCDBar;

/// The frame of the class icon of a unit at an advance stage.
std::string roleSpritePath(Occupation occupation, int jieDuan);

/// What floats above a unit: the info plate with class, name, level and stars, the HP bar, the skill's pips and the
/// buff icons. It reads the right way round whichever way the unit faces.
class RolePanel : public Node {
public:
    explicit RolePanel(const Combatant& unit);

    /// Takes its place on a unit of that scale.
    void placeOn(const Node& unit, bool isTacticsFight);

    void setInfoVisible(bool visible);
    void setHpBarVisible(bool visible);
    void setSkillBarVisible(bool visible);

    /// Slides the bar to a share of the maximum and, while the info plate shows, blinks when that is low.
    void showHp(double fraction);
    void showSkillCharge(double fraction);
    void showEscapeRounds(int rounds);
    /// Flashes the counter mark once.
    void showRestrain(Formula::Restriction state);
    /// Floats the name of an effect, after `seconds`.
    void floatEffectName(std::string animation, float seconds);
    void showCoins();

    BuffBar& buffBar() { return *buffBar_; }

private:
    void setBlinking(bool on);

    Node* info_;
    Node* redFrame_;
    Node* hpTrack_;
    Node* hpBar_;
    SkillCDBar* skillBar_;
    BuffBar* buffBar_;
    engine::Skeleton* restrain_;
    engine::Label* escapeRounds_;
};

}  // namespace salient
