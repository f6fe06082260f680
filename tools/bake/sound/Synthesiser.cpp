/*
 * Renders a recipe to mono samples and encodes samples as MP3. Each note gets its own oscillator,
 * whose output passes through two low-pass stages and an envelope before it is added to a shared
 * mix. Echo is applied to the whole mix, then a looping sound has its tail folded back onto its
 * start, and soft limiting comes last. That order matters: the echo's tail must exist before it
 * can be folded, and folding can raise levels that the limiter then has to hold.
 */
#include "tools/bake/sound/Synthesiser.h"

#include <lame/lame.h>

#include <cmath>
#include <memory>
#include <mutex>
#include <numbers>

#include "base/Error.h"
#include "base/Random.h"

namespace bake {
namespace {

constexpr double kTurn = 2 * std::numbers::pi;
constexpr double kVibratoHertz = 5.5;
// The share by which a pitch rises in one semitone, 2^(1/12) - 1. Vibrato uses it as a straight
// line, which is close for small depths.
constexpr double kSemitone = 0.0595;
constexpr float kEchoFeedback = 0.28F;
// The fourth echo is down to 0.28^4, about 0.006 of the original, and the mix is lengthened only
// that far.
constexpr int kAudibleEchoes = 4;
constexpr int kKilobitsPerSecond = 80;

std::size_t toSamples(double seconds) {
    return static_cast<std::size_t>(std::lround(seconds * kSampleRate));
}

/// The share of the gap to its input that a one-pole low-pass filter closes in each sample.
double smoothing(double cutoff) {
    // A cutoff of 1000 Hz gives 1 - exp(-0.196), about 0.18.
    return 1 - std::exp(-kTurn * cutoff / kSampleRate);
}

/// One note's waveform, a sample at a time.
class Oscillator {
public:
    Oscillator(Wave wave, std::uint64_t seed) : wave_(wave), random_(seed) {}

