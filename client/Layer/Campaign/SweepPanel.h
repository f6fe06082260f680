#pragma once

#include <map>

#include "client/Com/Engine.h"
#include "common/Data/Campaign.h"
#include "common/Protocol/GuanKa.h"

namespace salient {

/// The half of the stage popup that wins a stage again without a fight: the tickets, the sweeps and their cool-down,
/// and the two bonuses with their countdowns. Its middle lies at its position.
class SweepPanel : public Node {
public:
    SweepPanel();

    /// Readies it for a stage.
    void show(int stageID) { stageID_ = stageID; }

private:
    void sweep(int times);
    void showSwept(const std::vector<GuanKaAwardSnap>& reports);
    /// Its price falls with every minute, so it is asked for when it is wanted.
    void askForCoolDown();
    void offerToClearCoolDown(std::int64_t leftMs);
    void watchBuffs();
    void countDown(StageBuff buff, Node& row);

    Node* bg_;
    int stageID_ = 0;
    std::map<StageBuff, std::int64_t> buffSeconds_;
};

}  // namespace salient
