/*
 * Checks template tables against a list of range codes, against each other and against the
 * installed pictures and skeletons. Each check announces its table, goes through the rows, logs
 * what it finds and returns the number of errors, with a total in the log only if there are some.
 * Not every finding counts as an error: some are only logged. Entering the layer loads the sheets
 * and then runs the troop and stage checks.
 */
#include "client/Test/Test_Data.h"

#include <algorithm>
#include <array>

#include "base/Log.h"
#include "client/Test/Sheets.h"
#include "common/Data/DataManager.h"
#include "engine/Files/Files.h"
#include "engine/Render/FrameCache.h"

namespace salient {
namespace {

// The codes are compared as whole text, so "305" passes while "306" and an empty text do not.
bool isAttackRange(std::string_view code) {
    constexpr std::array<std::string_view, 15> kCodes{"101", "102", "201", "202", "301", "302", "303", "304",
                                                      "305", "401", "402", "403", "404", "405", "406"};
    return std::ranges::find(kCodes, code) != kCodes.end();
}

const Rows& beginCheck(std::string_view table) {
    base::log("正在检查{}", table);
    return DataManager::getTempData(table);
}

int endCheck(std::string_view table, int errors) {
    if (errors > 0) base::log("{}中发现{}个错误", table, errors);
    return errors;
}

}  // namespace

void Test_Data::onEnter() {
    // Has to come before the stage check, which asks the frame cache for the head icons.
    loadInstalledSheets({"res/ui_img/ui_b_01.plist", "res/ui_img/ui_b2_01.plist", "res/ui_img/ui_b2_02.plist",
                         "res/ui_img/army_avatar.plist", "res/ui_img/item_icon.plist"});
    TestSoldierTemp();
    TestSoldierJieDuanFusion();
}

int Test_Data::TestSoldierTemp() {
    constexpr std::string_view kTable = "SoldierTemp";
    int errors = 0;
    // Gathered here and listed after the loop. Two troops that share such a skill add it twice,
    // and it counts as two errors.
    Rows skillsWithoutRange;
    for (const Row* troop : beginCheck(kTable)) {
        const std::string name = fmt::format("角色[{}]({})", troop->text("tempID"), troop->text("title"));
        const std::string& actionWay = troop->text("actionWay");
        // An empty actionWay is accepted. A wrong one is logged but leaves the error count as it
        // is.
        if (!actionWay.empty() && !isAttackRange(actionWay)) base::log("{}的战斗范围不正确", name);

        // Troop and skill are joined as text: the troop's skillIDs must equal a tempID in
        // SkillTemp.
        const Row* skill = DataManager::getDataItem("SkillTemp", "tempID", troop->text("skillIDs"));
        if (!skill) {
            base::log("没有找到{}的技能", name);
            ++errors;
        } else if (skill->text("battleEffectRange").empty()) {
            skillsWithoutRange.push_back(skill);
            ++errors;
        } else if (!isAttackRange(skill->text("battleEffectRange"))) {
            base::log("技能[{}]的战斗范围不正确", skill->text("tempID"));
        }
    }
    for (const Row* skill : skillsWithoutRange) base::log("{} {}", skill->text("tempID"), skill->text("name"));
    return endCheck(kTable, errors);
}

int Test_Data::TestSkillTemp() {
    constexpr std::string_view kTable = "SkillTemp";
    int errors = 0;
    for (const Row* skill : beginCheck(kTable)) {
        const std::string name = fmt::format("技能[{}]({})", skill->text("tempID"), skill->text("name"));
        const std::string& coolDown = skill->text("coolDownRoundTotal");
        // An empty cooldown is accepted. Where one is given, 1 is an error and 2 passes.
        if (!coolDown.empty() && skill->number("coolDownRoundTotal") <= 1) {
            base::log("{}的cd值不能小于或等于1，现在是{}", name, coolDown);
            ++errors;
        }
        // Only logged here, whereas the troop check counts an empty range as an error.
        if (skill->text("battleEffectRange").empty()) base::log("{}的战斗范围为空", name);
    }
    return endCheck(kTable, errors);
}

int Test_Data::TestSoldierJieDuanFusion() {
    constexpr std::string_view kTable = "SoldierJieDuanFusion";
    int errors = 0;
    for (const Row* stage : beginCheck(kTable)) {
        // Works on the current row, so both checks below report and count in the same way. The
        // column is named so that the message can show the value that led nowhere.
        const auto expect = [&](bool isThere, std::string_view what, std::string_view column) {
            if (isThere) return;
            base::log("没有找到[{}]的{}[{}] tempID:{}", stage->text("jieDuanName"), what, stage->text(column),
                      stage->text("tempID"));
            ++errors;
        };
        // The table holds the icon without its extension: "a" is looked up as "a.png".
        expect(engine::FrameCache::find(stage->text("headIcon") + ".png").has_value(), "头像", "headIcon");
        expect(engine::files::exists(fmt::format("res/roles/{}.json", stage->text("cid"))), "avatar", "cid");
    }
    return endCheck(kTable, errors);
}

int Test_Data::Check() {
    beginCheck("SkillTemp");
    return 0;
}

}  // namespace salient
