#pragma once

#include "client/Widget/Guide/HelpLayer.h"

namespace salient {

/// The tutorial's way through a victory: on twice, a lucky card, and back.
class ResultGuide {
public:
    enum class Control { None, Continue, LuckyCard, Return };

    /// `screen` receives the overlay. `find` gives a control, or null when this victory has none such.
    ResultGuide(Node& screen, std::function<Node*(Control)> find) : screen_(screen), find_(std::move(find)) {}

    /// Points at the next control, or ends the overlay. Does nothing while no guide runs here.
    void showHelpLayer();
    /// The same, if the guide has yet to begin on this screen.
    void begin();
    void setVisible(bool visible);

private:
    Node& screen_;
    std::function<Node*(Control)> find_;
    HelpSlot help_;
};

}  // namespace salient
