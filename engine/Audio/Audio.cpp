#include "engine/Audio/Audio.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <array>
#include <map>
#include <memory>

#include "base/Error.h"
#include "base/Log.h"
#include "engine/Files/Files.h"

namespace engine::audio {
namespace {

/// Effects are kept decoded in the mixer's format, so that is the one they are baked in, whatever the device prefers.
constexpr int kSampleRate = 32000;
constexpr int kMono = 1;
constexpr int kNoChanges = 0;
constexpr int kBufferSamples = 1024;
constexpr int kChannels = 32;
constexpr int kEveryChannel = -1;
constexpr int kAnyFreeChannel = -1;
constexpr int kForever = -1;
/// Sounds are recorded near full level and the mixer just adds them up, so it needs room. Music stays in the
/// background.
constexpr int kMusicVolume = MIX_MAX_VOLUME * 3 / 10;
constexpr int kEffectVolume = MIX_MAX_VOLUME / 2;
/// Copies of an effect that start closer together than this, as in a volley, would be heard as one distorted sound.
constexpr Uint64 kDistinctMilliseconds = 30;

/// Sounds of one kind by name, each loaded on first use.
template <class Data, Data* (*Load)(const char*), void (*Free)(Data*)>
class Library {
public:
    struct Sound {
        bool playable = false;
        std::unique_ptr<Data, std::integral_constant<decltype(Free), Free>> data;  ///< Empty without a device.
    };

    const Sound& get(std::string_view file, bool decode) {
        const auto [entry, isNew] = sounds_.try_emplace(std::string(files::shortName(file)));
        Sound& sound = entry->second;
        if (!isNew) return sound;

        const auto path = files::find(file);
        if (path && decode) sound.data.reset(Load(path->c_str()));
        sound.playable = path && (sound.data || !decode);
        if (!sound.playable) base::report("{}: {}", file, path ? Mix_GetError() : "no such sound");
        return sound;
    }

    void release(std::string_view file) { sounds_.erase(std::string(files::shortName(file))); }

private:
    std::map<std::string, Sound> sounds_;
};

Mix_Chunk* loadChunk(const char* path) {
    return Mix_LoadWAV(path);
}

/// What a channel was last given.
struct Playing {
    EffectId id = EffectId::None;
    Uint64 startedAt = 0;
};

struct Mixer {
    bool hasDevice = false;
    Library<Mix_Music, Mix_LoadMUS, Mix_FreeMusic> tracks;
    Library<Mix_Chunk, loadChunk, Mix_FreeChunk> effects;
    std::string music;
    bool musicPaused = false;
    std::string lastEffect;
    std::uint32_t effectsStarted = 0;
    std::array<Playing, kChannels> playing{};
};

Mixer mixer;

bool hasJustStarted(const Mix_Chunk* effect) {
    for (int channel = 0; channel < kChannels; ++channel) {
        const bool isFresh = SDL_GetTicks64() - mixer.playing[channel].startedAt < kDistinctMilliseconds;
        if (isFresh && Mix_Playing(channel) && Mix_GetChunk(channel) == effect) return true;
    }
    return false;
}

void ignoreAlsaError(const char*, int, const char*, int, const char*, ...) {}

/// Left to itself, the system's sound library prints a screenful of errors on a machine without a sound card.
void hushAlsa() {
    static void* const library = SDL_LoadObject("libasound.so.2");
    void* const setHandler = library ? SDL_LoadFunction(library, "snd_lib_error_set_handler") : nullptr;
    if (setHandler) reinterpret_cast<int (*)(decltype(&ignoreAlsaError))>(setHandler)(ignoreAlsaError);
}

}  // namespace

void open() {
    close();
    hushAlsa();
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return base::log("No sound: {}", SDL_GetError());
    if (Mix_OpenAudioDevice(kSampleRate, MIX_DEFAULT_FORMAT, kMono, kBufferSamples, nullptr, kNoChanges) != 0) {
        base::log("No sound: {}", Mix_GetError());
        return SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }
    Mix_AllocateChannels(kChannels);
    Mix_VolumeMusic(kMusicVolume);
    Mix_Volume(kEveryChannel, kEffectVolume);
    mixer.hasDevice = true;
}

void close() {
    stopMusic();
    stopAllEffects();
    const bool hadDevice = mixer.hasDevice;
    mixer = {};
    if (!hadDevice) return;
    Mix_CloseAudio();
    Mix_Quit();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

bool playMusic(std::string_view file, bool loop) {
    std::string name(file);  // The caller may have passed `currentMusic()`, which stopping clears.
    stopMusic();
    const auto& track = mixer.tracks.get(name, mixer.hasDevice);
    if (!track.playable || (track.data && Mix_PlayMusic(track.data.get(), loop ? kForever : 1) != 0)) return false;
    mixer.music = std::move(name);
    return true;
}

void stopMusic(bool release) {
    if (mixer.hasDevice) Mix_HaltMusic();
    if (release) mixer.tracks.release(mixer.music);
    mixer.music.clear();
    mixer.musicPaused = false;
}

void pauseMusic() {
    if (mixer.hasDevice) Mix_PauseMusic();
    mixer.musicPaused = true;
}

void resumeMusic() {
    if (mixer.hasDevice) Mix_ResumeMusic();
    mixer.musicPaused = false;
}

void preloadMusic(std::string_view file) {
    mixer.tracks.get(file, mixer.hasDevice);
}

bool isMusicPlaying() {
    return !mixer.music.empty() && !mixer.musicPaused && (!mixer.hasDevice || Mix_PlayingMusic() != 0);
}

const std::string& currentMusic() {
    return mixer.music;
}

EffectId playEffect(std::string_view file, bool loop) {
    const auto& effect = mixer.effects.get(file, mixer.hasDevice);
    if (!effect.playable) return EffectId::None;

    const EffectId id{++mixer.effectsStarted};
    mixer.lastEffect = file;
    if (effect.data && (loop || !hasJustStarted(effect.data.get()))) {
        // With every channel busy one more sound would not be heard anyway.
        const int channel = Mix_PlayChannel(kAnyFreeChannel, effect.data.get(), loop ? kForever : 0);
        if (channel >= 0) mixer.playing.at(channel) = {id, SDL_GetTicks64()};
    }
    return id;
}

void stopEffect(EffectId id) {
    if (id == EffectId::None) return;
    for (int channel = 0; channel < kChannels; ++channel) {
        if (mixer.playing[channel].id == id) Mix_HaltChannel(channel);
    }
}

void stopAllEffects() {
    if (mixer.hasDevice) Mix_HaltChannel(kEveryChannel);
}

void pauseAllEffects() {
    if (mixer.hasDevice) Mix_Pause(kEveryChannel);
}

void preloadEffect(std::string_view file) {
    mixer.effects.get(file, mixer.hasDevice);
}
void unloadEffect(std::string_view file) {
    mixer.effects.release(file);
}
const std::string& lastEffect() {
    return mixer.lastEffect;
}

}  // namespace engine::audio
