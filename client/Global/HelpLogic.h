#pragma once

#include <cstddef>
#include <optional>

#include "client/Com/Events.h"
#include "client/Global/Tutorial.h"
#include "common/Data/Id.h"

namespace salient {

/// What a weak guide that applies is about. Each guide fills in only its own fields.
struct GuideSubject {
    Id soldierID{};  ///< The card of the line-up, for `Advance`, `StarUp` and `EquipAdvance`.
    int slot = 0;  ///< The body part, from 0, for `EquipAdvance` and `Compose`; the slot, from 1, for `CommanderEquip`.
    int tempID = 0;  ///< The troop template, for `Recruit`; what can be made, for `Compose`.
};

/// Where the player stands in the tutorial.
struct GuideState {
    int HELP_INDEXT = 0;           ///< The last lesson done or, after the lessons, a weak guide.
    int HELP_LOCALINDEXT = 0;      ///< The sub-step shown last.
    int HELP_TROOP_BTNINDEXT = 0;  ///< The weak guide shown last.
    bool HELP_LOCK_MAP = false;    ///< The map's guide waits for the map.
};

extern GuideState& guideState;

/// The tutorial's step store. While `guideState.HELP_INDEXT` is n, step n + 1 is on screen, and its next sub-step is
/// `guideState.HELP_LOCALINDEXT` + 1. The steps done are in `PlayerInfo::state.newHelpArr`. Until the server has told
/// them, no step is on, and the player may use whatever the lessons lead to.
namespace HelpLogic {

/// The tactical map on which `Lesson::TacticalMap` is given.
inline constexpr int kMapLessonStage = 2;

/// The steps done have come later than a screen has wanted them.
inline constexpr EventName<> NET_GUIDE_KNOWN{"NET_GUIDE_KNOWN"};

/// Begins a login: seeds the list of steps done, and asks the server for it.
void create();
/// Asks for the steps done, and sets both counters from the reply. `NET_GUIDE_KNOWN` follows if a screen has asked for
/// its lesson before that.
void sendGetMsg();

/// Reports the next main step: the step counter grows by one and the sub-step counter goes back to 0.
void sendNewMsg();
/// Reports a given step, which counts as done at once. The counters stay as they are.
void sendNewMsg(int step);
/// Reports the lesson that is on, so that it is never played again, but leaves the counters to show the rest of it.
void reportEarly();
/// Reports what is left of the main tutorial or, after it, the weak guides.
void skip();

/// Sets the counters to the start of a lesson or a weak guide.
void begin(int step);
/// Goes on to the next lesson if the map's is on and its stage has been passed, with or without the guide.
void passMapLesson();
/// Brings the tutorial in line with what the player has done and with the page that he enters. Lessons on a battle won
/// or a reward claimed are passed over, a battle that was left is led to once more, and whoever has strayed is met
/// where he is (`kMeetings`).
void resumeLessons(GuidePage page);
/// Counts the cue that is due as shown.
void passOver();
/// Makes `cue`, which belongs to the step that is on, the one that is due.
void goOnWith(Cue cue);

/// Whether the counters stand in that lesson or weak guide.
bool isOn(int step);
/// Whether they stand beyond that lesson.
bool isBeyond(int lesson);
/// The cue that was shown last and the one to show next, in the step that is on.
Cue shownCue();
Cue dueCue();

/// The row of a host's table whose `cue` is due; null if it is another host's turn.
template <class Entry, std::size_t kCount>
const Entry* findDue(const Entry (&table)[kCount]) {
    for (const Entry& entry : table) {
        if (entry.cue == dueCue()) return &entry;
    }
    return nullptr;
}

bool getHelpIsPass(int step);
/// Nothing unless the weak guide applies now.
std::optional<GuideSubject> getLocalHelpIsAction(int guide);
/// The lowest weak guide that applies now.
std::optional<int> firstWeakGuide();

}  // namespace HelpLogic
}  // namespace salient
