/*
 * Prepares a piece's refined properties and star bonuses for display, joining the piece's own
 * numbers with the templates. Names and icons come from one table of attribute codes, which both
 * kinds of entry share. Codes that can't be shown are skipped, and no entry is made for them.
 */
#include "client/Layer/Legacy/Equipment/EquipProperties.h"

#include <array>

#include "common/Data/Codes.h"
#include "common/Data/DataManager.h"
#include "common/Data/Tool.h"

namespace salient {
namespace {

constexpr std::array<Color, 5> kGradeColors{
    {{255, 255, 255}, {0, 255, 0}, {92, 149, 242}, {179, 111, 196}, {255, 255, 0}}};

const Row* attributeRow(int code) {
    return DataManager::getDataItem("nameContrast", "typeID", code);
}

/// From the least of the first grade to the most of the last.
std::string rangeText(const Row& row) {
    // A cell may hold several ranges parted by commas, of which the first counts. With "1-3,2-4"
    // in valueBw1 and "9-12" in valueBw5 the text is "(1-12)". A range without a second end gives
    // an empty one.
    const auto endOf = [&row](const char* column, std::size_t end) {
        const auto ends = Tool::stringSplit(Tool::stringSplit(row.text(column), ',').front(), '-');
        return end < ends.size() ? ends[end] : "";
    };
    return fmt::format("({}-{})", endOf("valueBw1", 0), endOf("valueBw5", 1));
}

}  // namespace

std::vector<PropertyEntry> getDyPropertyPaser(const DyProperty& property) {
    std::vector<PropertyEntry> entries;
    for (const RefinedProperty& refined : property.refined) {
        const Row* range = DataManager::getDataItem("MagicPropertyTemp", "propertyType", refined.code);
        // Both rows are needed: one gives the range, the other the name and icon.
        if (!range || !attributeRow(refined.code)) continue;
        entries.push_back({refined, attributeIcon(refined.code), attributeName(refined.code), rangeText(*range)});
    }
    return entries;
}

std::optional<Color> gradeColor(int grade) {
    if (grade < 1 || grade > std::ssize(kGradeColors)) return std::nullopt;
    return kGradeColors[grade - 1];
}

// The piece's level row lists which attributes its stars raise, and the star's row says by how
// much. Without either row there are no bonuses.
std::vector<StarBonus> starBonusesOf(const GoodsSnap& piece, int star) {
    const Row* level = DataManager::getEquipLvData(piece.goodsTempID, piece.level);
    const Row* now = DataManager::getDataItem("StarUpgradeTemp", "star", star);
    const Row* next = DataManager::getDataItem("StarUpgradeTemp", "star", star + 1);
    if (!level || !now) return {};

    std::vector<StarBonus> bonuses;
    for (const int code : Tool::splitIntegers(level->text("upStarProperty"), ',')) {
        const bool ignoresDefense = Constant::CardProperty{code} == Constant::CardProperty::IGNORE_DEFENSE;
        // Only these two attributes have a column in the star table, so other codes in the list
        // are passed over.
        if (!ignoresDefense && Constant::CardProperty{code} != Constant::CardProperty::HARM_DEC) continue;
        const char* column = ignoresDefense ? "ignoringDefense" : "damageReduction";
        const int amount = now->integer(column);
        // With 20 at this star and 35 at the next, the amount is 20 and the gain 15. At the last
        // star there is no next row and the gain is 0.
        bonuses.push_back(
            {attributeIcon(code), attributeName(code), amount, next ? next->integer(column) - amount : 0});
    }
    return bonuses;
}

std::string tenthsText(int tenths) {
    // Dividing by 10.0 keeps the tenth: 37 gives 3.7, where whole numbers would give 3.
    return fmt::format("{}%", tenths / 10.0);
}

std::string attributeIcon(int code) {
    const Row* row = attributeRow(code);
    // An unknown code and a row without a picture both get the default icon.
    return "icon/" + (row && !row->text("img").empty() ? row->text("img") : "icon_gongji_blue.png");
}

std::string attributeName(int code) {
    const Row* row = attributeRow(code);
    return row ? row->text("typeName") : "";
}

}  // namespace salient
