/*
 * Gives the activity panels their shared pieces: buttons and gift cards, a floating picture, the
 * refresh on events, the award overlay and the clearing of a tab's mark. The functions keep no
 * state of their own. What they add goes into the node passed in, except for the overlay, which
 * goes onto the running scene.
 */
#include "client/Layer/Welfare/PanelParts.h"

#include "client/Com/EventHelper.h"
#include "client/Global/RedPointSystem/ActivityRed.h"
#include "client/Widget/Card/AwardShow.h"
#include "client/Widget/Card/CardManager.h"
#include "client/Widget/csh.h"

namespace salient::PanelParts {
namespace {

constexpr Vec2 kFloat{0, 20};
constexpr float kFloatSeconds = 3;

}  // namespace

ui::Button* addButton(Node& panel, std::string_view layout, Vec2 place, Vec2 shift) {
    Node* root = panel.add(csh::createNormal(fmt::format("res/yunyingUI/{}.json", layout)));
    root->setPosition(place + shift);
    return root->find<ui::Button>("Button_1");
}

// Changes only picture and caption. The button still takes taps, so its handler has to deal with
// the inactive case.
void showButton(ui::Button& button, bool isActive, std::string_view caption) {
    button.setImage(isActive ? "yunYingImg/btn_01_normal.png" : "yunYingImg/btn_02_disabled.png");
    button.find<engine::Label>("Label_11")->setText(std::string(caption));
}

void addGifts(Node& panel, std::string_view awards, Vec2 first, float pitch, float scale) {
    for (const Award& award : Tool::splitActivityAward(awards)) {
        CardManager* card =
            panel.add(Tool::createGoodsCard({.tybe = award.type, .id = award.id, .num = award.num, .pos = first}));
        card->setScale(scale);
        card->showClickTips();
        // `first` is a copy that moves along: from 70 with a pitch of 85, the cards stand at 70,
        // 155 and 240. The scale does not shrink the pitch.
        first.x += pitch;
    }
}

void floatUpAndDown(Node& picture) {
    // The two moves cancel out, so the picture does not drift however long it runs.
    picture.run(act::forever(act::sequence({act::moveBy(kFloatSeconds, kFloat), act::moveBy(kFloatSeconds, -kFloat)})));
}

void keepViewing(Node& panel, std::function<void(Wait)> view) {
    // Has to run before `view` is moved into the handler below.
    view(Wait::AtOnce);
    // The first event also follows a new connection.
    EventHelper::onAny(
        &panel, [view = std::move(view)] { view(Wait::None); }, Constant::Event::NET_VIP_UPDATE,
        Constant::Event::NET_DAY_BEGAN);
}

void showAwards(std::vector<Award> awards, std::string title) {
    runningScene().add(std::make_unique<AwardShow>(std::move(awards), std::move(title)), OverlayZ::kDetail);
}

void clearMark(ActivityTab tab) {
    ActivityRed::removeRedPointToListData(tab);
}

}  // namespace salient::PanelParts
