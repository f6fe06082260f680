#pragma once

#include <optional>
#include <vector>

#include "client/Layer/Campaign/StageView.h"
#include "client/Widget/Guide/GuideHost.h"
#include "client/Widget/Guide/HelpLayer.h"
#include "client/Widget/Guide/StoryCheck.h"

namespace salient {

class StageIcon;
class StarProgress;
class Truck;

/// Which map to open. With nothing given it is the one shown last, as on the way back from a battle.
struct CheckPointArgs {
    std::optional<int> bigID{};
    std::optional<int> chapter{};
    std::optional<int> stageID{};  ///< Stands for its own big chapter and chapter.
};

/// The map of one chapter. The player taps no stage: his truck drives to the point touched, the map scrolls after it,
/// and the stage or the event marker that it stops on is opened.
class CheckPoint : public Layer, public GuideHost {
public:
    /// Its tag on the scene, by which the troop selection finds it for the tutorial.
    static constexpr int kTag = 10010;

    /// The per-player setting that holds the big chapter shown last.
    static constexpr std::string_view kBigChapterKey = "bigID";

    static std::unique_ptr<Scene> scene(const CheckPointArgs& args);

    explicit CheckPoint(const CheckPointArgs& args);

    /// Has the way back from a battle lead to this chapter's map.
    static void saveShown(int bigChapterID, int chapter);

    void showHelpLayer(Node* parent = nullptr, Node* target = nullptr) override;
    void resumeLesson() override;
    Node* getHelpLayerButton(int number) override;

protected:
    void onUpdate(float seconds) override;

private:
    /// Where a stage lies. Its icon is absent while the stage is neither open nor announced.
    struct Stop {
        Ref<Node> place;
        Ref<StageIcon> icon;
    };

    /// Shows the stages and their stars as they are now. Stages that a win opens join the others.
    void showStages();

    // Opening.
    void chooseChapter(CheckPointArgs& args);
    void buildMap(const Row& chapter);
    void addStarBar();
    void placeTruck(std::optional<int> stageID);
    void planeSetInitPos(int stageID);
    Stop& stopOf(int stageID);

    // Driving.
    void setTouchEvent();
    /// Where the truck drives after a touch, in the map's points.
    Vec2 aimOf(Vec2 touched) const;
    void pauseTouches(float seconds);
    void followTruck();
    void checkArrival();

    // The road into a stage.
    void toFight(const Row& stage);
    void selectTroops(const Row& stage);
    void enter(const Row& stage);
    void endLesson();
    /// The tutorial points at a stage, which stays in view wherever the truck goes.
    bool isStagePointedAt() const;

    // Map events.
    void askForEvent(const Row& stage, MarkerKind kind);
    void closeEvent(int stageID, MarkerKind kind);

    // Stories.
    void showTalk(const CheckPointArgs& args);
    void tellAndListen(StoryMoment moment, int conditionID);
    void afterTalk();
    void getSaveGuanKaID();

    int bigID_ = 0;
    int chapterID_ = 0;
    int oldMapID_ = 0;  ///< The stage that was entered last when the map opened.
    bool isReturn_;
    std::vector<StageView> pointData_;  ///< Kept current.
    std::vector<Stop> stops_;           ///< The map's places, in the order of `pointData_`.

    Ref<Node> map_;
    Ref<StarProgress> starBar_;
    Ref<Truck> truck_;
    Ref<Node> furtherArrow_;
    float openMax_ = 100;  ///< How far the map may be scrolled, in its own points.

    bool isTouch_ = false;
    std::optional<Vec2> finger_;

    Subscription talkListener_;
    HelpSlot help_;
};

}  // namespace salient
