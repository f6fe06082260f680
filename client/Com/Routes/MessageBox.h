#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "client/Com/Engine.h"

namespace salient::Routes {

/// The buttons of a message box.
enum class BoxStyle {
    Notice = 1,  ///< None: it closes by itself.
    Ok = 2,
    OkCancel = 3,
    OkRecharge = 4,
};

/// Shows a message box on the running scene, for the floors below `TipsWindow`. Gives its OK button: null when it has
/// none, and when another box is open, for then nothing is shown.
Node* showMessageBox(std::string_view text, BoxStyle style, std::function<void()> onOk = nullptr,
                     std::function<void()> onCancel = nullptr);

/// Says one line, such as why a function is closed, in a low message box that closes by itself.
void showNotice(std::string line, std::string title = "通知");

}  // namespace salient::Routes
