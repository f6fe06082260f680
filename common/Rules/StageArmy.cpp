/*
 * Draws a stage's army from one row: each filled position is rolled on its own by `rollPosition`,
 * then `rollStageArmy` adds the boss mark, scale and colour.
 */
#include "common/Rules/StageArmy.h"

#include <fmt/format.h>

#include "common/Data/Row.h"
#include "common/Data/Tool.h"

namespace salient {
namespace {

constexpr int kRollRange = 100;
constexpr int kEvenChance = 50;

StageEnemy rollPosition(const std::string& position, const Dice& dice) {
    const auto parts = Tool::stringSplit(position, '|');
    StageEnemy enemy;
    enemy.id = Tool::toInt(parts[0]);
    if (parts.size() == 1) return enemy;

    const auto other = Tool::splitIntegers(parts[1], ',');
    const int roll = dice(0, kRollRange);
    // Rolls run from 0 to 100, so 50 to 100 pick the second monster: 51 of 101.
    if (other.size() == 1 && roll >= kEvenChance) enemy.id = other[0];
    // With "7|9,2,30" the rolls 0 to 29 bring the runaway 9, and 30 to 100 leave monster 7.
    if (other.size() >= 3 && roll < other[2]) {
        enemy.id = other[0];
        enemy.isTaopao = true;
        enemy.taopaoRound = other[1];
    }
    return enemy;
}

}  // namespace

SlotMap<std::optional<StageEnemy>> rollStageArmy(const Row& bossRow, const Dice& dice) {
    SlotMap<std::optional<StageEnemy>> army;
    for (Slot slot : kSlots) {
        const std::string column = fmt::format("position{}", serialOf(slot));
        // An empty position costs no roll and leaves its slot without a value.
        if (bossRow.text(column).empty()) continue;

        StageEnemy& enemy = army[slot].emplace(rollPosition(bossRow.text(column), dice));
        enemy.isBoss = bossRow.integer("bossPosition") == serialOf(slot);
        // An empty scale keeps the default of 100.
        if (const std::string& scale = bossRow.text(column + "_scale"); !scale.empty()) {
            enemy.configScale = Tool::ston(scale);
        }
        const std::string& color = bossRow.text(column + "_color");
        enemy.configColor = color.empty() ? "255,255,255" : color;
    }
    return army;
}

bool hasOnlySureHits(const Row& bossRow) {
    return !bossRow.text("whetherMissCrit").empty() && bossRow.number("whetherMissCrit") == 0;
}

}  // namespace salient
