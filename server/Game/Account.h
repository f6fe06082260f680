#pragma once

#include <utility>

#include "common/Protocol/Attainment.h"
#include "common/Protocol/Formation.h"
#include "common/Protocol/GuanKa.h"
#include "common/Protocol/Leader.h"
#include "common/Protocol/PlayerRecords.h"

namespace salient::server {

/// What a role owns, in the records that the client knows it by. Generated players have one too.
struct Account {
    TPlayer record;
    int fightValue = 0;
    int pointsInUse = 0;  ///< The command points that the line-up costs.
    int titleID = 0;
    std::vector<SoldierSnap> soldiers;
    std::vector<SplitSnap> soldierSplits;
    std::vector<SplitSnap> leaderSplits;
    std::vector<FormationGridSnap> formation;  ///< The occupied slots.
    std::vector<LeaderSnap> leaders;
    std::vector<Id> chosenSkills;         ///< At most one of each commander's.
    std::vector<BagGoodsSnap> bag;        ///< The occupied places.
    std::vector<BagGoodsSnap> fragments;  ///< Of commander equipment.
    std::vector<GuanKaSnap> stages;       ///< Those that are open or passed.
    std::vector<AttainmentSnap> attainments;
    /// What the content lacks. It is back as soon as the content has it again.
    std::vector<SoldierSnap> absentSoldiers;
    std::vector<LeaderSnap> absentLeaders;
    std::vector<AttainmentSnap> absentAttainments;
    int idsIssued = 0;
    /// The troops that have come as fragments during this request, because their cards are owned. Never saved.
    std::vector<int> spareTroops;
    FIELDS(record, fightValue, pointsInUse, titleID, soldiers, soldierSplits, leaderSplits, formation, leaders,
           chosenSkills, bag, fragments, stages, attainments, absentSoldiers, absentLeaders, absentAttainments,
           idsIssued)

    /// An id for a card, a mail, ... that no other thing of any player has.
    Id newId();

    /// Null when the role has no such thing. Adding to a list ends the life of pointers into it.
    SoldierSnap* findSoldier(Id soldierID);
    const SoldierSnap* findSoldier(Id soldierID) const;
    GuanKaSnap* findStage(int tempID);
    const GuanKaSnap* findStage(int tempID) const;

    /// The commander in use; every role has one.
    LeaderSnap& leader() { return const_cast<LeaderSnap&>(std::as_const(*this).leader()); }
    const LeaderSnap& leader() const;
    /// The line-up with each slot's card in its `snap`, as other players see it.
    std::vector<FormationGridSnap> formationWithCards() const;
};

/// The first element whose `member` is `value`, or null.
template <class Items, class Member, class Value>
auto* findBy(Items& items, Member member, const Value& value) {
    for (auto& item : items) {
        if (item.*member == value) return &item;
    }
    return static_cast<decltype(items.data())>(nullptr);
}

}  // namespace salient::server
