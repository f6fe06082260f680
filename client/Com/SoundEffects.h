#pragma once

#include <string_view>

#include "engine/Audio/Audio.h"

namespace salient {

/// Music and sound effects as the player's two switches allow. Both switches are stored, and on at first.
namespace SoundEffects {

namespace sounds {
inline constexpr std::string_view button_touch = "res/sound/menu_button.mp3";
inline constexpr std::string_view button_close = "res/sound/close.mp3";
inline constexpr std::string_view button_buy = "res/sound/buy.mp3";
inline constexpr std::string_view button_zhuangbei = "res/sound/zhuangbei.mp3";  ///< putting on equipment
inline constexpr std::string_view effect_shengji = "res/sound/shengji.mp3";      ///< a promotion, a level, a new troop
inline constexpr std::string_view effect_shengji1 = "res/sound/sjbgm.mp3";       ///< and the jingle to it
inline constexpr std::string_view bmg_dl = "res/sound/dl.mp3";                   ///< the start screen's music
}  // namespace sounds

using engine::audio::EffectId;

bool IsSoundOpen();
void setSoundOpen(bool open);
bool isMusicOpen();
/// Switching it off stops the music; switching it on plays the music last asked for.
void setMusicOpen(bool open);

/// `EffectId::None` if nothing is played: the switch is off, or the name is empty.
EffectId PlayEffect(std::string_view file, bool loop = false);
/// Replaces the music, or only remembers it while the switch is off. True if it plays.
bool PlayMusic(std::string_view file, bool loop = false);

// These pay no heed to the switches.
void StopMusic(bool release = false);
void ResumeMusic();
void PreloadMusic(std::string_view file);
bool isMusicPlaying();
void PreloadEffect(std::string_view file);
void UnloadEffect(std::string_view file);
void StopEffect(EffectId id);
void PauseAllEffects();
void StopAllEffects();

/// Shuts the audio engine down and forgets the music asked for.
void DestroyInstance();

}  // namespace SoundEffects

namespace se = SoundEffects;

}  // namespace salient
