#pragma once

#include <optional>

#include "client/Layer/Robbery/ComposeBoard.h"
#include "client/Layer/Robbery/RobMainLayer.h"
#include "client/Widget/List/ListView1.h"

namespace salient {

/// What the compose screen opens on: the recipe of a fragment, a tab, or the recipe of a piece. The first that is given
/// counts.
struct ComposeChoice {
    int splitTempID = 0;
    std::optional<int> bodyPart{};
    int equipTempID = 0;
};

/// The robbery's screen: commander equipment is composed from fragments, and those that the player lacks are robbed.
class ComposeResourceLayer : public Layer {
public:
    explicit ComposeResourceLayer(const ComposeChoice& choice);

    /// Shows the recipes of a body part, 0 to 3, with the first chosen.
    void switchEquipByType(int bodyPart);
    /// Chooses the recipe of a piece that the tab shows.
    void swtichEquipByID(int equipTempID);

    // The guides' targets.
    ui::Button* tab(int bodyPart) const;
    Node* firstFragment() const { return board_->firstFragment(); }
    ui::Button* composeButton() const { return board_->composeBtn(); }
    /// Of the opponents' window; null while there is none.
    Node* lastRobButton() const { return robMianLayer_ ? robMianLayer_->help_btn_rob() : nullptr; }

private:
    void wireControls();
    void buildRecipeRow();
    void showTab(int bodyPart);
    void fillRecipe(Cell& cell, const ComposeRecipe& recipe) const;
    void touchRecipe(const ComposeRecipe& recipe);
    void choose(const ComposeRecipe& recipe);
    void showEquipMaterial();
    void advanceGuide(int bodyPart);

    void compose();
    void finishComposing(bool succeeded);
    void rob(int fragmentID);
    void showOpponents(const std::vector<PlayerVsSnap>& opponents, int fragmentID);

    void getFreeTimeFromServer();
    void updateFreeState(int seconds);
    void freeTimeUp();

    void showRedPoints();

    ComposeResourceData dataController_;
    Ref<Node> container_;
    std::optional<ComposeBoard> board_;
    ListView1<ComposeRecipe>* recipes_ = nullptr;
    int equipType_ = 0;  ///< The body part of the tab.
    std::optional<ComposeRecipe> selectVal_;
    bool isComposing_ = false;  ///< The reply will redraw the fragments, so that it can play their merging.
    Ref<RobMainLayer> robMianLayer_;
    int freeTime_ = 0;  ///< The seconds of truce left.
    Subscription freeTimeHand_;
};

}  // namespace salient
