/*
 * Shows the server's notice as scrolling text, with its first line set larger when a blank line
 * follows it. Every reply clears the panel and writes the notice anew, and an empty one leaves the
 * panel blank.
 */
#include "client/Layer/Welfare/Panels.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Colors.h"
#include "client/Widget/Factories.h"
#include "client/Widget/csh.h"
#include "common/Protocol/Notice.h"
#include "engine/UI/ScrollView.h"

namespace salient {
namespace {

constexpr Vec2 kNoticePlace{20, 30};
constexpr Size kNoticeSize{570, 340};
constexpr float kNoticeHeadingSize = 24;
constexpr float kNoticeFontSize = 18;
constexpr float kNoticeWidth = 480;
constexpr Vec2 kNoticeInset{20, 20};
constexpr float kNoticePadding = 30;
constexpr Color kNoticeColor = Color::rgb(0x3a2a16);

/// A first line that stands alone is the heading.
std::size_t headingLength(const std::string& content) {
    // Without a line break, find() gives npos, which compare() would reject by throwing; the size
    // is a valid start and matches nothing. So "Hi\n\nText" gives 2, while "Hi\nText" and "Hi"
    // give 0.
    const std::size_t lineEnd = std::min(content.find('\n'), content.size());
    return content.compare(lineEnd, 2, "\n\n") == 0 ? lineEnd : 0;
}

void showNotice(Node& panel, const std::string& content) {
    Node* layout = panel.add(csh::createNormal("res/ncsui/GuildWordLabel2.json"));
    layout->setPosition(kNoticePlace);
    auto* view = layout->find<ui::ScrollView>("ScrollView_2");
    view->setSize(kNoticeSize);
    const auto write = [view](std::string text, float size, Color color) {
        return view->content()->add(Label::create({.text = std::move(text),
                                                   .fontSize = size,
                                                   .color = color,
                                                   .lenth = kNoticeWidth,
                                                   .ap = AnchorPoint::LeftTop}));
    };
    const std::size_t headingEnd = headingLength(content);
    engine::Label* heading = write(content.substr(0, headingEnd), kNoticeHeadingSize, COLOR_BROWN);
    // Only the first of the two line breaks is skipped. The second stays at the front of the text
    // and makes the blank line under the heading.
    engine::Label* text = write(content.substr(headingEnd > 0 ? headingEnd + 1 : 0), kNoticeFontSize, kNoticeColor);
    // An empty heading must not push the text down, whatever height its label reports.
    const float headingHeight = headingEnd > 0 ? heading->height() : 0;
    const float height = headingHeight + text->height() + kNoticePadding;
    view->setInnerSize({kNoticeSize.width, height});
    view->setOffset(view->startOffset());
    // Places are measured from the bottom of the content. A notice lower than the view is placed
    // by the view's height, so that it starts at the top: a height of 100 gives 340 - 20 = 320,
    // and one of 500 gives 480.
    heading->setPosition(kNoticeInset.x, std::max(height, kNoticeSize.height) - kNoticeInset.y);
    text->setPosition(heading->position() - Vec2{0, headingHeight});
}

}  // namespace

std::unique_ptr<Node> createGongGao() {
    auto panel = std::make_unique<Node>();
    // The request is tied to the panel, whose address stays the same when the unique_ptr is handed
    // to the caller.
    NetworkManager::keepFresh(panel.get(), GetGengXinNoticeRequest{}, Wait::AtOnce,
                              [panel = panel.get()](const GetGengXinNoticeRequest::Reply& reply) {
                                  panel->removeAllChildren();
                                  if (!reply.content.empty()) showNotice(*panel, reply.content);
                              });
    return panel;
}

}  // namespace salient
