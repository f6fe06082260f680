#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "client/Com/Engine.h"
#include "engine/UI/Button.h"

namespace salient {

/// The top status bar, as the screens that carry one see it.
class HeadBar : public Layer {
public:
    /// Its tag on the scene.
    static constexpr int kTag = 2005;

    /// Shows the profile button and hides the back button.
    virtual void useHeadBtn() = 0;
    /// Shows both, and hides the activity entries.
    virtual void useBackBtn() = 0;
    /// Shows the back button alone, and hides the activity entries.
    virtual void useTaskBtn() = 0;
    /// Shows or hides the activity entries.
    virtual void showNewUI(bool show) = 0;
    virtual ui::Button* backBtn() const = 0;
    /// What a screen that borrows the bar calls in the end: it gives back the form that the bar has now, and what its
    /// back button does.
    virtual std::function<void()> restorer() const = 0;
};

struct FunctionBarOptions {
    std::vector<std::string> disbtn;  ///< The entries to leave out.
};

namespace Routes {

std::unique_ptr<HeadBar> headBar();
std::unique_ptr<Node> functionBar(const FunctionBarOptions& options);

}  // namespace Routes
}  // namespace salient
