#pragma once

#include <string>

#include "client/Com/Engine.h"

namespace salient {

/// The notice of one or two features that the player's new level has opened. It lies in the middle of the screen; its
/// host hides or removes it.
class OpenLockNode : public Layer {
public:
    /// From a `FunctionOpen` row.
    struct Cell {
        std::string label;   ///< `openingFunction1`
        std::string sprite;  ///< `icon`
    };

    explicit OpenLockNode(const Cell& cell);
    /// The second stands above the first.
    OpenLockNode(const Cell& first, const Cell& second);

private:
    void addCell(const Cell& cell, std::string_view iconFolder, float lift);
};

}  // namespace salient
