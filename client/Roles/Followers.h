#pragma once

#include <string_view>
#include <vector>

#include "client/Roles/Follower.h"
#include "common/Rules/Combatant.h"

namespace salient {

/// The followers of one unit: none, one or two, lost as the unit loses health.
class Followers {
public:
    /// How many followers a unit of this advance stage and template has.
    static int countFor(const Combatant& unit);

    /// Adds `count` of them to `unit`.
    Followers(Node& unit, int count, std::string_view file, float scale, Occupation occupation);

    std::vector<Follower*> living() const;

    /// Lets those die whose threshold the unit's health has just fallen through. True if there was such a threshold.
    bool loseTo(HpChange change);
    void killAll();

private:
    void killOne();

    std::vector<Ref<Follower>> followTable_;
    std::vector<double> thresholds_;
};

}  // namespace salient
