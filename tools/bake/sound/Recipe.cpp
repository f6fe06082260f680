/*
 * Reads one sound block into voices whose notes have absolute times in seconds and pitches in
 * hertz. The heading is taken first, because its tempo converts the beats in which the voice lines
 * are written. Each voice line then becomes one waveform with its own settings and a run of notes
 * laid end to end, and the recipe's length grows to that of its longest voice. Voices run side by
 * side, each counting time from the start of the sound.
 */
#include "tools/bake/sound/Recipe.h"

#include <cmath>

#include "tools/bake/Text.h"
#include "tools/bake/Work.h"

namespace bake {
namespace {

// Also the default tempo, at which a beat lasts one second.
constexpr double kSecondsPerMinute = 60;
constexpr double kMaxSeconds = 300;

const std::map<std::string_view, Wave> kWaves = {{"sine", Wave::Sine},
                                                 {"triangle", Wave::Triangle},
                                                 {"square", Wave::Square},
                                                 {"saw", Wave::Saw},
                                                 {"noise", Wave::Noise}};

double parsePitch(std::string_view text) {
    // A plain positive number is already in hertz; anything else must be a note name with its
    // octave.
    if (const auto hertz = tryNumber(text); hertz > 0) return *hertz;

    // A letter's position is its distance from C in semitones: C is 0, E 4, F 5, A 9 and B 11. The
    // spaces stand for the black keys.
    constexpr std::string_view kScale = "C D EF G A B";
    const auto letter = text.size() < 2 ? text.npos : kScale.find(text[0]);
    base::require(letter != text.npos, "\"{}\" is not a pitch", text);
    const int accidental = text[1] == '#' ? 1 : text[1] == 'b' ? -1 : 0;
    const double octave = toNumber(text.substr(accidental == 0 ? 1 : 2));
    // A4 gives 0 and so 440 Hz. Bb3 gives -12 + 11 - 1 - 9 = -11, about 233 Hz.
    const double semitonesAboveA4 = (octave - 4) * 12 + static_cast<int>(letter) + accidental - 9;
    return 440 * std::exp2(semitonesAboveA4 / 12);
}

/// Adds the notes of one word at `start` and returns its length.
double addNotes(Voice& voice, std::string_view word, double start, double step, double secondsPerBeat) {
    // In "C4+E4>G4:2" two tones start together and last two beats, the second gliding from E4 to
    // G4. Without a length the word lasts one step, and "-" is a rest that only moves time on.
    const auto fields = split(word, ':');
    const double length = (fields.size() > 1 ? toNumber(fields[1]) : step) * secondsPerBeat;
    base::require(length > 0, "\"{}\" has no length", word);
    if (fields[0] == "-") return length;
    for (const std::string& tone : split(fields[0], '+')) {
        const auto pitches = split(tone, '>');
        // A tone without a glide has one pitch, which is then both front and back.
        voice.notes.push_back({start, length, parsePitch(pitches.front()), parsePitch(pitches.back())});
    }
    return length;
}

void addVoice(Recipe& recipe, Arguments arguments, double secondsPerBeat) {
    base::require(arguments.words.size() == 2 && kWaves.contains(arguments.words[0]), "expected: WAVE NOTES");
    Voice voice{.wave = kWaves.at(arguments.words[0])};
    voice.gain = arguments.takeNumber("gain", voice.gain);
    voice.attack = arguments.takeNumber("attack", voice.attack);
    voice.decay = arguments.takeNumber("decay", voice.decay);
    voice.release = arguments.takeNumber("release", voice.release);
    voice.lowpass = arguments.takeNumber("lowpass", voice.lowpass);
    voice.vibrato = arguments.takeNumber("vibrato", voice.vibrato);
    double time = arguments.takeNumber("at", 0) * secondsPerBeat;
    const double step = arguments.takeNumber("step", 1);
    const double repeats = arguments.takeNumber("repeat", 1);
    // Comes after the last option is taken, so that whatever remains is one the voice does not
    // know.
    arguments.requireNoOptions();
    base::require(time >= 0 && voice.release >= 0, "a time is negative");

    // A fractional count rounds up, so 2.5 plays three rounds; 0 leaves the voice without notes.
    for (int round = 0; round < repeats; ++round) {
        for (const std::string& word : splitWords(arguments.words[1])) {
            time += addNotes(voice, word, time, step, secondsPerBeat);
        }
        // Checked after each round, so a large repeat count fails as soon as the voice passes the
        // limit.
        base::require(time <= kMaxSeconds, "longer than {} seconds", kMaxSeconds);
    }
    // Rests count towards the length, but the release of the last note does not.
    recipe.length = std::max(recipe.length, time);
    recipe.voices.push_back(std::move(voice));
}

}  // namespace

Recipe::Recipe(const Line& block) {
    const double tempo = within(block.origin, [&] {
        Arguments arguments(block.words);
        base::require(arguments.words.size() == 2 && arguments.words[0] == "sound" && !block.body.empty(),
                      "expected: sound NAME, with its voices indented below");
        names = split(arguments.words[1], ',');
        echo = arguments.takeNumber("echo", 0);
        loops = arguments.takeNumber("loop", 0) != 0;
        const double beatsPerMinute = arguments.takeNumber("tempo", kSecondsPerMinute);
        arguments.requireNoOptions();
        base::require(beatsPerMinute > 0 && echo >= 0, "the tempo or the echo is out of range");
        return beatsPerMinute;
    });
    for (const Line& line : block.body) {
        // Each voice runs under its own line's origin, not the heading's. A tempo of 120 makes a
        // beat 0.5 seconds.
        within(line.origin, [&] { addVoice(*this, Arguments(line.words), kSecondsPerMinute / tempo); });
    }
}

}  // namespace bake
