/*
 * Plays a face animation whose name is looked up in a table by the value of the `Emote`.
 */
#include "client/Roles/Emoticon.h"

#include <array>

namespace salient {
namespace {

constexpr float kScale = 0.5f;
/// In the order of `Emote`.
constexpr std::array kAnimations{"angry", "bingo", "cheerful", "happy", "hate", "misery", "pain", "scare", "shock"};

}  // namespace

Emoticon::Emoticon() : Skeleton("res/skeleton/expressions.json", kScale) {}

void Emoticon::Play(Emote emote, std::function<void()> callback, bool loop) {
    // The order of the table must match the enum; a value beyond its end makes `at` throw.
    const char* name = kAnimations.at(static_cast<std::size_t>(emote));
    if (callback) whenComplete(name, std::move(callback));
    setAnimation(name, loop);
}

}  // namespace salient
