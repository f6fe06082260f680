#pragma once

#include "client/Layer/Achievement/TitlePicker.h"
#include "client/Widget/BaseLayer.h"

namespace salient {

/// The achievements by category, their rewards and the titles they grant. It lies over the running scene, whose top bar
/// gives way to its own.
class AchievementLayer : public BaseLayer {
public:
    AchievementLayer();

protected:
    void onEnter() override;
    void onExit() override;

private:
    void buildLists();
    void wireButtons();
    void refresh();
    void showCategory(int index);
    void fillCategory(Cell& cell, const AchievementCategory& category) const;
    void fillAchievement(Cell& cell, const Achievement& achievement);
    void claim(int tempID);
    void wearTitle(int tempID);

    Ref<Node> panel_;
    Ref<ListView1<AchievementCategory>> categories_;
    Ref<ListView1<Achievement>> achievements_;
    Ref<TitlePicker> titles_;
    Ref<Node> coveredBar_;
    int selectedCategory_ = 0;
    bool isClaiming_ = false;  ///< Until the claim fails, or its push has brought a refresh.
};

}  // namespace salient