    double next(double pitch) {
        phase_ += pitch / kSampleRate;
        // Phase is counted in turns and kept from 0 up to 1, so the shapes below can be written
        // directly in terms of it.
        phase_ -= std::floor(phase_);
        switch (wave_) {
            case Wave::Sine: return std::sin(kTurn * phase_);
            case Wave::Triangle: return 4 * std::abs(phase_ - 0.5) - 1;
            case Wave::Square: return phase_ < 0.5 ? 1 : -1;
            case Wave::Saw: return 2 * phase_ - 1;
            case Wave::Noise: break;
        }
        // Filtering takes power away; dull noise is raised again to be about as loud as bright noise.
        const double share = smoothing(pitch);
        // For noise the pitch is the cutoff of the filter, not a tone. A share of 0.18 is raised
        // by about 3.2, so single samples can go beyond 1.
        noise_ += (random_.real(-1, 1) - noise_) * share;
        return noise_ * std::sqrt((2 - share) / share);
    }

private:
    Wave wave_;
    base::Random random_;
    double phase_ = 0;
    double noise_ = 0;
};

double envelope(const Voice& voice, const Note& note, double time) {
    // An attack of 0 skips the division and starts at full level.
    double level = time < voice.attack ? time / voice.attack : 1;
    if (voice.decay > 0) level *= std::exp(-time / voice.decay);
    // Falls in a straight line to silence at the end of the release. With a release of 0, mixIn
    // stops before time passes the length, so this is not reached.
    if (time > note.length) level *= 1 - (time - note.length) / voice.release;
    return level;
}

void mixIn(std::vector<float>& mix, const Voice& voice, const Note& note) {
    const std::size_t first = toSamples(note.start);
    const std::size_t count = toSamples(note.length + voice.release);
    // A release may run past the end of the recipe, so the mix grows to hold it.
    if (mix.size() < first + count) mix.resize(first + count);

    // The start sample as seed makes noise repeat from bake to bake, yet vary between notes that
    // start at different samples.
    Oscillator oscillator(voice.wave, first);
    // A constant ratio per sample makes the glide even to the ear: 440 to 880 Hz passes 622 Hz
    // halfway. It needs a positive length and positive pitches, which the recipe parser ensures.
    const double glide = std::pow(note.toPitch / note.fromPitch, 1 / (note.length * kSampleRate));
    // A share of 1 makes both stages pass their input unchanged.
    const double share = voice.lowpass > 0 ? smoothing(voice.lowpass) : 1;
    double pitch = note.fromPitch;
    double firstPole = 0;
    double secondPole = 0;
    for (std::size_t index = 0; index < count; ++index) {
        const double time = static_cast<double>(index) / kSampleRate;
        if (time < note.length) pitch *= glide;
        const double waver =
            voice.vibrato == 0 ? 0 : voice.vibrato * kSemitone * std::sin(kTurn * kVibratoHertz * time);
        firstPole += (oscillator.next(pitch * (1 + waver)) - firstPole) * share;
        secondPole += (firstPole - secondPole) * share;
        mix[first + index] += static_cast<float>(secondPole * voice.gain * envelope(voice, note, time));
    }
}

void addEcho(std::vector<float>& mix, std::size_t delay) {
    mix.resize(mix.size() + kAudibleEchoes * delay);
    // Going forwards in place feeds each echo into the next, at 0.28, 0.078, 0.022 and so on.
    for (std::size_t index = delay; index < mix.size(); ++index) mix[index] += mix[index - delay] * kEchoFeedback;
}

void wrapRound(std::vector<float>& mix, std::size_t period) {
    // Releases and echoes past the end sound over the beginning, as they would when the loop comes
    // round. The period must not be 0.
    for (std::size_t index = period; index < mix.size(); ++index) mix[index % period] += mix[index];
    mix.resize(period);
}

}  // namespace

std::vector<float> synthesise(const Recipe& recipe) {
    // At least one sample, so that an empty recipe still gives wrapRound a period and the encoder
    // some input.
    const std::size_t length = std::max<std::size_t>(1, toSamples(recipe.length));
    std::vector<float> mix(length);
    for (const Voice& voice : recipe.voices) {
        for (const Note& note : voice.notes) mixIn(mix, voice, note);
    }
    if (recipe.echo > 0) addEcho(mix, toSamples(recipe.echo));
    if (recipe.loops) wrapRound(mix, length);
    // Loud passages are rounded off rather than clipped.
    for (float& sample : mix) sample = std::tanh(sample);
    return mix;
}

std::string encodeMp3(const std::vector<float>& samples) {
    // LAME fills shared tables whenever an encoder starts.
    static std::mutex lameInUse;
    const std::scoped_lock lock(lameInUse);

    // Closes the encoder on every way out, including a failed check.
    const std::unique_ptr<lame_global_flags, int (*)(lame_global_flags*)> encoder(lame_init(), lame_close);
    lame_set_in_samplerate(encoder.get(), kSampleRate);
    lame_set_num_channels(encoder.get(), 1);
    lame_set_brate(encoder.get(), kKilobitsPerSecond);
    base::require(lame_init_params(encoder.get()) >= 0, "the MP3 encoder does not start");

    // The worst case that LAME documents, and as much again for the flush.
    constexpr std::size_t kSpareBytes = 2 * 7200;
    std::string mp3(samples.size() * 5 / 4 + kSpareBytes, '\0');
    auto* bytes = reinterpret_cast<unsigned char*>(mp3.data());
    const auto room = static_cast<int>(mp3.size());
    // With one channel LAME reads only the left buffer, so the same samples serve for both.
    const int body = lame_encode_buffer_ieee_float(encoder.get(), samples.data(), samples.data(),
                                                   static_cast<int>(samples.size()), bytes, room);
    base::require(body >= 0, "the MP3 encoder failed with {}", body);
    // The encoder holds back its last samples; the flush writes them straight after the body.
    const int tail = lame_encode_flush(encoder.get(), bytes + body, room - body);
    base::require(tail >= 0, "the MP3 encoder failed with {}", tail);
    // The first frame tells players how much padding to skip, which lets music loop without a gap.
    lame_get_lametag_frame(encoder.get(), bytes, body + tail);
    mp3.resize(body + tail);
    return mp3;
}

}  // namespace bake
