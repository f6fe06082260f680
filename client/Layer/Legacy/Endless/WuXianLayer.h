#pragma once

#include <vector>

#include "client/Layer/Daily/WuXianLogic.h"
#include "client/Widget/List/ListView1.h"

namespace salient {

/// The older screen of the endless challenge, which holds all of it: the run and its bonuses, the three difficulties,
/// the ranking, and what a floor offers or has brought.
class WuXianLayer : public Layer {
public:
    WuXianLayer();

private:
    void getOpen();
    void updateLeftPanel();
    void showBonuses();

    void toFightScene(int difficulty);
    void exitFight();

    void getHerolist();
    void createHeroList(std::vector<UnlimitedRankSnap> rows);
    void showRanking(bool shown);

    void plusPot();
    void sendPoroUp(std::size_t index);
    void JiangLi();

    WuXianLogic::PassState pass_;
    std::vector<int> tempIds_;  ///< The bonuses on offer, in `Jiacheng`.
    bool isOpen_ = false;       ///< The run's state is known.
    bool isAsking_ = false;     ///< Leave to fight, or a bonus, has been asked for.
    bool showsRanking_ = false;

    Ref<Node> root_;
    Ref<Node> info_;
    Ref<ListView1<UnlimitedRankSnap>> ranking_;
    Ref<Node> offer_;
    Ref<Node> reward_;
};

}  // namespace salient
