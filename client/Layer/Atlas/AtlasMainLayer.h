#pragma once

#include "client/Global/GroupSkills.h"
#include "client/Layer/Atlas/AtlasRoster.h"
#include "client/Widget/List/ListView1.h"

namespace salient {

/// The encyclopedia: every troop of the game with the player's progress towards it, by camp, and the combination skills
/// by grade. Complete sets of fragments are recruited here too.
class AtlasMainLayer : public Layer {
public:
    /// `pointID` is the troop template to mark; 0 for none.
    explicit AtlasMainLayer(int pointID = 0);

private:
    enum class View { Troops, Skills };

    void buildTroopList();
    void buildSkillList();
    void switchView(View view);
    /// 0 shows all, any other a camp or a grade.
    void filter(int code);
    std::vector<AtlasRow> troops() const;
    std::vector<GroupSkillEntry> skills() const;

    void fillTroops(Cell& cell, const AtlasRow& row);
    void fillTroop(Node& slot, const AtlasEntry& entry);
    void recruit(int tempID);
    void refresh();

    int pointID_;
    std::optional<View> view_;
    int filter_ = 0;
    Ref<Node> container_;
    Ref<ListView1<AtlasRow>> troops_;
    Ref<ListView1<GroupSkillEntry>> skills_;
};

}  // namespace salient
