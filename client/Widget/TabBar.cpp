/*
 * Builds a bar of tabs from a layout whose children are all treated as buttons, and keeps one lit.
 * A tap first restyles the whole bar through `set_Logic_Click` and then tells the listener, which
 * therefore finds the new tab already lit.
 */
#include "client/Widget/TabBar.h"

#include "client/Widget/csh.h"
#include "engine/UI/Button.h"

namespace salient {
namespace {

constexpr float kCaptionSize = 18;
constexpr Color kLitCaption = Color::White;
constexpr Color kLitOutline{29, 32, 23};

}  // namespace

TabBar::TabBar(std::string_view layout, const std::vector<std::string>& captions, TabPictures pictures)
    : tabs_(add(csh::createNormal(fmt::format("res/ncsui/{}.json", layout)))), pictures_(std::move(pictures)) {
    for (std::size_t i = 0; Node * node : tabs_->children()) {
        auto* tab = node->as<ui::Button>();
        // With two captions and three buttons, the third button's text is left untouched.
        if (i < captions.size()) tab->setText(captions[i]);
        tab->caption().setFontSize(kCaptionSize);
        tab->onTap([this, name = tab->name()] {
            set_Logic_Click(name);
            // A copy, since the listener may replace itself.
            if (const auto listener = listener_) listener(name);
        });
        ++i;
    }
    set_Logic_Click("btn_1");
}

// Restyles every button, not just the two that change, so no record of the lit tab is needed. A
// name that no button has leaves them all dim.
void TabBar::set_Logic_Click(std::string_view tab) {
    for (Node* node : tabs_->children()) {
        auto* button = node->as<ui::Button>();
        const bool isLit = button->name() == tab;
        button->setImage(isLit ? pictures_.on : pictures_.off);
        button->caption().setTextColor(isLit ? kLitCaption : pictures_.dimCaption);
        button->caption().setOutline(kLitOutline, isLit ? 2 : 0);
        button->setZ(isLit ? 1 : -1);  // drawn over its neighbours
    }
}

}  // namespace salient
