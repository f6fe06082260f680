/*
 * Runs the two sides' lists of combinations side by side. At normal pace each side is a chain of
 * animation events: a glow's "show" hangs the banner, the banner's "next" advances to the
 * following row, and a row with nothing to announce is passed at once. The first tap sets
 * `isQuick_`, which cuts these chains and lets `quickShowGroupSkill` work through the remaining
 * rows in batches of banners. Both ways move the same `current`, so a row's bonus is not given
 * twice. The deciding side's end calls `GroupSkillEnd`, which lets touches through again and runs
 * the callback.
 */
#include "client/Layer/Battle/GroupSkillShow.h"

#include <algorithm>
#include <utility>

#include "client/Effect/EffectManager.h"
#include "client/Widget/Factories.h"
#include "client/Widget/SkeletonPlayer.h"

namespace salient {
namespace {

// In fractions of a half.
constexpr Vec2 kTopBanner{0.55, 0.8};
// Rungs 0 to 3 hang at heights 0.8, 0.6, 0.4 and 0.2 of the half.
constexpr Vec2 kBannerStep{0, -0.2};
constexpr int kLowestRung = 3;
constexpr int kBannerZ = 10000;
constexpr float kBatchPause = 1;
constexpr float kEndPause = 0.8f;

constexpr float kTextStagger = 0.15f;
constexpr float kTextSize = 30;
constexpr Color kTextColor{255, 0, 0};
constexpr float kTextOutline = 1.5f;
constexpr Vec2 kTextOffset{0, 25};
/// Each further text starts lower, or it would run into the one before it.
constexpr Vec2 kTextStep{0, -16};
constexpr int kTextZ = 4000;

void floatText(BattleUnit& unit, const std::string& text, float line) {
    const Vec2 start = unit.position() + kTextOffset + kTextStep * line;
    auto* label = unit.parent()->add(
        Label::create({.text = text, .fontSize = kTextSize, .color = kTextColor, .pos = start}), kTextZ);
    label->setOutline(COLOR_WHITE, kTextOutline);
    label->setShadow(COLOR_BLACK, {2, -2});
    label->run(EffectManager::getFlutterAction1([label] { label->removeFromParent(); }));
}

}  // namespace

// `decidingSide_` reads `programmes_`, so it must stay declared after it. A tie, two empty lists
// included, goes to the left.
GroupSkillShow::GroupSkillShow(Battlefield& field)
    : field_(field),
      programmes_{Programme{Side::Left, collectGroupSkills(Side::Left, field.armies())},
                  Programme{Side::Right, collectGroupSkills(Side::Right, field.armies())}},
      decidingSide_(programmes_[0].rows.size() >= programmes_[1].rows.size() ? Side::Left : Side::Right) {}

void GroupSkillShow::FightGroupSkillBegin(std::function<void()> done) {
    // The callback and the touch layer must be in place before the loop below: if the deciding
    // side has no rows, `GroupSkillEnd` runs inside this very call and uses both.
    done_ = std::move(done);
    touchLayer_ = emplace<Node>();
    touchLayer_->listenToTouches({.swallow = true, .ended = [this](const Touch&) {
                                      // The exchange lets just the first tap through; later ones
                                      // find the flag set.
                                      if (!std::exchange(isQuick_, true)) quickShowGroupSkill(true);
                                  }});
    for (Programme& programme : programmes_) showSkillAnimation(programme);
}

void GroupSkillShow::showSkillAnimation(Programme& programme) {
    const Side side = programme.side;
    if (programme.current >= programme.rows.size()) {
        if (side == decidingSide_) GroupSkillEnd();
        return;
    }
    const GroupSkill& row = programme.rows[programme.current];
    bool isAnnounced = false;
    for (const int id : row.benefitSoldier) {
        BattleUnit* gainer = beneficiary(row, id, side);
        if (!gainer) continue;
        benefit(row, *gainer);
        for (const int member : row.needSoldier) {
            const auto slot = findGroupMember(member, side, field_.armies());
            if (!slot) continue;
            auto* glow = field_.at({side, *slot})->emplace<SkeletonPlayer>("res/ui_animation/zuheji01.json");
            glow->playAndRemove("zuheji01");
            // The banner hangs on a single glow, that of the first beneficiary when he is also a
            // needed member. The exchange is reached only for him, so `isAnnounced` stays false if
            // he is missing, even when others gained.
            if (member != id || id != row.benefitSoldier.front() || std::exchange(isAnnounced, true)) continue;
            // The handler keeps a reference to the row, which holds because the lists do not
            // change after construction.
            glow->addEventHandler("show", [this, &programme, &row] {
                hangBanner(programme.side, 0, row.skillName).addEventHandler("next", [this, &programme] {
                    advance(programme);
                });
            });
        }
    }
    // With no banner there is no "next" event to wait for, and the side would stop here.
    if (!isAnnounced) advance(programme);
}

void GroupSkillShow::advance(Programme& programme) {
    // A banner still showing at the tap sends its "next" later. By then the quick batches own
    // `current`, and another step would skip a row.
    if (isQuick_) return;
    ++programme.current;
    showSkillAnimation(programme);
}

void GroupSkillShow::quickShowGroupSkill(bool isTap) {
    for (Programme& programme : programmes_) {
        // After a tap the top place is still taken by the banner that was showing.
        programme.banners = isTap ? 0 : -1;
        // Starts after the current row, whose bonus was given when it came up. Six rows tapped at
        // the first: rows 1 to 3 take rungs 1 to 3, and after the pause rows 4 and 5 take rungs 0
        // and 1. Adding to `current` rather than subtracting from the size keeps an empty list
        // from wrapping around.
        while (programme.current + 1 < programme.rows.size() && !programme.isFull) {
            showQuickly(programme, programme.rows[++programme.current]);
        }
        if (programme.current + 1 >= programme.rows.size() && programme.side == decidingSide_) {
            delay(kEndPause, [this] { GroupSkillEnd(); });
        }
    }
}

void GroupSkillShow::showQuickly(Programme& programme, const GroupSkill& row) {
    for (const int id : row.benefitSoldier) {
        BattleUnit* gainer = beneficiary(row, id, programme.side);
        if (!gainer) continue;
        benefit(row, *gainer);
        // A banner for a further beneficiary would carry no name.
        if (id != row.benefitSoldier.front()) continue;
        hangBanner(programme.side, ++programme.banners, row.skillName);
        // The lowest rung ends the batch, but the loop goes on so that the row's other
        // beneficiaries still get their bonus.
        if (programme.banners < kLowestRung) continue;
        programme.isFull = true;
        delay(kBatchPause, [this, &programme] {
            programme.isFull = false;
            quickShowGroupSkill(false);
        });
    }
}

void GroupSkillShow::GroupSkillEnd() {
    // The end can be scheduled more than once, as a batch of the other side calls
    // `quickShowGroupSkill` again after the deciding side is through. The later calls stop here.
    if (!done_) return;
    touchLayer_->removeFromParent();
    // `done_` is emptied before the call, so the callback runs once even if it leads back here.
    std::exchange(done_, nullptr)();
}

BattleUnit* GroupSkillShow::beneficiary(const GroupSkill& row, int templateId, Side side) const {
    const auto slot = findBeneficiary(row, templateId, side, field_.armies());
    return slot ? field_.at({side, *slot}) : nullptr;
}

void GroupSkillShow::benefit(const GroupSkill& row, BattleUnit& unit) {
    // The bonus counts at once; the texts follow at 0.15 s, 0.3 s and so on.
    setBenefit(row, unit.combat());
    float line = 0;
    for (const std::string& text : benefitTexts(row)) {
        delay((line + 1) * kTextStagger, [unit = Ref<BattleUnit>(&unit), text, line] {
            // The unit may be gone by the time its text is due.
            if (unit) floatText(*unit, text, line);
        });
        ++line;
    }
}

SkeletonPlayer& GroupSkillShow::hangBanner(Side side, int rung, const std::string& title) {
    BattleHalf& half = field_.half(side);
    auto* banner = half.add(std::make_unique<SkeletonPlayer>("res/ui_animation/zuheji02.json"), kBannerZ + rung);
    banner->setPosition(half.area().at(kTopBanner + kBannerStep * static_cast<float>(rung)));
    auto* label = banner->emplace<engine::BitmapLabel>(title, "res/fnt/fnt_style6.fnt");
    label->setVisible(false);
    banner->addEventHandler("show", [label] { label->setVisible(true); });
    banner->addEventHandler("hide", [label] { label->setVisible(false); });
    banner->playAndRemove("zuheji02");
    // The banner removes itself after playing, so callers should add their handlers right away and
    // not keep the reference.
    return *banner;
}

}  // namespace salient
