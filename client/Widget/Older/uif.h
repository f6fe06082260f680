#pragma once

#include "client/Widget/Factories.h"

/// A few shared constants, and the quick factories of the older screens.
namespace salient::uif {

namespace FontSize {
inline constexpr float NormalBtn = 12;
}
namespace FontColor {
inline constexpr Color NormalBtn = COLOR_WHITE;
}

/// Folders of resources.
namespace Res {
inline constexpr std::string_view Skeleton = "res/roles";
inline constexpr std::string_view ui = "res/ui_img";
inline constexpr std::string_view map = "res/map";
inline constexpr std::string_view fight_bg = "res/fight_bg";
}  // namespace Res

/// The picture at `path`; if there is none, the placeholder and a line in the log.
std::unique_ptr<engine::Sprite> createSprite(std::string_view path);
/// A button of its picture's size. Empty names and an empty title mean the defaults.
std::unique_ptr<ui::Button> createButton(std::string_view normal = {}, std::string_view pressed = {},
                                         std::string_view disabled = {}, std::string title = {});
std::unique_ptr<ui::Button> createBlueButton(std::string text);

}  // namespace salient::uif
