#pragma once

#include <string>
#include <vector>

#include "tools/bake/Script.h"

namespace bake {

enum class Wave { Sine, Triangle, Square, Saw, Noise };

/// Times are in seconds and pitches in hertz.
struct Note {
    double start = 0;
    double length = 0;
    double fromPitch = 0;
    double toPitch = 0;
};

/// Notes that share one timbre.
struct Voice {
    Wave wave = Wave::Sine;
    std::vector<Note> notes;
    double gain = 0.5;
    double attack = 0.004;
    double decay = 0;  ///< The time in which a note fades to about a third; 0 holds it.
    double release = 0.03;
    double lowpass = 0;  ///< 0 is none.
    double vibrato = 0;  ///< In semitones.
};

/// One `sound` block of a recipe file; see docs/content.md.
struct Recipe {
    /// Throws an error that names the line at fault.
    explicit Recipe(const Line& block);

    std::vector<std::string> names;
    std::vector<Voice> voices;
    double length = 0;  ///< To the end of the last note or rest.
    double echo = 0;
    bool loops = false;
};

}  // namespace bake
