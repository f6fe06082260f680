#pragma once

#include "client/Com/Routes/Endless.h"
#include "client/Layer/Daily/WuXianLogic.h"
#include "client/Widget/Overlay.h"

namespace salient {

/// The result of a battle of the endless challenge. A victory leads on to the next floor. A defeat and the last floor
/// end the run, and lead back to the hub.
class WuXianEndLayer : public Veil {
public:
    explicit WuXianEndLayer(const WuxianInfo& info);

    /// How many floors lie between the next one and a special one: 0 when the next is special itself, nothing past the
    /// last.
    struct Distances {
        std::optional<int> bonus;
        std::optional<int> reward;
    };
    static Distances getCountData(int floorWon);

private:
    void update(const WuxianInfo& info);
    void updateLose(const WuxianInfo& info);
    void showStars(const WuxianInfo& info);
    /// After the reward has been shown, `skipReward` leads past it.
    void onNextButtonClicked(bool skipReward);
    void createJiangLiLayer(int floor);
    void showReward(int floor, const GetUnlimitedRewardRequest::Reply& reward);

    Ref<Node> panel_;
};

}  // namespace salient
