#include "client/Com/Routes/LineUpViewer.h"
#include "tools/drive/Driver.h"
#include "tools/drive/Gallery.h"

namespace drive {
namespace {

using namespace salient;

const Exhibit lineUp{
    "QualifyingLayer", "veteran", [](Driver& driver) {
        Routes::lookUpLineUp(
            {.roleID = Id{9003}, .fucID = LookFormationRequest::kByPlayerId, .ext = ""},
            {.name = "孤胆守望者", .level = 71, .headIcon = "5", .rank = 3, .winNumber = 86, .fight = 96120});
        driver.expect("QualifyingLayer");
    }};
const Exhibit computer{"QualifyingLayer-computer", "veteran", [](Driver&) {
                           Routes::openLineUpViewer({.name = "黑鸦巡逻队", .level = 40, .fight = 23800},
                                                    {501400, 502400, 511400, 512400, 521400},
                                                    {.leaderName = "黑鸦元帅", .leaderID = 90, .camp = 1});
                       }};

}  // namespace
}  // namespace drive
