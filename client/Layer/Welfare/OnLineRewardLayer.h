#pragma once

#include <optional>
#include <string>
#include <vector>

#include "client/Com/Routes/Welfare.h"
#include "client/Widget/List/ListView1.h"
#include "client/Widget/Popup/Window.h"
#include "common/Data/Award.h"

namespace salient {

struct KeepLoginReply;
struct OnlineReply;

/// The list of the rewards for the time spent online today, or for the first eight days.
class OnLineRewardLayer : public Window {
public:
    explicit OnLineRewardLayer(Routes::TimedReward rewardType);

protected:
    void onExit() override;

private:
    struct Reward {
        int tempID = 0;
        std::string caption;
        std::vector<Award> rewardArray;
        int leftTime = 0;  ///< Seconds of online time that it still takes.
        bool isClaimed = false;
        bool isOpen = false;  ///< Can be claimed once `leftTime` has run out.
    };

    void showOnline(const OnlineReply& reply);
    void showDays(const KeepLoginReply& reply);
    void showRewards(std::vector<Reward> rewards);
    void tick();
    void fillRow(Cell& row, const Reward& reward);
    /// The countdown or the button, whichever it is time for.
    void showState(Cell& row, const Reward& reward);
    void fillCards(Node& row, const std::vector<Award>& rewards);
    void claim(const Reward& reward);
    bool isOnline() const { return rewardType_ == Routes::TimedReward::Online; }

    Routes::TimedReward rewardType_;
    Ref<ListView1<Reward>> list_;
};

}  // namespace salient
