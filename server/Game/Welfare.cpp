#include "server/Game/Welfare.h"

#include <algorithm>

#include "common/Protocol/Player.h"
#include "server/Game/Events.h"

namespace salient::server {
namespace {

/// The marks that the client has been sent for rewards which still wait.
struct RaisedMarks {
    static constexpr std::string_view kKey = "raisedMarks";
    std::vector<CommonRedPoint::Type> marks;
    FIELDS(marks)
};

void raiseNewMarks(Player& player, const Committing&) {
    std::vector<CommonRedPoint::Type> due;
    player.announce(RewardsCounted{due});
    std::vector<CommonRedPoint::Type>& raised = player.state<RaisedMarks>().marks;
    for (const CommonRedPoint::Type mark : due) {
        if (std::ranges::count(raised, mark) == 0) player.pushAfterReply(RedPointNotify{.key = mark});
    }
    raised = std::move(due);
}

/// The client has forgotten its marks, or may have missed some.
template <class Event>
void raiseAllMarks(Player& player, const Event&) {
    player.state<RaisedMarks>().marks.clear();
}

const Registration welfareMarks{raiseNewMarks, raiseAllMarks<Entering>, raiseAllMarks<RedPointsWanted>};

}  // namespace

void markAgain(Player& player, CommonRedPoint::Type mark) {
    std::erase(player.state<RaisedMarks>().marks, mark);
}

}  // namespace salient::server
