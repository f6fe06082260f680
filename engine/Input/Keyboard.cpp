/*
 * Passes text and keys to the one holder of the focus, and drops them when that holder is no
 * longer live or has left out the handler.
 */
#include "engine/Input/Keyboard.h"

#include "base/Error.h"

namespace engine {

Subscription Keyboard::focus(Owner owner, Rect area, TextHandlers handlers) {
    blur();
    holder_ = std::make_shared<Holder>(Registration{owner}, area, std::move(handlers));
    return Subscription(holder_);
}

void Keyboard::blur() {
    // The holder is taken out before its handler runs, so a nested `blur` finds nothing and tells
    // nobody twice.
    const auto holder = std::exchange(holder_, nullptr);
    if (holder && holder->isLive() && holder->handlers.lostFocus) base::guarded(holder->handlers.lostFocus);
}

template <class... Values>
void Keyboard::tell(std::function<void(Values...)> TextHandlers::*handler, Values... values) const {
    const auto holder = holder_;  // the handler may give the focus away
    if (hasFocus() && holder->handlers.*handler) base::guarded(holder->handlers.*handler, values...);
}

void Keyboard::type(std::string_view text) const {
    tell(&TextHandlers::typed, text);
}

void Keyboard::compose(std::string_view text) const {
    tell(&TextHandlers::composing, text);
}

void Keyboard::press(Key key) const {
    tell(&TextHandlers::pressed, key);
}

void Keyboard::selectAll() const {
    tell(&TextHandlers::selectAll);
}

std::string Keyboard::copy() const {
    std::string copied;
    // The text comes out through the captured string, which stays empty without a live holder or a
    // `copied` handler.
    if (hasFocus() && holder_->handlers.copied) base::guarded([&] { copied = holder_->handlers.copied(); });
    return copied;
}

}  // namespace engine
