/*
 * Reads skeletons from JSON, checks them, and keeps one shared copy for each short file name.
 * `parse` takes images and bones first, because slots, skins and tracks are checked against their
 * numbers. A check that fails throws, and `load` turns the error into an empty skeleton marked as
 * broken. The checks matter later, since posing and playing index into this data without testing
 * again. `valueAt` samples a track while an animation plays.
 */
#include "engine/Skeleton/SkeletonData.h"

#include <algorithm>
#include <cmath>

#include "base/Error.h"
#include "engine/Files/Files.h"
#include "engine/Files/Measure.h"

namespace engine {
namespace {

using base::Json;

/// A shorter loop would cycle without bound within one frame; a longer animation would seem never to complete.
constexpr double kShortestDuration = 1e-3;
constexpr double kLongestDuration = 600;

// A static inside the function is built on first use, so it does not depend on the order in which
// other statics are set up.
SkeletonData::ByName<std::shared_ptr<const SkeletonData>>& cache() {
    static SkeletonData::ByName<std::shared_ptr<const SkeletonData>> skeletons;
    return skeletons;
}

float real(const Json& value) {
    return files::measure(value.numberOr(0));
}

/// An index below `count`, or the -1 that stands for none.
int indexOrNone(const Json& value, std::size_t count) {
    const std::int64_t index = value.integer();
    // Compared in 64 bits before narrowing, so a huge number cannot wrap into the valid range.
    // With a `count` of 0 only -1 passes.
    base::require(index >= -1 && index < static_cast<std::int64_t>(count), "index {} is out of range", index);
    return static_cast<int>(index);
}

std::size_t index(const Json& value, std::size_t count) {
    const int found = indexOrNone(value, count);
    base::require(found >= 0, "an index is negative");
    return static_cast<std::size_t>(found);
}

SkeletonData::Slot readSlot(const Json& json, const SkeletonData& data) {
    SkeletonData::Slot slot;
    slot.bone = index(json["bone"], data.bones.size());
    slot.anchor = {real(json["anchor"].at(0)), real(json["anchor"].at(1))};
    if (const Json* size = json.find("size")) slot.size = Size{real(size->at(0)), real(size->at(1))};
    slot.additive = json["add"].booleanOr(false);
    for (const auto& [name, image] : json["attachments"].members()) {
        // An attachment may name -1, which shows nothing.
        slot.attachments[name] = indexOrNone(image, data.images.size());
    }
    return slot;
}

// The target is checked against the length of the whole pose: three bones make 30 numbers, so 0 to
// 29 are allowed.
SkeletonAnimation::Track readTrack(const Json& json, std::size_t poseSize) {
    SkeletonAnimation::Track track{index(json["value"], poseSize), real(json["delay"]), real(json["period"]), {}};
    for (const Json& key : json["keys"].items()) {
        const std::string& curve = key.at(2).text();
        track.keys.push_back(
            {real(key.at(0)), real(key.at(1)), curve == "step" ? std::nullopt : std::optional(parseEase(curve))});
    }
    // `valueAt` relies on both: its binary search needs sorted times, and it reads a key without
    // asking whether there is one. Equal times are allowed.
    base::require(!track.keys.empty() && std::ranges::is_sorted(track.keys, {}, &SkeletonAnimation::Key::time),
                  "a track's keys are missing or out of order");
    return track;
}

SkeletonAnimation readAnimation(const Json& json, std::size_t poseSize) {
    SkeletonAnimation animation;
    animation.duration = json["duration"].number();
    base::require(
        animation.duration == 0 || (animation.duration >= kShortestDuration && animation.duration <= kLongestDuration),
        "a duration is out of range");
    for (const Json& track : json["tracks"].items()) animation.tracks.push_back(readTrack(track, poseSize));
    for (const Json& event : json["events"].items()) {
        animation.events.push_back({event.at(0).number(), event.at(1).text(), event.at(2).text()});
    }
    // Whoever waits for an event that is never reached would wait for ever.
    const auto& events = animation.events;
    // `passEvents` stops at the first event that lies ahead, so one out of order would hold back
    // those behind it. An event exactly at the end is allowed and comes before `Complete`.
    base::require(std::ranges::is_sorted(events, {}, &SkeletonAnimation::Event::time) &&
                      (events.empty() || events.back().time <= animation.duration),
                  "an animation's events are out of order or come after its end");
    return animation;
}

}  // namespace

float SkeletonAnimation::Track::valueAt(float time) const {
    time -= delay;
    // With a delay of 0.5 and a period of 2, time 5 becomes 4.5 and then 0.5. Rounding down also
    // wraps times before the delay: time 0 becomes -0.5 and then 1.5.
    if (period > 0) time -= period * std::floor(time / period);
    // Finds the first key after the moment, so a key counts as reached at its exact time. Before
    // the first key its value holds, and after the last key that one's.
    const auto next = std::ranges::upper_bound(keys, time, {}, &Key::time);
    if (next == keys.begin()) return next->value;
    const Key& previous = *std::prev(next);
    if (next == keys.end() || !next->curve) return previous.value;
    // The divisor is above 0, as `next` lies after the moment and `previous` does not. Between
    // keys at 1 and 3, time 2.5 puts 0.75 into the curve.
    return mix(previous.value, next->value, ease(*next->curve, (time - previous.time) / (next->time - previous.time)));
}

SkeletonData SkeletonData::parse(const Json& json) {
    SkeletonData data;
    base::require(json["animations"].isObject(), "it has no animations");
    data.scale = files::measure(json["scale"].numberOr(1));
    for (const Json& image : json["images"].items()) data.images.push_back(image.text());
    for (const Json& bone : json["bones"].items()) {
        // The parent is checked against the bones read so far, so it is an earlier bone or none.
        // That rules out cycles and is what lets `Figure::place` work in one pass.
        data.bones.push_back({bone["name"].text(), indexOrNone(bone["parent"], data.bones.size())});
        for (std::size_t value = 0; value < pose::kPerBone; ++value) {
            // Keeps the pose at exactly `kPerBone` numbers for each bone. The image is not checked
            // here; `Figure::frameOf` tests its range.
            data.setupPose.push_back(real(bone["pose"].at(value)));
        }
    }
    for (const Json& slot : json["slots"].items()) data.slots.push_back(readSlot(slot, data));
    for (const auto& [name, entries] : json["skins"].members()) {
        Skin& skin = data.skins[name];
        for (const Json& entry : entries.items()) {
            skin[index(entry.at(0), data.bones.size())] = indexOrNone(entry.at(1), data.images.size());
        }
    }
    for (const auto& [name, animation] : json["animations"].members()) {
        data.animations[name] = readAnimation(animation, data.setupPose.size());
    }
    return data;
}

std::shared_ptr<const SkeletonData> SkeletonData::load(std::string_view file) {
    // The reference stays valid while the file is read, since a map does not move its entries on
    // insertion.
    auto& cached = cache()[std::string(files::shortName(file))];
    if (cached) return cached;
    SkeletonData data;
    try {
        // If this throws, `data` is still empty, so nothing half read gets out.
        data = parse(Json::parse(files::read(file), file));
    } catch (const base::Error& error) {
        base::report("skeleton {}: {}", file, error.what());
        data.broken = true;
    }
    data.file = file;
    // A broken skeleton is cached too, which is why its error is reported once and not at each
    // load.
    return cached = std::make_shared<const SkeletonData>(std::move(data));
}

void SkeletonData::clearCache() {
    cache().clear();
}

// The result also serves as the index into a figure's placed bones.
std::optional<std::size_t> SkeletonData::findBone(std::string_view name) const {
    const auto found = std::ranges::find(bones, name, &Bone::name);
    if (found == bones.end()) return std::nullopt;
    return static_cast<std::size_t>(found - bones.begin());
}

}  // namespace engine
