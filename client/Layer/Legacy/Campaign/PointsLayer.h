#pragma once

#include <optional>
#include <vector>

#include "client/Com/Engine.h"

namespace salient {

class PointsPage;

/// The first campaign screen: a page for each chapter of a big chapter, to be swiped.
class PointsLayer : public Layer {
public:
    /// Without a big chapter it shows the one shown last.
    static std::unique_ptr<Scene> scene(std::optional<int> bigChapter = {});

    explicit PointsLayer(std::optional<int> bigChapter = {});

private:
    void pointAtBarracks() const;

    std::vector<Ref<PointsPage>> pages_;
};

}  // namespace salient
