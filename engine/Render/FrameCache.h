#pragma once

#include <string_view>

#include "engine/Render/Frame.h"

/// Pictures by name. A name, with or without its leading "res/", is looked for among the loaded sheets, then in the
/// sheet that the index "frames.json" gives for it, then as a file. Nobody need load a sheet beforehand.
namespace engine::FrameCache {

constexpr std::string_view kPlaceholder = "nopic.png";

/// A missing picture is reported, once, and gives the placeholder. The empty name gives the empty frame.
Frame get(std::string_view name);
/// Nothing, and no report, if there is no such picture.
std::optional<Frame> find(std::string_view name);
Frame placeholder();

/// Loads the frames of a plist, unless they are in. Throws an error that names it if it is missing or malformed.
void addSheet(std::string_view plist);
/// Pictures on show stay as they are.
void removeSheet(std::string_view plist);
bool hasSheet(std::string_view plist);

/// Forgets every sheet, texture and missing name, and the index: for when the resources have changed.
void reset();

}  // namespace engine::FrameCache
