/*
 * Builds particle settings, either from an XML property list or from presets for rain and snow.
 * For a file, load() reads the text and parse() walks the dictionary's keys, finds each in
 * `kReaders` and hands the node after it to the reader, which writes one member. Members whose
 * keys are absent keep their defaults. The limits on count and life are checked once all keys are
 * read, so their order in the file does not matter.
 */
#include "engine/Particle/ParticleSettings.h"

#include <map>
#include <pugixml.hpp>

#include "base/Within.h"
#include "engine/Files/Files.h"
#include "engine/Files/Measure.h"

namespace engine {
namespace {

constexpr int kMostParticles = 10000;

/// The first or second number of a value that is one number or an array of them; 0 if it has none there.
float number(pugi::xml_node value, bool second = false) {
    // An array is entered at its first `real` child; a lone number is itself the `real` node.
    const auto first = value.child("real") ? value.child("real") : value;
    base::require(std::string_view(first.name()) == "real", "expected a number");
    return files::measure((second ? first.next_sibling("real") : first).text().as_double());
}

void read(pugi::xml_node value, float& target) {
    target = number(value);
}
// Text that is not a number reads as 0, which parse() then rejects for `count`.
void read(pugi::xml_node value, int& target) {
    target = value.text().as_int();
}
// A property list writes a boolean as an element named `true` or `false`, so the name holds the
// value and the text is empty.
void read(pugi::xml_node value, bool& target) {
    target = std::string_view(value.name()) == "true";
}
void read(pugi::xml_node value, std::string& target) {
    target = value.child_value();
}
void read(pugi::xml_node value, Color& target) {
    target = Color::parse(value.child_value());
}
void read(pugi::xml_node value, Vec2& target) {
    target = {number(value), number(value, true)};
}
void read(pugi::xml_node value, ParticleSettings::Range& target) {
    target = {number(value), number(value, true)};
}
// Fills the optional only when its key is present, so an unset one still tells the particle system
// to use its fallback.
template <class T>
void read(pugi::xml_node value, std::optional<T>& target) {
    read(value, target.emplace());
}

// With the member as a template argument, each instance is a plain function of one signature that
// fits the table, and the member's type selects the overload of read().
template <auto Member>
void readMember(pugi::xml_node value, ParticleSettings& settings) {
    read(value, settings.*Member);
}

using Settings = ParticleSettings;
// A new setting needs an entry here, or parse() rejects its key as unknown.
const std::map<std::string_view, void (*)(pugi::xml_node, Settings&)> kReaders{
    {"image", readMember<&Settings::image>},       {"count", readMember<&Settings::count>},
    {"duration", readMember<&Settings::duration>}, {"rate", readMember<&Settings::rate>},
    {"life", readMember<&Settings::life>},         {"area", readMember<&Settings::area>},
    {"angle", readMember<&Settings::angle>},       {"speed", readMember<&Settings::speed>},
    {"gravity", readMember<&Settings::gravity>},   {"size", readMember<&Settings::size>},
    {"endSize", readMember<&Settings::endSize>},   {"stretch", readMember<&Settings::stretch>},
    {"spin", readMember<&Settings::spin>},         {"align", readMember<&Settings::align>},
    {"color", readMember<&Settings::color>},       {"endColor", readMember<&Settings::endColor>},
    {"add", readMember<&Settings::add>},           {"colorSpread", readMember<&Settings::colorSpread>},
    {"trail", readMember<&Settings::trail>},
};

Settings parse(const std::string& text) {
    pugi::xml_document document;
    const auto result = document.load_buffer(text.data(), text.size());
    // Looking up a child of a null node gives another null node, so one check covers a missing
    // `plist` and a missing `dict`.
    const auto dictionary = document.child("plist").child("dict");
    base::require(result && dictionary, "not a property list");
    Settings settings;
    for (const auto key : dictionary.children("key")) {
        const auto reader = kReaders.find(key.child_value());
        base::require(reader != kReaders.end(), "unknown key \"{}\"", key.child_value());
        reader->second(key.next_sibling(), settings);
    }
    // The default emission rate divides by `life.middle`, so it must be above 0.
    base::require(settings.count > 0 && settings.count <= kMostParticles && settings.life.middle > 0,
                  "the count or the life is out of range");
    return settings;
}

}  // namespace

ParticleSettings ParticleSettings::load(std::string_view file) {
    // The file is read inside the callback, so that a failure to read is reported in the same
    // context as a failure to parse.
    return base::within(fmt::format("particles {}", file), [&] { return parse(files::read(file)); });
}

ParticleSettings ParticleSettings::rain(Size area) {
    ParticleSettings rain;
    rain.count = 300;
    rain.speed = {600, 60};
    // Long enough to go twice the height at middle speed: a height of 600 gives 2 seconds, in
    // which even the slowest drop, at 540, covers 1080.
    rain.life = {2 * area.height / rain.speed.middle};
    // A spread to either side of the node, so drops start across 1.3 times the width.
    rain.area = {area.width * 0.65f, 0};
    // Straight down is -90 here; -100 leans to the left.
    rain.angle = {-100, 2};
    rain.size = {6, 2};
    rain.stretch = 6;
    rain.align = true;
    rain.color = {200, 215, 240, 110};
    return rain;
}

ParticleSettings ParticleSettings::snow(Size area) {
    ParticleSettings snow;
    snow.count = 300;
    snow.speed = {100, 45};
    snow.life = {2 * area.height / snow.speed.middle};
    snow.area = {area.width * 0.6f, 0};
    snow.angle = {-90, 14};
    snow.size = {11, 5};
    return snow;
}

}  // namespace engine
