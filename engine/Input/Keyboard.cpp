#include "engine/Input/Keyboard.h"

#include "base/Error.h"

namespace engine {

Subscription Keyboard::focus(Owner owner, Rect area, TextHandlers handlers) {
    blur();
    holder_ = std::make_shared<Holder>(Registration{owner}, area, std::move(handlers));
    return Subscription(holder_);
}

void Keyboard::blur() {
    const auto holder = std::exchange(holder_, nullptr);
    if (holder && holder->isLive() && holder->handlers.lostFocus) base::guarded(holder->handlers.lostFocus);
}

template <class Value>
void Keyboard::tell(std::function<void(Value)> TextHandlers::*handler, Value value) const {
    const auto holder = holder_;  // the handler may give the focus away
    if (hasFocus() && holder->handlers.*handler) base::guarded(holder->handlers.*handler, value);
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

}  // namespace engine
