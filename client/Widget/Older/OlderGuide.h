#pragma once

#include "client/Com/Engine.h"

/// The hints of the older campaign: a hand alone, which blocks nothing and moves no counter. There is one at a time.
namespace salient::OlderGuide {

/// The tag of the older campaign page on the running scene.
inline constexpr int kPageTag = 8014;

/// Moves the hand to the middle of a control, unless the player has done that lesson.
void pointAt(Node* control, int lesson);
/// The same for the popups that the older campaign page opens, until the player has learnt to deploy his troops. Over
/// any other screen it does nothing.
void pointOnPage(Node* control);

}  // namespace salient::OlderGuide
