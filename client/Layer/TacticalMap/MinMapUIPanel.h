#pragma once

#include "client/Com/Routes/Result.h"
#include "client/Com/Routes/TacticalMap.h"
#include "client/Layer/TacticalMap/AiManage.h"
#include "client/Layer/TacticalMap/AotuFigthManage.h"
#include "client/Layer/TacticalMap/Board/ExpandNpc.h"
#include "client/Layer/TacticalMap/Board/MapCamera.h"
#include "client/Layer/TacticalMap/Board/TitleMap.h"
#include "client/Layer/TacticalMap/Board/TitleMapTop.h"
#include "client/Layer/TacticalMap/Display/TybeChangeLayer.h"
#include "client/Layer/TacticalMap/MapField.h"
#include "client/Layer/TacticalMap/MapFuel.h"
#include "client/Layer/TacticalMap/MapLineUp.h"
#include "client/Layer/TacticalMap/MapRanges.h"
#include "client/Layer/TacticalMap/MapTouch.h"
#include "client/Layer/TacticalMap/MovePreview.h"
#include "client/Layer/TacticalMap/OilBoss.h"
#include "client/Layer/TacticalMap/StageGoal.h"
#include "client/Layer/TacticalMap/TurnLoop.h"
#include "client/Widget/Transition/Loading.h"

namespace salient {

class MainMapLayer;

/// One run of a tactical map, from the opening march to the result screen. It builds the board and the display, begins
/// and ends the stage, and hands everything else to its members, which reach each other through it:
///
///     MapTouch -> MovePreview -> TurnLoop -> MapField, MapLineUp, MapRanges, MapFuel -> TybeChangeLayer
///
/// The members' waits are actions of the panel, so they rest under a pushed battle and end with the map.
class MinMapUIPanel : public Layer, public MapHost, private AutoPlayHost {
public:
    /// Begins the run state afresh. Throws if the stage has no map.
    MinMapUIPanel(const Row& stage, MainMapLayer& guide);

    const Row& mapTempData() const { return mapTempData_; }
    MainMapLayer& guide() const { return guide_; }
    TitleMap& board() const { return *board_; }
    const TitledConfig& config() const { return board_->titledConfig(); }
    TitleMapTop& fog() const { return *fog_; }
    MapCamera& camera() const { return *camera_; }
    TybeChangeLayer& display() const { return *display_; }
    AStar& aStar() { return aStar_; }
    const AiManage& mover() const { return mover_; }
    AotuFigthManage& autoPlayer() { return autoPlayer_; }
    MapField& field() { return field_; }
    MapLineUp& lineUp() { return lineUp_; }
    MapRanges& ranges() { return ranges_; }
    MapFuel& fuel() { return fuel_; }
    MovePreview& preview() { return preview_; }
    TurnLoop& loop() { return loop_; }
    OilBoss& oilBoss() { return oilBoss_; }
    const StageGoal& goal() const { return goal_; }

    const MapPieces& pieces() const override { return pieces_; }
    ExpandNpc& activeUnit() const { return *pieces_.tank; }
    Tile activeTile() const { return board_->getTankInTitle(*pieces_.tank); }

    /// The player switches auto-play on or off. While his units act, it waits for the turn and is not yet paid for.
    void pressAuto();
    /// Starts the auto-play that has been waiting for the turn, if any.
    void startWantedAuto();
    void aotuFigthStart();
    /// Both switch auto-play off; the second also stops what it has begun.
    void endAutoPlay();
    void autoPass() override;

    /// Ends the stage if its win or lose condition is met, and warns if it can no longer be won.
    void judgeStage();
    bool isHopeless() const { return isHopeless_; }
    /// Writes down what the stars are judged by, and shows them.
    void noteStanding();
    /// Only the first of these counts, and neither while a battle is about to begin.
    void gameWin() { endStage(FightOutcome::Won); }
    void gameOver() { endStage(FightOutcome::Lost); }
    void showResult(FightOutcome outcome);
    /// Gives the run up, and leaves for the chapter's map.
    void replaceToPointScene(float fadeSeconds);

    Node& panel() override { return *this; }
    void oilPlus(int amount) override { fuel_.oilPlus(amount); }
    void rangeTank(double amount) override;
    void dropItem() override { field_.sweep(); }

protected:
    void onEnter() override;
    void onEnterTransitionFinish() override;
    void onExit() override;
    void onUpdate(float seconds) override;

private:
    bool findTouchTitlePath(Tile from, Tile to, const ExpandNpc& walker) override;
    bool findTouchNpcPath(Tile from, Tile target, const ExpandNpc& walker, const AttackRange& range) override;
    void heroGo() override { loop_.heroGo(); }
    std::vector<MapCell> endCells() const override;
    bool change(int slot) override { return display_->change(slot); }

    void addRaceBar();
    void leaveFor(SceneMaker next, float fadeSeconds);
    void beginPlay();
    void resumeRace();
    void followArmy();
    void showProgress();
    void setHopeless(std::string_view why);
    void endStage(FightOutcome outcome);

    const Row& mapTempData_;
    MainMapLayer& guide_;
    MapCamera* camera_;
    TitleMap* board_;
    TitleMapTop* fog_;
    TybeChangeLayer* display_ = nullptr;
    Ref<RaceBar> raceBar_;
    bool isAutoWanted_ = false;
    bool isHopeless_ = false;    ///< It can no longer be won.
    int firstColumn_ = 0;        ///< Where the road begins, and the progress with it.
    bool hasArrived_ = false;    ///< The progress has reached its end, and stays there.
    int roundsBeforeLimit_ = 0;  ///< Whoever beats the fuel-out boss has the stage's rounds anew.

    MapPieces pieces_;
    AStar aStar_;
    AiManage mover_{*board_, aStar_};
    StageGoal goal_{mapTempData_, board_->objArr()};
    MapFuel fuel_{*this};
    MapField field_{*this, pieces_};
    MapLineUp lineUp_{*this, pieces_};
    MapRanges ranges_{*this};
    MovePreview preview_{*this};
    MapTouch touch_{*this};
    TurnLoop loop_{*this};
    OilBoss oilBoss_{*this};
    AotuFigthManage autoPlayer_{*this, *this, *board_, aStar_, mover_};
};

}  // namespace salient
