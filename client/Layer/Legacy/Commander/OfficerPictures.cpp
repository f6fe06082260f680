/*
 * Turns the numbers that commander data carries into picture paths and rank looks for the older
 * commander screens. Ranks and camps count from 1, so one shared range check guards both tables
 * before a number becomes an index. An unknown rank falls back to the first look, while an unknown
 * camp gives an empty path.
 */
#include "client/Layer/Legacy/Commander/OfficerPictures.h"

#include <fmt/format.h>

#include <iterator>

namespace salient {
namespace {

constexpr OfficerLook kOfficerLooks[] = {
    {"huodebudui/bar_grey_02.png", "dikuang_d.png", "huodebudui/bar_grey.png"},
    {"huodebudui/bar_green_02.png", "dikuang_c.png", "huodebudui/bar_green.png"},
    {"huodebudui/bar_blue_02.png", "dikuang_b.png", "huodebudui/bar_blue.png"},
    {"huodebudui/bar_purper_02.png", "dikuang_a.png", "huodebudui/bar_purper.png"},
    {"huodebudui/bar_orange_02.png", "dikuang_s.png", "huodebudui/bar_orange.png"}};

constexpr const char* kFlagNames[] = {"deguo", "eguo", "meiguo", "zhongguo"};

// Numbers count from 1 while the tables count from 0: in the four flags, 1 to 4 pass and 0 or 5
// fail. Callers must subtract 1 after this check.
template <class List>
bool has(const List& list, int number) {
    return number >= 1 && number <= std::ssize(list);
}

}  // namespace

const OfficerLook& OfficerLook::of(int jieDuan) {
    return kOfficerLooks[has(kOfficerLooks, jieDuan) ? jieDuan - 1 : 0];
}

std::string OfficerPictures::flag(int camp) {
    return has(kFlagNames, camp) ? fmt::format("zhihuiguan/icon_{}_small.png", kFlagNames[camp - 1]) : "";
}

std::string OfficerPictures::portrait(int leaderTempID) {
    return fmt::format("generalico_b/{}.png", leaderTempID);
}

std::string OfficerPictures::badge(int jieDuan) {
    return fmt::format("budui/icon_junxian_lv{}.png", jieDuan);
}

}  // namespace salient
