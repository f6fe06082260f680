#pragma once

#include <string>

#include "client/Com/Engine.h"

namespace engine {
class Skeleton;
}

namespace salient {

/// The banners of the tactical map. That of the mission's start shows by itself, once, a second after the map opens,
/// and says what wins the stage.
class LabelLayer : public Layer {
public:
    LabelLayer(std::string stageName, std::string goal);

    /// Fades the turn banner in and out again; one that is still showing starts afresh.
    void showTurn();

private:
    void showMissionStart(const std::string& stageName, const std::string& goal);

    engine::Skeleton* turnBanner_;
};

}  // namespace salient
