#pragma once

#include <functional>
#include <optional>

#include "client/Layer/TacticalMap/Display/BottomCardLayer.h"
#include "client/Layer/TacticalMap/Display/MapTopUi.h"
#include "common/Rules/FightStarCheck.h"

namespace salient {

class FightStarUI;
class LabelLayer;
class MinMapUIPanel;
class TipsWindow;

/// The display over the tactical map: the cards by which the player chooses his unit, the top bar, the stars, the
/// banners and the stage's talks. It fades while a round is played.
class TybeChangeLayer : public Layer {
public:
    explicit TybeChangeLayer(MinMapUIPanel& map);

    MapTopUi& mapTopUi() const { return *mapTopUi_; }
    BottomCardLayer& cards() const { return *bmCard_; }
    Node& card(int slot) const;

    /// Makes the card bar anew, below the screen.
    void createUICard();
    /// Gives every card its unit on the map; the last becomes the active one.
    void createHero();
    /// Slides the cards in, and then makes the first unit the active one.
    void runFristCard();
    /// Makes a slot's unit the active one, without sound or movement if `isFirst`. True if nothing was switched: it is
    /// active already, or dead.
    bool change(int slot, bool isFirst = false);
    /// Shows that the active unit has healed that of a slot.
    void playCardEff(int healedSlot) { bmCard_->playEff(healedSlot, touchIndext_); }

    /// Comes back while the unit is idle; else fades and offers the stop control.
    void resetOpactity(bool idle);
    /// While the player looks the board over, two black strips take the place of the bars.
    void setMovieLayer(bool on);
    void showTurn();
    /// The screen's rim flashes: the active unit is under fire.
    void redBlink();
    /// Shows the stars as the run stands: none if it can't be won any more. At its end none is open.
    void checkStart(bool isEnd);
    /// Tells the player why his run can no longer be won or, with no reason, takes that back.
    void tellHopeless(std::string_view why);

    /// The run is over: nobody can leave it any more.
    void withdrawQuestion();

    /// Plays a talk unless this player has seen it, and unless auto-play is on the active unit halts for it.
    /// `NET_TALK_OVER` follows either way.
    void onEnterEventTalk(int talkID);
    /// Calls back once no talk is up: at once, or in the frame after its end.
    void afterTalk(std::function<void()> then);
    /// Plays the talk of the end area, and calls back whenever a talk is over.
    void onEnterDangerousAreaTalk(std::function<void()> then);

protected:
    void onEnter() override;
    void onExit() override { talkOver_.cancel(); }

private:
    MapTopActions topActions();
    void callBox(bool open);
    void callStop();
    void callReturn();

    void listenToCard(int slot);
    void makeActive(int slot, bool isFirst);
    void runCardAction(int raisedSlot);
    void playStageTalk(std::string_view column);

    MinMapUIPanel& map_;
    Node* bars_;  ///< All that fades.
    Node* frame_;
    MapTopUi* mapTopUi_;
    LabelLayer* labelLayer_;
    Node* redFrame_;
    Ref<BottomCardLayer> bmCard_;
    Ref<Node> pickupWindow_;
    Ref<TipsWindow> question_;  ///< Whether to leave.
    Ref<Node> warning_;         ///< Why the run can't be won.
    FightStarUI* starUI_;
    FightStarCheck starCheck_;
    int touchIndext_ = 0;  ///< The active unit's slot; 0 before there is one.
    Ref<Node> talk_;
    Subscription talkOver_;
};

}  // namespace salient
