#pragma once

#include "client/Widget/List/ListView1.h"
#include "common/Protocol/Qualifying.h"
#include "common/Protocol/Rank.h"

namespace salient {

/// The four leaderboards under their tabs, beside the player's own place. A tap on a row shows that player's line-up.
class RankMain : public Node {
public:
    /// It opens on the achievement points if asked to, and otherwise on fight value.
    explicit RankMain(RankType tab);

    /// What the own-rank label says.
    static std::string rankText(int myRank);

    /// Orders the rows shown by their values, the highest first.
    void sort();
    /// Adds a panel of tabs to a container's upper left corner.
    static Node* createButtions(Node& container);

protected:
    void onEnterTransitionFinish() override;

private:
    struct Category;

    void createListView();
    void choose(const Category& category);
    void resolveNetwork(const Category& category, const RankRequest::Reply& reply);
    void setModeData(Cell& cell, const RankData& row) const;
    void look_palyer(const RankData& row, int rank);
    void create_info_layer(const RankData& row, int rank, const LookFormationRequest::Reply& reply);

    Ref<Node> root_;
    Ref<ListView1<RankData>> list_;
    RankType firstTab_;
    const Category* chosen_ = nullptr;
    const Category* shown_ = nullptr;  ///< Another than the chosen one until the server has answered.
    std::string typeName_;             ///< What the values of the list are.
    bool isReloading_ = false;         ///< A reply is being put into the list.
};

}  // namespace salient
