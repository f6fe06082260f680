#pragma once

#include <array>

#include "client/Com/Engine.h"
#include "client/Layer/Legacy/Campaign/ChapterView.h"
#include "engine/TileMap/TileMap.h"
#include "engine/UI/Button.h"

namespace salient {

class StarPanel;

/// One chapter of the legacy campaign: a map with six barracks, at the difficulty that the player picks by a tab. It
/// fills the visible area, whose lower left corner is its own.
class PointsPage : public Node {
public:
    explicit PointsPage(const Row& chapter);

    /// Draws a difficulty from the stage records as they are now, open or not.
    void initData(Difficulty difficulty);
    /// What a tap on a difficulty's tab does: a closed one says why it is closed.
    void choose(Difficulty difficulty);

private:
    void showBarracks(ui::Button& barracks, const StageView* stage);
    void showRoute();
    void addCloud(float lo, float hi);

    const Row& chapter_;
    std::array<bool, 3> isOpen_{};  ///< By difficulty.
    ChapterView view_;
    Node* root_;
    engine::TileMap* route_;
    StarPanel* stars_;
};

}  // namespace salient
