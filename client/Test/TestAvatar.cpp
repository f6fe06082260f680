/*
 * Plays the rows of a template table one at a time and compares the "damage" events of each
 * animation with the number in the data. A pass brings the rows and a function that turns a row
 * into a task. Beginning a pass resets the shared index and the set of tested skins, then walks
 * the rows until one starts to play. From there the skeleton's end signal drives the walk: it
 * leads to the comparison, which logs a mismatch and moves on to the next row.
 */
#include "client/Test/TestAvatar.h"

#include <algorithm>
#include <array>

#include "base/Log.h"
#include "client/Effect/EffectSkeleton.h"
#include "client/Roles/UnitFigure.h"
#include "client/Widget/Geometry.h"
#include "common/Data/DataManager.h"
#include "common/Rules/Skill.h"
#include "engine/Files/Files.h"
#include "engine/Skeleton/SkeletonData.h"

namespace salient {
namespace {

constexpr float kAvatarScale = 0.5f;
constexpr float kAvatarSpeed = 20;

/// Skins whose animations are known to differ from the templates.
const std::set<std::string> kIgnoredMonsters;
const std::set<std::string> kIgnoredTroops;

/// Troops that no player fields.
bool isSpecialTroop(int tempID) {
    // The ranges include both ends: 4003 is special, 4004 is not.
    constexpr std::array kSingle{123, 6101};
    return std::ranges::count(kSingle, tempID) > 0 || (tempID >= 4001 && tempID <= 4003) ||
           (tempID >= 4101 && tempID <= 4120) || tempID >= 50000;
}

std::string nameOf(const Row& row) {
    return row.text("tempID") + '|' + row.text("cid");
}

std::string skinFile(const Row& row) {
    return fmt::format("res/roles/{}.json", row.text("cid"));
}

/// Asked beforehand, since a skeleton reports what it lacks as an error.
bool canPlay(const Row& row, const std::string& file, const std::string& animation) {
    if (!engine::files::exists(file)) {
        base::log("{}没有文件{}", nameOf(row), file);
        return false;
    }
    // An empty name asks for no animation, so then the file alone is enough.
    if (!animation.empty() && !engine::SkeletonData::load(file)->animations.contains(animation)) {
        base::log("{}没有动画{}", nameOf(row), animation);
        return false;
    }
    return true;
}

}  // namespace

void TestAvatar::StartTest() {
    begin({.rows = DataManager::getDataBySQLString("select tempID,cid,attackNumber from MonsterTemp"),
           .label = "动画次数",
           .taskOf = [](const Row& row) -> std::optional<Task> {
               if (kIgnoredMonsters.contains(row.text("cid"))) return std::nullopt;
               return Task{skinFile(row), std::string(UnitAnimation::kRunShoot), row.integer("attackNumber")};
           }});
}

void TestAvatar::Skill() {
    begin({.rows = DataManager::getDataBySQLString("select tempID,cid,skillIDs from SoldierTemp"),
           .label = "技能动画次数",
           .taskOf = [](const Row& row) -> std::optional<Task> {
               if (isSpecialTroop(row.integer("tempID")) || kIgnoredTroops.contains(row.text("cid"))) return {};
               // Qualified, because inside this class the plain name means the method.
               const auto skill = salient::Skill::find(row.integer("skillIDs"));
               if (!skill) {
                   base::log("没技能{}|{}", nameOf(row), row.text("skillIDs"));
                   return std::nullopt;
               }
               // A skill without fireTimes is expected to hit zero times, so a single damage event
               // would be reported.
               const int hits = skill->fireTimes.value_or(0);
               // Where there is a release effect, it deals the hits.
               if (const SkeletonCue& cue = skill->releaseEffect) return Task{skeletonFile(cue.name), cue.action, hits};
               const std::string file = skinFile(row);
               // Other skills play their name with a prefix: "x" becomes "run_x". The dash is
               // logged and gets an empty animation name instead.
               if (skill->animateFileName != UnitAnimation::kDash) {
                   return Task{file, "run_" + skill->animateFileName, hits};
               }
               base::log("有{}", skill->animateFileName);
               return Task{file, "", hits};
           }});
}

void TestAvatar::begin(Pass pass) {
    // The skeleton of an unfinished pass has to go, or its end would move the new pass forward.
    if (avatar_) avatar_->removeFromParent();
    pass_ = std::move(pass);
    cur_index_ = 0;
    testedTable_.clear();
    next();
}

// The loop steps only over rows that were not started. For a started row the index stays, since
// the comparison still reads that row for its message and then advances the index itself.
void TestAvatar::next() {
    for (; cur_index_ < pass_.rows.size(); ++cur_index_) {
        if (play(pass_.rows[cur_index_])) return;
    }
    base::log("测试完成");
    testedTable_.clear();
    cur_index_ = 0;
}

/// False if the row needs no comparison, or allows none.
bool TestAvatar::play(const Row& row) {
    const std::string& skin = row.text("cid");
    if (testedTable_.contains(skin)) return false;
    const std::optional<Task> task = pass_.taskOf(row);
    if (!task) return false;
    // Marked after the task is known, so a row that is passed over leaves its skin open for a
    // later one. It comes before the file check, so a skin with a missing file is logged once and
    // not for each row that shares it.
    testedTable_.insert(skin);
    if (!canPlay(row, task->file, task->animation)) return false;

    expected_ = task->hits;
    counted_ = 0;
    avatar_ = emplace<engine::Skeleton>(task->file, kAvatarScale);
    avatar_->setPosition(VisibleRect::center());
    avatar_->setTimeScale(kAvatarSpeed);
    // Set before the animation starts, so that no early event is missed.
    avatar_->listen(this, [this](const engine::SkeletonEvent& event) {
        if (event.signal == engine::SkeletonSignal::Event && event.name == "damage") ++counted_;
        // The delay lets the signal handler return first, because finishing removes the very
        // skeleton that sent the signal.
        if (event.signal == engine::SkeletonSignal::End) avatar_->delay(0, [this] { finish(); });
    });
    if (task->animation.empty()) {
        // With nothing playing there is no end signal to wait for, so the comparison is scheduled
        // directly.
        avatar_->delay(0, [this] { finish(); });
    } else {
        avatar_->setAnimation(task->animation);
    }
    return true;
}

void TestAvatar::finish() {
    avatar_->removeFromParent();
    if (counted_ != expected_) {
        base::log("{}{}{} 配置次数{}", nameOf(pass_.rows[cur_index_]), pass_.label, counted_, expected_);
    }
    ++cur_index_;
    next();
}

}  // namespace salient
