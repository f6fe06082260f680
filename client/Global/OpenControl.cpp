/*
 * Decides what is open by comparing the player's level with the `openlevel` of a feature's row.
 * `getData` answers for one feature and can tell the player why it is locked. The line-up has a
 * row for each number of slots, which the last two functions read.
 */
#include "client/Global/OpenControl.h"

#include "base/Log.h"
#include "client/Com/Routes/MessageBox.h"
#include "client/Global/PlayerInfo.h"
#include "common/Data/DataManager.h"

namespace salient::OpenControl {

const Row* getOpenData(func function) {
    return DataManager::getOpenDate(function);
}

Answer getData(func function, Tip tip) {
    const Row* row = getOpenData(function);
    // A default `Answer` has the code `isOpen` and no level.
    if (!row) return {};
    const int level = row->integer("openlevel");
    // Level 0 marks a feature closed for everyone. It has to be ruled out first, since any
    // player's level would pass a comparison with 0.
    if (level != 0 && PlayerInfo::state.player.level >= level) return {type::isOpen, level};

    const std::string reason = level == 0 ? "功能暂未开放" : fmt::format("功能{}级开放", level);
    base::log("{}{}", static_cast<int>(function), reason);
    if (tip == Tip::Show) Routes::showNotice(fmt::format("此{}!", reason));
    return {level == 0 ? type::isClose : type::isLessLv, level};
}

FormationCount getFormationCount() {
    int count = 0;
    for (const Row* row : DataManager::getDataInsertTable("FunctionOpen", "functionID", func::formation)) {
        const int level = row->integer("openlevel");
        // Stops at the first row above the player's level, so the rows must come in rising
        // `openlevel`. With rows of 3 slots at level 1, 4 at 10 and 5 at 20, a player of level 12
        // gets a count of 4 and a next level of 20.
        if (level > PlayerInfo::state.player.level) return {count, level};
        count = std::max(count, row->integer("formationNumber"));
    }
    return {count, 0};
}

std::optional<int> getOpenLevel(int slots) {
    const Row* row =
        DataManager::getDataItemByTwoKey("FunctionOpen", "functionID", func::formation, "formationNumber", slots);
    if (!row) return std::nullopt;
    return row->integer("openlevel");
}

}  // namespace salient::OpenControl
