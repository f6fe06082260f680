#pragma once

#include "client/Layer/TacticalMap/Board/TitledConfig.h"
#include "common/Rules/MapObject.h"

namespace salient {

/// A tunnel mouth. The active unit that steps onto its entry comes out on its exit.
class Stairs : public Node {
public:
    /// Takes its place and depth from its object; add it to the board.
    Stairs(const MapObject& object, const TitledConfig& config);

    Tile entry() const { return entry_; }
    Tile exit() const { return exit_; }

private:
    Tile entry_;
    Tile exit_;
};

}  // namespace salient
