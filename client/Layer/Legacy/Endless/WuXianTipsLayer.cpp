/*
 * Lays out the rules of the endless challenge as fixed lines of text on a board inside a small
 * closable window.
 */
#include "client/Layer/Legacy/Endless/WuXianTipsLayer.h"

#include "client/Widget/Factories.h"

namespace salient {
namespace {

constexpr Size kTipsSize{435, 240};
constexpr Vec2 kTipsTitlePlace{217.5f, 206};
// 8% of 435 is 34.8, the left edge shared by all the lines.
constexpr float kTipsLeft = kTipsSize.width * 0.08f;
constexpr float kFirstRuleY = 154;
constexpr float kRulePitch = 34;
constexpr Size kBoardSize{395, 150};

// The last entry continues the third rule; its leading spaces set it under that rule's text.
constexpr const char* kRules[] = {"1.每一关都可以选择3个难度进行挑战。", "2.不同难度获胜后可获得不同星星数。",
                                  "3.星星数可兑换一次性的属性，只在单", "   次无限挑战中有效。"};

}  // namespace

WuXianTipsLayer::WuXianTipsLayer()
    : Window({.back = "bingzhongshengji_dikuang.png", .size = kTipsSize, .closeImg = "cha.png"}) {
    bg()->add(Label::create({.text = "挑战说明", .color = COLOR_BLACK, .pos = kTipsTitlePlace}));
    // Centred on the four lines: they stand at 154, 120, 86 and 52, whose middle is 154 - 1.5 * 34
    // = 103. Another number of rules would need another factor.
    bg()->add(Sprite::create({.img = "kit/well.png",
                              .sc9 = true,
                              .size = kBoardSize,
                              .pos = {kTipsSize.width / 2, kFirstRuleY - 1.5f * kRulePitch}}));
    for (float y = kFirstRuleY; const char* rule : kRules) {
        bg()->add(Label::create({.text = rule, .fontSize = 18, .pos = {kTipsLeft, y}, .ap = AnchorPoint::LeftMid}));
        y -= kRulePitch;
    }
}

}  // namespace salient
