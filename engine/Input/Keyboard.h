#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "engine/Math/Geometry.h"
#include "engine/Scene/Subscription.h"

namespace engine {

enum class Key { Backspace, Delete, Left, Right, Up, Down, Home, End, Enter, Escape };

/// What the holder of the keyboard's focus hears. Every field may be left out.
struct TextHandlers {
    std::function<void(std::string_view text)> typed;
    /// The input method's unfinished text, which replaces the last; empty when it is done or given up.
    std::function<void(std::string_view text)> composing;
    std::function<void(Key key)> pressed;
    std::function<void()> selectAll;
    std::function<std::string()> copied;  ///< What is selected, for the clipboard.
    std::function<void()> lostFocus;
};

/// Text entry. The host switches the system's input method on while somebody has the focus.
class Keyboard {
public:
    /// Takes the focus from whoever had it. `area` is the field in world coordinates, for the candidate window.
    Subscription focus(Owner owner, Rect area, TextHandlers handlers);
    void blur();
    bool hasFocus() const { return holder_ && holder_->isLive(); }
    Rect area() const { return hasFocus() ? holder_->area : Rect{}; }

    /// What the host or the driver reports.
    void type(std::string_view text) const;
    void compose(std::string_view text) const;
    void press(Key key) const;
    void selectAll() const;
    /// The text that the holder of the focus has selected; empty if there is none.
    std::string copy() const;

private:
    struct Holder : Registration {
        Rect area;
        TextHandlers handlers;
    };
    template <class... Values>
    void tell(std::function<void(Values...)> TextHandlers::*handler, Values... values) const;

    std::shared_ptr<Holder> holder_;
};

}  // namespace engine
