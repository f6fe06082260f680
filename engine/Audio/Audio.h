#pragma once

#include <cstdint>
#include <string>
#include <string_view>

/// One track of background music and any number of sound effects, by resource name.
///
/// Until `open` has found a device there is silence, but all else holds: a missing file is reported (once), and the
/// music asked for counts as playing.
namespace engine::audio {

/// Names one playing of an effect. It is harmless to use once that has ended.
enum class EffectId : std::uint32_t { None = 0 };

/// Starts using the sound device, if there is one.
void open();
/// Stops everything and lets go of the device and all loaded sounds.
void close();

/// Replaces the music that is playing. False if the file cannot be played.
bool playMusic(std::string_view file, bool loop = false);
/// With `release` the music's data is freed too.
void stopMusic(bool release = false);
void pauseMusic();
void resumeMusic();
void preloadMusic(std::string_view file);
bool isMusicPlaying();
/// The music that is playing or paused, as it was named; empty if there is none.
const std::string& currentMusic();

/// `None` if the file cannot be played.
EffectId playEffect(std::string_view file, bool loop = false);
void stopEffect(EffectId id);
void stopAllEffects();
void pauseAllEffects();
void preloadEffect(std::string_view file);
void unloadEffect(std::string_view file);
/// The effect started last, as it was named.
const std::string& lastEffect();

}  // namespace engine::audio
