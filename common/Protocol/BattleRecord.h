#pragma once

#include "common/Protocol/Basepack.h"

namespace salient {

/// One thing that happens to a unit.
struct VEffect {
    int id = 0;         ///< A kind of damage, or a skill effect.
    std::string value;  ///< The amounts, one per hit, joined by ","; an amount may be "miss".
    FIELDS(id, value)
};

/// What an attack or a skill does to one unit.
struct VTarget {
    std::string flag;  ///< "a1" to "a9" on the left, "b1" to "b9" on the right.
    std::vector<VEffect> effectList;
    bool isdead = false;
    FIELDS(flag, effectList, isdead)
};

/// What its buffs do to one unit.
struct VOnlyEffect {
    std::string flag;
    std::vector<VEffect> effectList;
    bool isdead = false;
    FIELDS(flag, effectList, isdead)
};

/// The data of a new round.
struct VValue1 {
    std::string data;  ///< The round's number.
    FIELDS(data)
};

/// The data of the end of the battle.
struct VValue2 {
    std::string data;
    std::string iswin;  ///< "right" when the right side won; anything else means the left.
    FIELDS(data, iswin)
};

/// The data of a buff tick or removal.
struct VValue3 {
    std::vector<VOnlyEffect> dataList;
    FIELDS(dataList)
};

/// The data of an attack or a commander skill.
struct VValue4 {
    std::string from;  ///< The unit's flag; "a0" or "b0" for a commander, "a" or "b" for his convergence fire.
    std::vector<VTarget> to;
    std::string skill;  ///< "0" for a plain attack; for a commander "commander skill|skill|side".
    FIELDS(from, to, skill)
};

/// The kinds of order. Playback skips any other value.
enum class VOrderType {
    Attack = 1,          ///< Uses data4.
    BuffTick = 2,        ///< Uses data3.
    BuffRemoval = 3,     ///< Uses data3.
    End = 4,             ///< Uses data2.
    NewRound = 5,        ///< Uses data1.
    CommanderSkill = 6,  ///< Uses data4.
};

/// One step of a recorded battle.
struct VOrder {
    VOrderType type{};
    std::optional<VValue1> data1;
    std::optional<VValue2> data2;
    std::optional<VValue3> data3;
    std::optional<VValue4> data4;
    FIELDS(type, data1, data2, data3, data4)
};

/// A unit as it enters a recorded battle.
struct VSoldier {
    int id = 0;  ///< A monster template when ismonster is set, else a troop template.
    int hp = 0;
    int maxhp = 0;
    int level = 0;
    int star = 0;
    bool ismonster = false;
    int jieduan = 0;
    FIELDS(id, hp, maxhp, level, star, ismonster, jieduan)
};

/// The nine slots of one side.
struct VArmy {
    std::optional<VSoldier> s1;
    std::optional<VSoldier> s2;
    std::optional<VSoldier> s3;
    std::optional<VSoldier> s4;
    std::optional<VSoldier> s5;
    std::optional<VSoldier> s6;
    std::optional<VSoldier> s7;
    std::optional<VSoldier> s8;
    std::optional<VSoldier> s9;
    FIELDS(s1, s2, s3, s4, s5, s6, s7, s8, s9)
};

/// One side of a recorded battle.
struct VCamp {
    std::string name;
    int level = 0;
    VArmy army;
    int fv = 0;      ///< Fight value.
    int ld = 0;      ///< The commander's template.
    std::string sk;  ///< His skills joined by ",", each "template|in use".
    FIELDS(name, level, army, fv, ld, sk)
};

/// A whole battle, to be played back.
struct VObj {
    VCamp left;
    VCamp right;
    std::vector<VOrder> orders;
    FIELDS(left, right, orders)
};

}  // namespace salient
