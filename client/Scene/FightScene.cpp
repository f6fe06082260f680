#include "client/Scene/FightScene.h"

#include "client/Com/SoundEffects.h"

namespace salient {

void FightScene::onExit() {
    se::StopMusic();
    removeCardListener();
}

}  // namespace salient
