#pragma once

#include <vector>

#include "client/Com/Routes/TacticalMap.h"
#include "common/Protocol/Bg.h"
#include "engine/Text/Label.h"

namespace salient {

class ProgressBarNew;
class SkeletonPlayer;

/// The bar across the top of a battlefield race: who races, how far both have come, and the towers on their way. Each
/// boss has one from either end, and the last boss's is shared.
class ZhanChangUI : public RaceBar {
public:
    enum class TowerAction { Idle = 1, Hurt, Die };

    explicit ZhanChangUI(int bossCount);

    void showProgress(float ratio) override;
    void showBossBeaten(int bossIndex) override;

    /// Plays an action on a boss's tower and on its mirror.
    void setAction(int bossIndex, TowerAction action);
    /// Runs both bars by the sides' own times, in place of the map's progress.
    void updateProge();

protected:
    void onExit() override;

private:
    struct Lane {
        ProgressBarNew* bar = nullptr;
        engine::Label* percent = nullptr;
        Node* portrait = nullptr;
        float ratio = 0;
    };

    void addPlates();
    void addTowers();
    void addPortraits();
    void updateUI(int bossIndex);
    void showTime(std::size_t tower, const BgSnap& side, int bossIndex);
    static void show(Lane& lane, float ratio);

    std::size_t towerOf(int bossIndex) const { return static_cast<std::size_t>(bossIndex - 1); }
    std::size_t mirrorOf(int bossIndex) const { return towers_.size() - static_cast<std::size_t>(bossIndex); }

    const BgSnap own_;
    const BgSnap opponent_;
    const bool isWin_;
    int num_;
    Node* root_;
    Lane left_;
    Lane right_;
    std::vector<SkeletonPlayer*> towers_;
    std::vector<engine::Label*> times_;
};

}  // namespace salient
