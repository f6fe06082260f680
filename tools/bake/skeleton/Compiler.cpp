/*
 * Compiles an authored skeleton into numbered bones and images, with tracks of absolute values.
 * compileSkeleton builds a Rig from the parts, compiles animations and skins against it, and bakes
 * the Rig last, because both may still add images to it. Within an animation, addTracks finds the
 * bones and channels, parseKeys works out the values, and baked() writes the result.
 * outlineSkeleton takes the same path after dropping most of the motion.
 */
#include "tools/bake/skeleton/Compiler.h"

#include <algorithm>
#include <map>

#include "base/Within.h"
#include "tools/bake/Text.h"
#include "tools/bake/skeleton/Rig.h"

namespace bake {
namespace {

using base::Json;

/// The authors' short names for the engine's curves.
const std::map<std::string, std::string> kEases{
    {"linear", "linear"},   {"step", "step"},        {"in", "quadIn"},
    {"out", "quadOut"},     {"inOut", "sineInOut"},  {"backIn", "backIn"},
    {"backOut", "backOut"}, {"bounce", "bounceOut"}, {"elastic", "elasticOut"},
};
// An animation's other keys are all read as PART.channel.
constexpr std::string_view kAnimationSettings[] = {"events", "duration", "like", "with", "cyclic"};
constexpr std::string_view kSkeletonKeys[] = {"parts", "animations", "skins", "scale"};

/// How a keyframe's value meets the setup pose.
enum class Blend { Add, Multiply, Replace };

/// What an author's channel drives: `count` numbers of the pose from `first` on, written as `words` words.
struct Channel {
    std::string_view name;
    PoseValue first;
    int count;
    std::size_t words;
    Blend blend;
};

// Components are counted on from `first`, so PoseValue must keep x and y, the two scales, and red,
// green and blue next to each other in that order. "scale" has two components but one word, so one
// number drives both, while "move" takes a word for each.
constexpr Channel kChannels[] = {
    {"x", kX, 1, 1, Blend::Add},
    {"y", kY, 1, 1, Blend::Add},
    {"move", kX, 2, 2, Blend::Add},
    {"rotate", kRotation, 1, 1, Blend::Add},
    {"scale", kScaleX, 2, 1, Blend::Multiply},
    {"scaleX", kScaleX, 1, 1, Blend::Multiply},
    {"scaleY", kScaleY, 1, 1, Blend::Multiply},
    {"color", kRed, 3, 1, Blend::Replace},
    {"opacity", kOpacity, 1, 1, Blend::Replace},
    {"image", kImage, 1, 1, Blend::Replace},
};

// The value is absolute once parseKeys has met it with the setup pose. The ease keeps the author's
// name until baked() translates it.
struct Key {
    double time;
    double value;
    std::string ease;
};

// The delay is the lag of a part's copy. A period of 0 marks a track that doesn't repeat.
struct Track {
    std::vector<Key> keys;
    double delay = 0;
    double period = 0;
};

struct Event {
    double time;
    std::string name;
    std::string text;
};

struct Animation {
    /// By the place of the driven number in the whole pose.
    std::map<int, Track> tracks;
    std::vector<Event> events;
    double duration = 0;
};

using Animations = std::map<std::string, Animation>;

/// The pieces between the separators, without empty ones.
std::vector<std::string> piecesOf(std::string_view text, char separator) {
    auto pieces = split(text, separator);
    std::erase(pieces, "");
    return pieces;
}

// The first word is the time, so values start at words[1]: in "0.5 10 20" for "move", x gets 10
// and y gets 20.
double keyValue(Rig& rig, const Channel& channel, int component, const std::vector<std::string>& words) {
    if (channel.first == kImage) return rig.imageNumber(words[1]);
    if (channel.first == kRed) return parseSkeletonColor(words[1])[component];
    return toNumber(words[channel.words == 1 ? 1 : 1 + component]);
}

// With a setup x of 5, the text "0.2 10" gives two keys: 5 at time 0 and 15 at 0.2. With a setup
// scale of 2, "0.2 1.5" gives 3 at 0.2.
std::vector<Key> parseKeys(Rig& rig, const Channel& channel, int component, double setup, const std::string& text) {
    std::vector<Key> keys;
    for (const std::string& keyframe : piecesOf(text, ',')) {
        const auto words = piecesOf(keyframe, ' ');
        const bool hasEase = words.size() == channel.words + 2;
        base::require(hasEase || words.size() == channel.words + 1, "\"{}\" is not TIME VALUE [EASE]", keyframe);
        Key key{toNumber(words[0]), keyValue(rig, channel, component, words), hasEase ? words.back() : "linear"};
        base::require(kEases.contains(key.ease), "unknown ease \"{}\"", key.ease);
        // Equal times are allowed, which makes a jump possible. The first key may not lie before
        // 0.
        base::require(key.time >= (keys.empty() ? 0 : keys.back().time), "time runs backwards in \"{}\"", text);
        // Image numbers are only places in a list: halfway between images 2 and 6 lies an
        // unrelated one, so the author's ease is overridden.
        if (channel.first == kImage) key.ease = "step";
        if (channel.blend == Blend::Add) key.value += setup;
        if (channel.blend == Blend::Multiply) key.value *= setup;
        keys.push_back(std::move(key));
    }
    // The track starts from the setup pose when the author gives no key at 0. This also means that
    // a track has at least one key, on which lastMoment relies.
    if (keys.empty() || keys.front().time > 0) keys.insert(keys.begin(), {0, setup, "linear"});
    return keys;
}

void addTracks(Animation& animation, Rig& rig, const std::string& target, const std::string& keys) {
    // Only the last dot separates the channel, and several parts may stand before it: "armL
    // armR.rotate" gives both the same keys.
    const std::size_t dot = target.rfind('.');
    const auto* channel = std::ranges::find(kChannels, target.substr(dot + 1), &Channel::name);
    base::require(dot != target.npos && channel != std::end(kChannels), "\"{}\" is not PART.channel", target);
    for (const std::string& part : piecesOf(target.substr(0, dot), ' ')) {
        for (const auto& [bone, lag] : rig.instancesOf(part)) {
            for (int component = 0; component < channel->count; ++component) {
                const auto value = static_cast<PoseValue>(channel->first + component);
                // Assignment replaces a track that came through "like", along with its delay and
                // period.
                animation.tracks[bone * kPoseValues + value] = {
                    parseKeys(rig, *channel, component, rig.setupValue(bone, value), keys), lag};
            }
        }
    }
}

std::vector<Event> parseEvents(const std::string& text) {
    std::vector<Event> events;
    for (const std::string& event : piecesOf(text, ';')) {
        const auto words = piecesOf(event, ' ');
        base::require(words.size() == 2 || words.size() == 3, "\"{}\" is not TIME NAME [TEXT]", event);
        events.push_back({toNumber(words[0]), words[1], words.size() == 3 ? words[2] : ""});
    }
    // lastMoment and the check against the duration take the last event for the latest. The stable
    // sort keeps events of the same time in the order written.
    std::ranges::stable_sort(events, {}, &Event::time);
    return events;
}

// A copy that lags ends later: keys up to 0.5 with a delay of 0.2 last until 0.7. In a repeating
// track the delay doesn't count towards the length.
double lastMoment(const Animation& animation, bool cyclic) {
    double last = animation.events.empty() ? 0 : animation.events.back().time;
    for (const auto& [value, track] : animation.tracks) {
        last = std::max(last, track.keys.back().time + (cyclic || track.period > 0 ? 0 : track.delay));
    }
    return last;
}

// Only animations already compiled can be found, so "like" and "with" must point backwards in the
// source and can't form a circle.
const Animation& earlier(const Animations& animations, const Json& name) {
    const auto found = animations.find(name.text());
    base::require(found != animations.end(), "no animation {} comes before it", name.text());
    return found->second;
}

// The steps build on each other: the model from "like" is copied first, the animation's own keys
// and events replace parts of it, the duration follows from both, and the tracks from "with" come
// last.
Animation compileAnimation(const Json& source, Rig& rig, const Animations& others) {
    Animation animation = source.contains("like") ? earlier(others, source["like"]) : Animation{};
    for (const auto& [key, value] : source.members()) {
        if (!std::ranges::count(kAnimationSettings, key)) addTracks(animation, rig, key, value.text());
    }
    if (source.contains("events")) animation.events = parseEvents(source["events"].text());

    const bool cyclic = source["cyclic"].booleanOr(false);
    // Without a stated duration the animation lasts at least as long as its model, and longer if
    // its own keys or events do.
    animation.duration = source["duration"].numberOr(std::max(animation.duration, lastMoment(animation, cyclic)));
    base::require(animation.events.empty() || animation.events.back().time <= animation.duration,
                  "an event comes after the end");
    if (cyclic) {
        for (auto& [value, track] : animation.tracks) track.period = animation.duration;
    }
    if (source.contains("with")) {
        // These tracks repeat at the length of the animation they come from, not of this one.
        // try_emplace fills in only the values that this animation doesn't drive itself, and since
        // the duration is already set, they don't lengthen it.
        const Animation& beneath = earlier(others, source["with"]);
        for (auto [value, track] : beneath.tracks) {
            track.period = beneath.duration;
            animation.tracks.try_emplace(value, track);
        }
    }
    return animation;
}

Json baked(const Animation& animation) {
    Json tracks = Json::array();
    for (const auto& [value, track] : animation.tracks) {
        Json keys = Json::array();
        for (const Key& key : track.keys) keys.push(Json::array({key.time, key.value, kEases.at(key.ease)}));
        Json& entry = tracks.push(Json::object({{"value", value}, {"keys", keys}}));
        if (track.delay > 0) entry.set("delay", track.delay);
        if (track.period > 0) entry.set("period", track.period);
    }
    Json events = Json::array();
    for (const Event& event : animation.events) events.push(Json::array({event.time, event.name, event.text}));
    return Json::object({{"duration", animation.duration}, {"events", events}, {"tracks", tracks}});
}

Json compileAnimations(const Json& sources, Rig& rig) {
    Animations animations;
    Json result = Json::object();
    for (const auto& [names, source] : sources.members()) {
        const Animation animation =
            base::within("animation " + names, [&] { return compileAnimation(source, rig, animations); });
        // A key such as "idle stand" is compiled once and stored under both names, so later
        // animations can refer to either.
        for (const std::string& name : piecesOf(names, ' ')) result.set(name, baked(animations[name] = animation));
    }
    return result;
}

Json compileSkins(const Json& sources, Rig& rig) {
    Json skins = Json::object();
    for (const auto& [name, images] : sources.members()) {
        Json& skin = skins.set(name, Json::array());
        for (const auto& [part, image] : images.members()) {
            // A part with copies gets an entry for each of them, so that a skin changes them all.
            for (const auto& instance : rig.instancesOf(part)) {
                skin.push(Json::array({instance.bone, rig.imageNumber(image.text())}));
            }
        }
    }
    return skins;
}

}  // namespace

Json compileSkeleton(const SkeletonSource& source) {
    return base::within(fmt::format("{}: skeleton {}", source.file, source.name), [&] {
        for (const auto& member : source.body.members()) {
            base::require(std::ranges::count(kSkeletonKeys, member.key), "unknown key \"{}\"", member.key);
        }
        Rig rig(source.body["parts"]);
        Json animations = compileAnimations(source.body["animations"], rig);
        Json skins = compileSkins(source.body["skins"], rig);
        Json result = rig.baked();
        result.set("scale", source.body["scale"].numberOr(1));
        result.set("skins", std::move(skins));
        result.set("animations", std::move(animations));
        return result;
    });
}

// Taken by value, because the animations in the body are replaced before compiling.
Json outlineSkeleton(SkeletonSource source) {
    Json animations = Json::object();
    for (const auto& [name, animation] : source.body["animations"].members()) {
        Json& kept = animations.set(name, Json::object());
        for (const auto& [key, value] : animation.members()) {
            // "like" stays because events can be inherited through it, and image channels stay so
            // that their images are listed. A stated "duration" is dropped, so an outline's
            // duration comes from the events and keys that are left.
            if (key == "events" || key == "like" || key.ends_with(".image")) kept.set(key, value);
        }
    }
    source.body.set("animations", std::move(animations));
    return compileSkeleton(source);
}

}  // namespace bake
