#pragma once

#include <optional>

#include "common/Data/Id.h"

namespace salient {

/// The optional hints that follow the tutorial. They share its step numbers.
namespace WeakGuide {
enum : int {
    Advance = 90,
    StarUp = 91,
    EquipAdvance = 92,
    Recruit = 93,
    Promotion = 94,
    CommanderSkill = 95,
    AutoPlay = 96,
    Robbery = 97,
    Compose = 98,
    CommanderEquip = 99,

    First = Advance,
    Last = CommanderEquip,
};
}  // namespace WeakGuide

/// What a weak guide that applies is about. Each guide fills in only its own fields.
struct GuideSubject {
    Id soldierID{};  ///< The card of the line-up, for `Advance`, `StarUp` and `EquipAdvance`.
    int slot = 0;  ///< The body part, from 0, for `EquipAdvance` and `Compose`; the slot, from 1, for `CommanderEquip`.
    int tempID = 0;  ///< The troop template, for `Recruit`.
};

/// The tutorial's step store. While `runState.HELP_INDEXT` is n, step n + 1 is on screen, and its next sub-step is
/// `runState.HELP_LOCALINDEXT` + 1. The steps done are in `PlayerInfo::newHelpArr`.
namespace HelpLogic {

/// The main tutorial is over once the step counter has reached this.
constexpr int kLastMainStep = 15;

/// Begins a login: seeds the list of steps done, and asks the server for it.
void create();
/// Asks for the steps done, and sets both counters from the reply.
void sendGetMsg();

/// Reports the next main step: the step counter grows by one and the sub-step counter goes back to 0.
void sendNewMsg();
/// Reports a given step, which counts as done at once. The counters stay as they are.
void sendNewMsg(int step);
/// Reports what is left of the main tutorial or, after it, the weak guides.
void skip();

/// Whether the step counter and the sub-step counter have these values.
bool standsAt(int step, int subStep);
bool getHelpIsPass(int step);
/// Nothing unless the weak guide applies now.
std::optional<GuideSubject> getLocalHelpIsAction(int guide);
/// The lowest weak guide that applies now.
std::optional<int> firstWeakGuide();

}  // namespace HelpLogic
}  // namespace salient
