#pragma once

#include <functional>
#include <string>
#include <vector>

#include "client/Com/Engine.h"
#include "common/Data/Award.h"
#include "common/Protocol/Sign.h"

namespace salient {

/// A day of a month's sign-in table, which counts the days signed and not those of the calendar.
struct SignDay {
    int tempID = 0;
    Award reward;
    int vipLevel = 0;  ///< From this level on the reward comes twice; 0 on an ordinary day.
    bool isShow = false;
    std::string img;  ///< The badge, if any, and how it looks once the day is over.
    std::string grayImg;
};

/// What the tab and the window of the monthly sign-in share.
namespace SignDays {

inline constexpr int kPerRow = 5;

/// The days of a month in rows of five, the last of which may be shorter.
std::vector<std::vector<SignDay>> ofMonth(int month);

/// A tap on the day that the player may sign, or whose VIP extra he may take. For an extra beyond his level it offers a
/// recharge. Otherwise it signs, shows the reward, and calls back with the new state.
void tapped(Node& screen, const SignReply& state, const SignDay& day, std::function<void(const SignReply&)> onSigned);

}  // namespace SignDays
}  // namespace salient
