#pragma once

#include <string>
#include <string_view>

#include "common/Data/Occupation.h"

/// The names of the pictures that cards are made of.
namespace salient::CardPictures {

inline constexpr std::string_view kItemFolder = "itemico_s/";
inline constexpr std::string_view kSkillFolder = "skillico_s/";
inline constexpr std::string_view kCommanderFolder = "generalico_s/";

inline constexpr std::string_view kEmptySlot = "budui/btn_add.png";
inline constexpr std::string_view kFragmentMark = "icon/pingtu.png";

/// The icon that goes by a template id, in one of the folders above.
std::string icon(std::string_view folder, int id);
/// A troop's portrait, by its `cid` or `headIcon`.
std::string portrait(std::string_view cid);

/// The coloured ground of a quality or advance stage from 1 to 7; grey for any other.
std::string qualityGround(int quality);
/// The large frame round a troop's figure, in the same colours.
std::string figureFrame(int jieDuan);
/// The older cards' hollow frame. It has five colours, of which the last serves for all above.
std::string qualityFrame(int quality);
/// The bar behind a troop's name on the older screens, in the same five colours.
std::string nameBar(int jieDuan);

/// The grades 1 to 5 are D, C, B, A and S.
bool isGrade(int grade);
/// A grade as a bare letter, and on a shield; S for what is no grade.
std::string gradeLetter(int grade);
std::string gradeIcon(int grade);

/// The sign of an arm on the current cards, and on older cards of equipment. Empty for what is no arm.
std::string_view occupationMark(Occupation occupation);
std::string_view wearerMark(Occupation occupation);
/// The same on older cards of troops; artillery for what is no other arm.
std::string_view occupationIcon(Occupation occupation);
std::string_view largeOccupationIcon(Occupation occupation);

}  // namespace salient::CardPictures
