/*
 * Loads the screen's sprite frames before adding the pointer layer, if ripples are wanted; the
 * menu music starts only when no music is playing.
 */
#include "client/Scene/NewScene.h"

#include "client/Com/CacheManager.h"
#include "client/Com/SoundEffects.h"
#include "client/Widget/Pointer.h"

namespace salient {

NewScene::NewScene(const SheetList& uifiles, bool hasRipples) {
    for (const std::string& sheet : uifiles) CacheManager::addSpriteFrames(sheet);
    if (hasRipples) add(Pointer::getPointerLayer());
}

void NewScene::playMenuMusic() {
    if (!se::isMusicPlaying()) se::PlayMusic("res/sound/menu_bgm.mp3", true);
}

}  // namespace salient
