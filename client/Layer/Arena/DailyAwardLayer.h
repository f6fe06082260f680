#pragma once

#include <vector>

#include "client/Layer/Arena/ArenaWindow.h"
#include "client/Widget/List/ListView1.h"
#include "common/Data/Award.h"

namespace engine {
class BitmapLabel;
}

namespace salient {

/// The rewards that every rank is mailed in the evening, with the player's own lit.
class DailyAwardLayer : public ArenaWindow {
public:
    DailyAwardLayer();

    static std::string rangeText(int lowRank, int highRank);

private:
    struct Tier {
        int lowRank;
        int highRank;
        std::vector<Award> rankAwardArray;
        bool isLight;  ///< The player's rank lies in it.
    };

    void showRank(int rank);
    static std::vector<Tier> analyzeItemData(int rank);
    static void updateData(Cell& cell, const Tier& tier);

    engine::BitmapLabel* rank_;
    ListView1<Tier>* list_;
    bool isKnown_ = false;  ///< The server has told the rank.
};

}  // namespace salient
