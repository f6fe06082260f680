#pragma once

#include <string_view>

#include "common/Data/Codes.h"

namespace salient {

/// The four stats that levels, stars and commanders raise.
struct MainStats {
    double hpMax = 0;
    double physicAttack = 0;
    double physicDefense = 0;
    double attackSpeed = 0;

    bool operator==(const MainStats&) const = default;
};

MainStats operator+(const MainStats& left, const MainStats& right);

/// A bonus to every attribute. Equipment gives flat amounts; achievements and group skills give fractions of a stat.
struct PropertyAddition {
    double hpMax = 0;
    double physicAttack = 0;
    double physicDefense = 0;
    double attackSpeed = 0;
    double heal = 0;
    double criticalGaiLv = 0;  ///< critical-hit chance
    double DefenseCrit = 0;
    double criticalBeiLv = 0;  ///< critical-hit multiplier
    double hit = 0;
    double dodge = 0;
    double moveSpeed = 0;
    double attachOil = 0;
    double attachGoods = 0;
    double plain = 0;
    double mountain = 0;
    double thetown = 0;
    double sunnyDay = 0;
    double rainyDay = 0;
    double snowyDay = 0;
    double shock = 0;
    double puncture = 0;
    double explosion = 0;
    double shockDefense = 0;
    double punctureDefense = 0;
    double explosionDefense = 0;
    double ignoringDefense = 0;  ///< in thousandths
    double damageReduction = 0;  ///< in thousandths

    /// The field of an attribute code. Null for an unknown code, and for the two that only equipment stars give.
    double* field(Constant::CardProperty code);
    /// The field that a template column of the same name feeds. Throws for any other name.
    double& column(std::string_view name) { return this->*fieldOfColumn(name); }
    double column(std::string_view name) const { return this->*fieldOfColumn(name); }

    MainStats mainStats() const { return {hpMax, physicAttack, physicDefense, attackSpeed}; }

    bool operator==(const PropertyAddition&) const = default;

private:
    static double PropertyAddition::*fieldOfColumn(std::string_view name);
};

}  // namespace salient
