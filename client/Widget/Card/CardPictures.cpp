/*
 * Maps qualities, stages, grades and occupations to picture file names. The public functions
 * format a path round a word or letter that the private helpers pick from constant tables, and
 * each helper has its own answer for values out of range. Nothing here checks that a picture
 * exists.
 */
#include "client/Widget/Card/CardPictures.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>

namespace salient::CardPictures {
namespace {

// The spellings are parts of file names and have to match the pictures.
constexpr std::array kGroundColors{"grey", "green", "blue", "purper", "yellow", "orgnge", "red"};
constexpr std::array kFrameColors{"grey", "green", "blue", "purper", "orange"};
constexpr std::string_view kGradeLetters = "dcbas";

struct ArmSigns {
    Occupation occupation;
    std::string_view mark;
    std::string_view wearerMark;
    std::string_view icon;
    std::string_view largeIcon;
};

// Artillery must stay last, since signsOf takes the last row for its fallback.
constexpr ArmSigns kArms[] = {
    {Occupation::Infantry, "frame/shibing.png", "icon/bubing.png", "icon_bingzhong_soldier.png",
     "icon_bingzhong_soldier_02.png"},
    {Occupation::Tank, "frame/tank.png", "icon/tanke.png", "icon_bingzhong_tank.png", "icon_bingzhong_tank_02.png"},
    {Occupation::Artillery, "frame/pao.png", "icon/pao.png", "icon_bingzhong_pao.png", "icon_bingzhong_pao_02.png"},
};

ArmSigns signsOf(Occupation occupation) {
    const auto* found = std::ranges::find(kArms, occupation, &ArmSigns::occupation);
    if (found != std::end(kArms)) return *found;
    const ArmSigns& artillery = *std::rbegin(kArms);
    // The two marks stay empty here, so the fallback affects only the icons.
    return {.icon = artillery.icon, .largeIcon = artillery.largeIcon};
}

std::string_view groundColor(int quality) {
    // Values count from 1: quality 3 reads index 2, blue, while 0 and 8 both give grey.
    const bool isKnown = quality >= 1 && quality <= std::ssize(kGroundColors);
    return kGroundColors[isKnown ? quality - 1 : 0];
}

std::string_view frameColor(int quality) {
    // Clamps at both ends, unlike groundColor: 7 becomes 5 and gives orange, 0 becomes 1 and gives
    // grey.
    return kFrameColors[std::clamp<int>(quality, 1, kFrameColors.size()) - 1];
}

char letterOf(int grade) {
    // Grade 1 reads index 0, d, and grade 5 reads index 4, s.
    return isGrade(grade) ? kGradeLetters[grade - 1] : kGradeLetters.back();
}

}  // namespace

std::string icon(std::string_view folder, int id) {
    return fmt::format("{}{}.png", folder, id);
}

std::string portrait(std::string_view cid) {
    return fmt::format("{}.png", cid);
}

std::string qualityGround(int quality) {
    return fmt::format("tongyong/dikuang_{}.png", groundColor(quality));
}

std::string figureFrame(int jieDuan) {
    return fmt::format("tongyong/hole_{}.png", groundColor(jieDuan));
}

std::string qualityFrame(int quality) {
    return fmt::format("huodebudui/bar_{}_02.png", frameColor(quality));
}

std::string nameBar(int jieDuan) {
    return fmt::format("huodebudui/bar_{}.png", frameColor(jieDuan));
}

bool isGrade(int grade) {
    return grade >= 1 && grade <= std::ssize(kGradeLetters);
}

std::string gradeLetter(int grade) {
    return fmt::format("huodebudui/{}.png", letterOf(grade));
}

std::string gradeIcon(int grade) {
    return fmt::format("icon_pinzhi_{}.png", letterOf(grade));
}

std::string_view occupationMark(Occupation occupation) {
    return signsOf(occupation).mark;
}

std::string_view wearerMark(Occupation occupation) {
    return signsOf(occupation).wearerMark;
}

std::string_view occupationIcon(Occupation occupation) {
    return signsOf(occupation).icon;
}

std::string_view largeOccupationIcon(Occupation occupation) {
    return signsOf(occupation).largeIcon;
}

}  // namespace salient::CardPictures
