#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "client/Com/Engine.h"

/// Small effects that any node can take: a shake, floating text, a label that pulses as it changes.
namespace salient::EffectManager {

inline constexpr float kShakeSeconds = 0.5f;
inline constexpr float kShakeStrength = 8;

/// Jolts a node about its place, `strength` points at first, and puts it back. It goes on when the node's actions are
/// stopped. A shake that replaces another takes over its elapsed time and its place of rest.
void Shake(Node* node, float seconds = kShakeSeconds, float strength = kShakeStrength);
bool isShaking(const Node* node);
/// The duration in the text of a skeleton's "shock" event, such as "0.3s"; the usual one if it holds no number.
float shockSeconds(std::string_view text);

/// Lifts, pulses and fades a floating text for a second, then calls back. The second one lifts it higher.
Action getFlutterAction(std::function<void()> callback = {});
Action getFlutterAction1(std::function<void()> callback = {});

/// Pulses a label; `change` runs at the peak.
Action getChangeTextAction(std::function<void()> change);

/// Pulses any kind of label, gives it `text` at the peak, and calls back at the end.
template <class Label>
void changeTextAction(Label* label, std::string text, std::function<void()> callback = {}) {
    label->run(act::sequence({getChangeTextAction([label, text = std::move(text)] { label->setText(text); }),
                              callback ? act::call(std::move(callback)) : act::delay(0)}));
}

}  // namespace salient::EffectManager
