/*
 * Fills a ready-made panel with a title and a scrollable text, and leaves the closing to the host
 * it derives from. The constructor does it all: it loads the panel, wires the close button, then
 * measures the wrapped text to size the scroll area.
 */
#include "client/Widget/Popup/GuildHelpLayer.h"

#include "client/Widget/csh.h"
#include "engine/Text/Label.h"
#include "engine/UI/Button.h"
#include "engine/UI/ScrollView.h"

namespace salient {
namespace {

constexpr float kHelpFontSize = 18;
constexpr Color kHelpInk = Color::rgb(0x3a2a16);

}  // namespace

GuildHelpLayer* GuildHelpLayer::create(std::string title, std::string text) {
    return runningScene().emplace<GuildHelpLayer>(std::move(title), std::move(text));
}

GuildHelpLayer::GuildHelpLayer(std::string title, std::string text) {
    setOutTouchEnabled(false);
    Node* panel = setCurrentBg(csh::createNormal("res/ncsui/GuildWordLabel.json"));
    panel->find<engine::Label>("Label_11")->setText(std::move(title));
    panel->find<ui::Button>("Button_9")->onTap([this] { removeBg(); });

    auto* view = panel->find<ui::ScrollView>("ScrollView_12");
    auto* body = view->content()->emplace<engine::Label>(std::move(text), kHelpFontSize);
    body->setTextColor(kHelpInk);
    // The wrap width must be set before the size is read below, because the height depends on
    // where the lines break.
    body->setWrapWidth(view->width());
    body->setAnchor(Anchor::TopLeft);
    view->setInnerSize(body->size());
    // y grows upwards, so a label anchored at its top left starts at the inner height and hangs
    // down from there.
    body->setPosition(0, view->innerSize().height);
}

}  // namespace salient
