/*
 * Answers which activity tabs carry a red or yellow mark by mapping each tab to a red point and
 * asking CommonRedPoint about it. Nothing is stored here: the table is constant, and raising or
 * clearing a mark changes CommonRedPoint alone. The button's two marks are derived from those of
 * the tabs.
 */
#include "client/Global/RedPointSystem/ActivityRed.h"

#include <algorithm>

#include "client/Global/Records.h"

namespace salient::ActivityRed {
namespace {

using CommonRedPoint::Type;

struct TabMark {
    ActivityTab tab;
    Type id;
    bool isYellow = false;
};

/// The notice and the invitations have no mark.
constexpr std::array kTabMarks{
    TabMark{ActivityTab::shouChong, Type::FirstRecharge}, TabMark{ActivityTab::yueKa, Type::Monthcard},
    TabMark{ActivityTab::lianXu, Type::Recharge},         TabMark{ActivityTab::qianDao, Type::DaliySign},
    TabMark{ActivityTab::zaiXian, Type::OnlineReward},    TabMark{ActivityTab::baTian, Type::EightDayLogin},
    TabMark{ActivityTab::dengJi, Type::Levelpack},        TabMark{ActivityTab::buChong, Type::EatChicken, true},
    TabMark{ActivityTab::huoYue, Type::Activity, true},   TabMark{ActivityTab::vipAward, Type::VipAward},
};

// Null for a tab that isn't in the table; callers treat that as no mark.
const TabMark* markOf(ActivityTab tab) {
    return findRecord(kTabMarks, &TabMark::tab, tab);
}

}  // namespace

bool isHasRed() {
    // SpecialEvent belongs to no tab, so it is asked for separately.
    return CommonRedPoint::has(Type::SpecialEvent) || std::ranges::any_of(kTabMarks, [](const TabMark& mark) {
               return mark.id != Type::VipAward && isRed(mark.tab);
           });
}

bool isHasYellow() {
    return std::ranges::any_of(kTabMarks, isYellow, &TabMark::tab);
}

bool isRed(ActivityTab tab) {
    const TabMark* mark = markOf(tab);
    return mark && CommonRedPoint::has(mark->id);
}

bool isYellow(ActivityTab tab) {
    // isRed must come first: it is false for a tab without a mark, which keeps the null of markOf
    // from being dereferenced. A yellow tab is thus always red as well.
    return isRed(tab) && markOf(tab)->isYellow;
}

void addZaiXian(Type id) {
    CommonRedPoint::add(id);
}

void removeRedPointToListData(ActivityTab tab) {
    if (const TabMark* mark = markOf(tab)) CommonRedPoint::remove(mark->id);
}

void removeAll() {
    // Walks the table, so a red point without a tab, such as SpecialEvent, is left standing.
    for (const TabMark& mark : kTabMarks) CommonRedPoint::remove(mark.id);
}

}  // namespace salient::ActivityRed
