/*
 * Turns a map object's name and text properties into a typed record, and tells which records hold
 * their cell from the start. The name alone picks the kind; the properties are then read alike for
 * every kind.
 */
#include "common/Rules/MapObject.h"

#include <algorithm>
#include <string_view>

#include "common/Data/Tool.h"

namespace salient {
namespace {

using Kind = MapObject::Kind;

/// The numbers from one to the other are kept for the names of markers.
constexpr int kFirstMarkerName = 1000;
// Both ends belong to the band.
constexpr int kLastMarkerName = 3000;

Kind kindOf(std::string_view name) {
    static const std::map<std::string_view, Kind> kKinds{
        {"csd", Kind::Start},        {"Talk", Kind::Talk},         {"bossLine", Kind::BossLine},
        {"judian", Kind::EndMarker}, {"jump", Kind::Stairs},       {"1000", Kind::Pickup},
        {"1001", Kind::Pickup},      {"1002", Kind::RandomPickup}, {"1003", Kind::RandomEnemy},
        {"1004", Kind::Obstacle},    {"2001", Kind::Nothing}};
    const auto found = kKinds.find(name);
    // A name outside the table, even an empty one, makes an enemy.
    return found == kKinds.end() ? Kind::Enemy : found->second;
}

}  // namespace

MapObject MapObject::parse(std::string name, MapCell cell, const Properties& properties) {
    // A missing property reads as empty text, so `itemID` stays unset in both cases instead of
    // becoming a number.
    const auto text = [&](std::string_view key) {
        const auto found = properties.find(key);
        return found == properties.end() ? std::string() : found->second;
    };
    const auto number = [&](std::string_view key) { return Tool::toInt(text(key)); };
    // Must come before `name` is moved into the result.
    const Kind kind = kindOf(name);
    return {.name = std::move(name),
            .kind = kind,
            .cell = cell,
            .itemID = text("itemID").empty() ? std::nullopt : std::optional(number("itemID")),
            .res = text("res"),
            .hidden = text("visible") == "true",
            .stand = text("stand") == "true",
            .jd = number("jd"),
            .Duihualiu = number("Duihualiu"),
            .bossid = number("bossid"),
            .jump = {number("jumpx"), number("jumpy")}};
}

// "17" and "3001" occupy their cells, "2001" and "csd" do not. "1003" and "1004" lie inside the
// marker band, so their kinds are asked first.
bool MapObject::occupiesAtLoad() const {
    if (kind == Kind::RandomEnemy || kind == Kind::Obstacle) return true;
    const bool isNumber = !name.empty() && std::ranges::all_of(name, [](char c) { return c >= '0' && c <= '9'; });
    return isNumber && (Tool::toInt(name) < kFirstMarkerName || Tool::toInt(name) > kLastMarkerName);
}

}  // namespace salient
