#pragma once

#include <string>

#include "client/Widget/List/ListView1.h"
#include "client/Widget/Popup/Window.h"

namespace salient {

/// A window over the arena, with its title above a dark plate.
class ArenaWindow : public Window {
protected:
    ArenaWindow(const std::string& title, const WindowDesc& desc, Size plate);

    /// The frame of a list of battles or players.
    static WindowDesc paper(std::optional<Color> color = {});
    static constexpr Size kPaperPlate{680, 380};
    /// Such a list, for `middle()`, with its scroll bar on the plate.
    static ListOptions rows();

    /// The middle of the plate, for a list that lies about it.
    Node* middle() const { return middle_; }

private:
    Node* middle_;
};

}  // namespace salient
