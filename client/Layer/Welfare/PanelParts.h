#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "client/Network/NetworkManager.h"
#include "common/Data/ActivityTab.h"
#include "common/Data/Award.h"
#include "engine/UI/Button.h"

/// What the panels of the activity window share.
namespace salient::PanelParts {

inline constexpr float kToastSeconds = 0.5f;

/// Adds a button's layout, "ChongZhiBtn" or the smaller "ChongZhiMinBtb", and returns the button, which lies below
/// `place`. `shift` moves it on from there.
ui::Button* addButton(Node& panel, std::string_view layout, Vec2 place, Vec2 shift = {});
/// Gives such a button its caption, and the look of one that does something or not.
void showButton(ui::Button& button, bool isActive, std::string_view caption);

/// Adds a row of cards, whose details open on a tap.
void addGifts(Node& panel, std::string_view awards, Vec2 first, float pitch, float scale = 1);
/// Has a picture rise and sink for ever.
void floatUpAndDown(Node& picture);

/// Calls `view` to ask for what the panel shows: now, and again whenever the player has bought diamonds or may have
/// missed something, and at midnight.
void keepViewing(Node& panel, std::function<void(Wait)> view);

/// Shows what a claim has brought.
void showAwards(std::vector<Award> awards, std::string title);
/// Takes a tab's mark away after a claim. The server raises it again if more waits.
void clearMark(ActivityTab tab);

}  // namespace salient::PanelParts
