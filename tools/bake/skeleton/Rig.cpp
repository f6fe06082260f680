/*
 * Builds the numbered bones, slots and images of a skeleton from its parts. The constructor takes
 * the parts in order: place() appends a part's bones, after its parent's, and slotOf() then
 * describes one slot for each instance. Bones therefore stand parents first, while slots keep the
 * order of the parts. Images are numbered as they are first named, also by callers after
 * construction, so baked() has to come after the last of those calls.
 */
#include "tools/bake/skeleton/Rig.h"

#include <algorithm>
#include <charconv>

#include "base/Error.h"

namespace bake {
namespace {

using base::Json;

constexpr std::string_view kPartKeys[] = {"parent",      "image",  "at",    "rotate",  "scale",
                                          "anchor",      "size",   "color", "opacity", "add",
                                          "attachments", "copies", "turn",  "step",    "lag"};

/// A pair, written as such or as one number for both.
std::array<double, 2> pairOr(const Json& value, double fallback) {
    // [3, 4] gives 3 and 4, a plain 2 gives 2 and 2, and a missing value gives the fallback twice.
    if (value.isArray()) return {value.at(0).number(), value.at(1).number()};
    return {value.numberOr(fallback), value.numberOr(fallback)};
}

}  // namespace

std::array<double, 3> parseSkeletonColor(std::string_view text) {
    unsigned rgb = 0;
    const char* end = text.data() + text.size();
    // The parse must stop exactly at the end, or "#12345g" would pass with only five digits read.
    base::require(text.size() == 7 && text[0] == '#' && std::from_chars(text.data() + 1, end, rgb, 16).ptr == end,
                  "\"{}\" is not a colour", text);
    // "#ff8000" gives 1, about 0.502 and 0.
    return {(rgb >> 16) / 255.0, (rgb >> 8 & 0xff) / 255.0, (rgb & 0xff) / 255.0};
}

Rig::Rig(const Json& parts) {
    for (const auto& [name, part] : parts.members()) {
        for (const auto& member : part.members()) {
            base::require(std::ranges::count(kPartKeys, member.key), "part {}: unknown key \"{}\"", name, member.key);
        }
        place(parts, name, 0);
        for (const Instance& instance : instancesOf(name)) slots_.push_back(slotOf(part, instance.bone));
    }
}

void Rig::place(const Json& parts, const std::string& name, std::size_t depth) {
    // A part may already have been placed as the parent of an earlier one.
    if (instances_.contains(name)) return;
    base::require(parts.contains(name), "there is no part {}", name);
    // A chain without a loop is no longer than the number of parts. If two parts name each other,
    // the third call arrives with depth 2 and fails here.
    base::require(depth < parts.size(), "part {} is its own ancestor", name);
    const Json& part = parts[name];

    int parent = -1;
    if (const Json* parentName = part.find("parent")) {
        place(parts, parentName->text(), depth + 1);
        // A child hangs on one bone, the parent's first instance, so the parent must have just
        // one.
        base::require(!parts[parentName->text()].contains("copies"), "{} hangs on a part with copies", name);
        parent = instancesOf(parentName->text()).front().bone;
    }

    // The entry is made only after the parent is placed. Made sooner, it would trigger the early
    // return above and hide a loop.
    auto& instances = instances_[name];
    if (!part.contains("copies")) {
        instances.push_back({append(boneOf(name, part, parent))});
        return;
    }
    const auto [stepX, stepY] = pairOr(part["step"], 0);
    for (int copy = 0; copy < part["copies"].integer(); ++copy) {
        // Each copy gets a frame of its own, so that the same keys move every copy along its own axes.
        Bone frame{.name = "", .parent = parent};
        // With a step of [10, 0], a turn of 30 and a lag of 0.1, copy 2 has its frame at x 20,
        // turned by 60, and its tracks start 0.2 late. Copy 0 stays where the part itself would
        // be.
        frame.pose[kX] = copy * stepX;
        frame.pose[kY] = copy * stepY;
        frame.pose[kRotation] = copy * part["turn"].numberOr(0);
        instances.push_back({append(boneOf(name, part, append(frame))), copy * part["lag"].numberOr(0)});
    }
}

Rig::Bone Rig::boneOf(const std::string& name, const Json& part, int parent) {
    const auto [x, y] = pairOr(part["at"], 0);
    const auto [scaleX, scaleY] = pairOr(part["scale"], 1);
    const auto [red, green, blue] = parseSkeletonColor(part["color"].textOr("#ffffff"));
    const double image = imageNumber(part["image"].textOr("-"));
    // The pose is filled by position, so this order must match PoseValue.
    return {name,
            parent,
            {x, y, part["rotate"].numberOr(0), scaleX, scaleY, red, green, blue, part["opacity"].numberOr(1), image}};
}

Json Rig::slotOf(const Json& part, int bone) {
    const auto [anchorX, anchorY] = pairOr(part["anchor"], 0.5);
    const auto [width, height] = pairOr(part["size"], 0);
    Json slot = Json::object({{"bone", bone}, {"anchor", Json::array({anchorX, anchorY})}});
    // The size is passed on only if the author gave one, so the 0 from above never reaches the
    // slot.
    if (part.contains("size")) slot.set("size", Json::array({width, height}));
    if (part["add"].booleanOr(false)) slot.set("add", true);
    // Stays null until the first attachment is set, so a part without any gets no such key.
    Json attachments;
    for (const auto& [name, image] : part["attachments"].members()) attachments.set(name, imageNumber(image.text()));
    if (!attachments.isNull()) slot.set("attachments", std::move(attachments));
    return slot;
}

// The index returned is the bone's number for parents, slots, skins and tracks, so bones must not
// be reordered or removed afterwards.
int Rig::append(Bone bone) {
    bones_.push_back(std::move(bone));
    return static_cast<int>(bones_.size()) - 1;
}

const std::vector<Rig::Instance>& Rig::instancesOf(const std::string& part) const {
    const auto found = instances_.find(part);
    base::require(found != instances_.end(), "there is no part {}", part);
    return found->second;
}

// "-" means no image and gives -1. A new name is added at the end and a known one gives its old
// number, so numbers handed out earlier stay valid.
int Rig::imageNumber(std::string_view name) {
    if (name == "-") return -1;
    auto found = std::ranges::find(images_, name, &Json::text);
    if (found == images_.end()) found = images_.emplace(images_.end(), name);
    return static_cast<int>(found - images_.begin());
}

Json Rig::baked() const {
    Json bones = Json::array();
    for (const Bone& bone : bones_) {
        bones.push(Json::object({{"name", bone.name},
                                 {"parent", bone.parent},
                                 {"pose", Json::array(std::vector<Json>(bone.pose.begin(), bone.pose.end()))}}));
    }
    return Json::object({{"images", Json::array(images_)}, {"bones", bones}, {"slots", Json::array(slots_)}});
}

}  // namespace bake
