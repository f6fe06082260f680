#pragma once

#include "client/Widget/Guide/HelpLayer.h"
#include "common/Rules/Grid.h"

namespace salient {

class MinMapUIPanel;
class Row;

/// The layer of a tactical map's scene. It holds the map panel, and runs the tutorial's step on the map and the hint at
/// auto-play.
class MainMapLayer : public Layer {
public:
    static constexpr int kPanelTag = 1234;

    /// What the player has done that the tutorial may be waiting for.
    enum class Deed { ChoseUnit, PreviewedAttack, PreviewedWalk, ConfirmedAttack, ConfirmedWalk };

    /// `stage` is a row of `GuanKaTemp`.
    explicit MainMapLayer(const Row& stage);
    static std::unique_ptr<Scene> scene(const Row& stage);

    /// Whether this is the run in which the tutorial explains the map.
    static bool isGuided();

    /// Shows the tutorial's next sub-step, but only in the player's turn. One whose target is gone or cannot be reached
    /// is left out.
    void showHelpLayer();
    void hideHelp();
    /// Goes on if the sub-step on show asked for this. A confirmed move locks the map until an enemy falls.
    void notice(Deed deed);
    void noticeKill();
    /// The player's turn has come again. A move that felled nobody unlocks the map too, or nothing ever would.
    void noticeTurn();
    /// Whether a finger that is lifted there commands the active unit. While the guide points at something, the rest of
    /// the board is deaf, even to a touch that began before.
    bool mayCommand(Vec2 point) const;
    /// The tile that the guide points at, if it points at one. Its hole is larger than a tile, and a move to any other
    /// would miss the lesson.
    std::optional<Tile> pointedTile() const;

    /// Shows a sub-step of the hint at auto-play, if that applies.
    void showLocalHelpLayer(Cue cue);
    /// Ends that hint for good, if it is on show.
    void closeLocalHelp();
    /// Takes it away until the next visit.
    void withdrawLocalHelp();

private:
    void goOn();
    Vec2 targetOf(Cue cue) const;
    const Node* pieceOf(Cue cue) const;
    /// The rally point's, if the guide's hole fits over it.
    const Node* flagInView() const;
    bool isInReach(Cue cue) const;

    Ref<MinMapUIPanel> mapBmu_;
    HelpSlot help_;
    HelpSlot localHelp_;
};

}  // namespace salient
