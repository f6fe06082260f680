#pragma once

#include "client/Scene/NewScene.h"
#include "client/Scene/addCardManager.h"

namespace salient {

struct FightSceneOptions {
    SheetList uifiles;
    /// The opening battle, which the player only watches, has no tap ripples.
    bool isOpeningBattle = false;
};

/// The shell of battles and tactical maps. It shows the cards gained meanwhile, and stops the music when it leaves the
/// stage.
class FightScene : public NewScene {
public:
    explicit FightScene(const FightSceneOptions& options = {}) : NewScene(options.uifiles, !options.isOpeningBattle) {}

    void addCardListener() { cards_.start(this); }
    void removeCardListener() { cards_.stop(); }

protected:
    void onEnter() override { addCardListener(); }
    void onExit() override;

private:
    addCardManager cards_;
};

/// Goes from a battle to a scene of another feature through a fade. A map that lies under the battle is given up.
void leaveBattleFor(std::unique_ptr<Scene> next, float fadeSeconds = 0.2f);

}  // namespace salient
