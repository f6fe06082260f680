#include "client/Layer/Welfare/Panels.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Factories.h"
#include "client/Widget/csh.h"
#include "common/Protocol/Notice.h"
#include "engine/UI/ScrollView.h"

namespace salient {
namespace {

constexpr Vec2 kNoticePlace{20, 30};
constexpr Size kNoticeSize{570, 340};
constexpr float kNoticeFontSize = 18;
constexpr float kNoticeWidth = 480;
constexpr Vec2 kNoticeInset{20, 20};
constexpr float kNoticePadding = 30;
constexpr Color kNoticeColor = Color::rgb(0x3a2a16);

void showNotice(Node& panel, const std::string& content) {
    Node* layout = panel.add(csh::createNormal("res/ncsui/GuildWordLabel2.json"));
    layout->setPosition(kNoticePlace);
    auto* view = layout->find<ui::ScrollView>("ScrollView_2");
    view->setSize(kNoticeSize);
    engine::Label* text = view->content()->add(Label::create({.text = content,
                                                              .fontSize = kNoticeFontSize,
                                                              .color = kNoticeColor,
                                                              .lenth = kNoticeWidth,
                                                              .ap = AnchorPoint::LeftTop}));
    const float height = text->height() + kNoticePadding;
    view->setInnerSize({kNoticeSize.width, height});
    view->setOffset(view->startOffset());
    text->setPosition(kNoticeInset.x, std::max(height, kNoticeSize.height) - kNoticeInset.y);
}

}  // namespace

std::unique_ptr<Node> createGongGao() {
    auto panel = std::make_unique<Node>();
    NetworkManager::keepFresh(panel.get(), GetGengXinNoticeRequest{}, Wait::AtOnce,
                              [panel = panel.get()](const GetGengXinNoticeRequest::Reply& reply) {
                                  panel->removeAllChildren();
                                  if (!reply.content.empty()) showNotice(*panel, reply.content);
                              });
    return panel;
}

}  // namespace salient
