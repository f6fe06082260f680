/*
 * Ends a battle scene's time on stage and leads from it to another feature.
 */
#include "client/Scene/FightScene.h"

#include "client/Com/SoundEffects.h"
#include "client/Global/RunState.h"
#include "engine/Scene/Transitions.h"

namespace salient {

void FightScene::onExit() {
    se::StopMusic();
    removeCardListener();
}

void leaveBattleFor(std::unique_ptr<Scene> next, float fadeSeconds) {
    runState.NEED_RETURN_MAP = false;
    Director::get().replaceScene(std::move(next), transition::fade(fadeSeconds));
    // Replacing swaps only the battle; the map beneath goes here.
    Director::get().dropCoveredScenes();
}

}  // namespace salient
