/*
 * Puts two stored switches, one for music and one for effects, in front of the audio engine.
 * Starting a sound asks the matching switch first, while stopping, pausing, resuming and
 * preloading go straight to the engine. The state kept here is the music last asked for, so that
 * switching music on can start it.
 */
#include "client/Com/SoundEffects.h"

#include "client/Com/Constant.h"
#include "engine/Files/Preferences.h"

namespace salient::SoundEffects {
namespace {

namespace audio = engine::audio;
namespace preferences = engine::preferences;

struct Music {
    std::string file;
    bool loop = false;
};

Music wanted;

bool playWanted() {
    return isMusicOpen() && !wanted.file.empty() && audio::playMusic(wanted.file, wanted.loop);
}

}  // namespace

bool IsSoundOpen() {
    return preferences::getBool(Constant::KEY_GAME_SOUND, true);
}
void setSoundOpen(bool open) {
    preferences::setBool(Constant::KEY_GAME_SOUND, open);
}
bool isMusicOpen() {
    return preferences::getBool(Constant::KEY_GAME_MUSIC, true);
}

void setMusicOpen(bool open) {
    // Stored first, because `playWanted` reads the switch back through `isMusicOpen`; the other
    // way round, switching on would play nothing.
    preferences::setBool(Constant::KEY_GAME_MUSIC, open);
    if (open) {
        playWanted();
    } else {
        audio::stopMusic(true);
    }
}

EffectId PlayEffect(std::string_view file, bool loop) {
    return IsSoundOpen() && !file.empty() ? audio::playEffect(file, loop) : EffectId::None;
}

bool PlayMusic(std::string_view file, bool loop) {
    wanted = {std::string(file), loop};
    return playWanted();
}

// `wanted` outlives the stop, so a later `setMusicOpen(true)` starts that piece again.
void StopMusic(bool release) {
    audio::stopMusic(release);
}
void ResumeMusic() {
    audio::resumeMusic();
}
void PreloadMusic(std::string_view file) {
    audio::preloadMusic(file);
}
bool isMusicPlaying() {
    return audio::isMusicPlaying();
}
void PreloadEffect(std::string_view file) {
    audio::preloadEffect(file);
}
void UnloadEffect(std::string_view file) {
    audio::unloadEffect(file);
}
void StopEffect(EffectId id) {
    audio::stopEffect(id);
}
void PauseAllEffects() {
    audio::pauseAllEffects();
}
void StopAllEffects() {
    audio::stopAllEffects();
}

void DestroyInstance() {
    wanted = {};
    audio::close();
}

}  // namespace salient::SoundEffects
