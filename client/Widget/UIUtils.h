#pragma once

#include <vector>

#include "client/Widget/Bar/ProgressBar.h"
#include "client/Widget/Factories.h"
#include "client/Widget/Older/ListView.h"
#include "engine/UI/Panel.h"

/// Whole trees of widgets from one description, for what is too small or too changeable for a layout file.
namespace salient::UIUtils {

/// The lists are built in this order, so later ones lie on top.
struct Desc {
    std::vector<salient::Sprite::Desc> sprite;
    std::vector<ListViewOptions> ListView;
    std::vector<salient::Button::Desc> button;
    std::vector<ProgressBarDesc> ProgressBar;
    std::vector<salient::Label::Desc> Label;
    std::vector<salient::LabelAtlas::Desc> LabelAtlas;
};

/// A panel that holds the widgets, which fade with it. `child(name)` gives a named one.
std::unique_ptr<ui::Panel> create(const Desc& desc);

inline std::unique_ptr<engine::Sprite> createSprite(const Sprite::Desc& desc) {
    return Sprite::create(desc);
}
inline std::unique_ptr<ui::Button> createButton(const Button::Desc& desc) {
    return Button::create(desc);
}

}  // namespace salient::UIUtils
