#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "base/Clock.h"

/// Helpers for texts, numbers and times. None keeps state and none fails.
namespace salient::Tool {

/// The pieces between the separators, empty ones included: always one more than there are separators.
std::vector<std::string> stringSplit(std::string_view text, char separator);
/// The same with a separator of any length, but without empty pieces other than the last.
std::vector<std::string> stringSplitNew(std::string_view text, std::string_view separator);
/// The whole numbers of a list; empty entries are left out.
std::vector<int> splitIntegers(std::string_view text, char separator);
/// The text without any occurrence of the character.
std::string StringReomve(std::string_view text, char character);

/// The number that a text holds, blanks around it allowed; 0 when it holds anything else.
double ston(std::string_view text);
/// `ston` without the fraction, cut to the range of an int.
int toInt(std::string_view text);
/// Rounds half up. A negative number only loses its fraction.
int mathFTFH(double number);
/// Above 9999 in tens of thousands with one decimal, cut and not rounded: 123456 is "12.3w".
std::string numberFormat(std::int64_t number);
/// A troop's attribute as its pages show it: rounded to six digits, or to a whole number if that has more.
std::string attributeText(double value);

struct Duration {
    int day = 0;
    int h = 0;
    int m = 0;
    int s = 0;
};
Duration timeToDataT(std::int64_t seconds);
/// "d:h:m:s", without leading zeros.
std::string timeToData(std::int64_t seconds);
/// The shortest of "m:s", "h:m:s" and "d:h:m:s" that leaves out only zeros.
std::string timeToData1(std::int64_t seconds);
/// The local calendar time of a moment, given in seconds since the epoch.
base::Clock::LocalTime getCurrentDate(std::int64_t seconds);

/// One of the 101 numbers from 0 to 100, from the game thread's rules generator.
int getRnd100();

}  // namespace salient::Tool
