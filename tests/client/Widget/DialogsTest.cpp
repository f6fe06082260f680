/*
 * Opens popups on a driven screen, moves time on by hand and checks which of them still exist,
 * what they answer and which touches they take. A Ref turns false once its node is gone, so the
 * tests hold one where a popup is due to vanish. Callbacks made by says() append their word to
 * heard, which thus records both the order and the number of calls.
 */
#include "client/Widget/Factories.h"
#include "client/Widget/Popup/CoomonInfo.h"
#include "client/Widget/Popup/CoverLayerManager.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/Popup/TipsWindow.h"
#include "client/Widget/Popup/Window.h"
#include "tests/client/Widget/Screen.h"

namespace salient {
namespace {

using Dialogs = Screen;
using Style = TipsWindow::Style;

TEST_F(Dialogs, ANoticeRefusesOthersForOneFrameAndClosesByItself) {
    const Ref notice = TipsWindow::create({.msg = "完成"});
    // create gives null when it refuses. The notice still blocks here because no frame has passed
    // since it opened.
    EXPECT_FALSE(TipsWindow::create({}));
    driver.step();
    EXPECT_TRUE(TipsWindow::create({}));
    driver.wait(1.2);
    EXPECT_TRUE(notice);
    driver.wait(0.15);
    EXPECT_FALSE(notice);
}

TEST_F(Dialogs, ABoxAnswersOnceAfterTheTapAndItsCallbackMayOpenAnother) {
    Ref<TipsWindow> second;
    // The first box must have stopped counting as open before it calls ok, or create would refuse
    // here and second would stay empty.
    const auto ok = [&] {
        heard += "ok ";
        second = TipsWindow::create({.style = Style::Ok});
    };
    const Ref box = TipsWindow::create({.style = Style::OkCancel, .callBackOk = ok, .callBackCle = says("cancel")});
    driver.wait(0.5);
    EXPECT_FALSE(TipsWindow::create({}));
    // The first touch settles the answer; the repeated one and the later cancel change nothing.
    // The callback runs after a delay, so heard is still empty.
    for (const Node* button : {box->buttonOk(), box->buttonOk(), box->buttonCel()}) touch(button);
    EXPECT_EQ(heard, "");

    driver.wait(0.4);
    EXPECT_EQ(heard, "ok ");
    EXPECT_FALSE(box);
    ASSERT_TRUE(second);
    EXPECT_FALSE(second->buttonCel());
    EXPECT_FALSE(TipsWindow::create({}));
}

TEST_F(Dialogs, ABoxOnACoveredOrReplacedSceneHoldsUpNoOther) {
    TipsWindow::create({.style = Style::Ok});
    Director::get().pushScene(std::make_unique<Scene>());
    driver.step();
    EXPECT_TRUE(TipsWindow::create({.style = Style::Ok}));
    Director::get().popScene();
    driver.step();
    // The box on the pushed scene went with that scene, so this refusal comes from the first box,
    // which is in view again.
    EXPECT_FALSE(TipsWindow::create({}));
    driver.showEmptyScene();
    EXPECT_TRUE(TipsWindow::create({}));
}

TEST_F(Dialogs, OnlyTheLastToastStaysAndLetsTouchesThrough) {
    driver.scene().add(Button::create({.pos = VisibleRect::center()}))->onTap(says("tap"));
    const Ref first = ShowText::createAndRun("一");
    // A second toast removes the first at once, before any time passes.
    const Ref last = ShowText::createAndRun(std::string(200, 'x'), 0.5f);
    EXPECT_FALSE(first);
    EXPECT_LT(last->child(10)->width(), 960);
    touch(VisibleRect::center());
    EXPECT_EQ(heard, "tap ");
    driver.wait(1.25);
    EXPECT_GT(last->child(10)->y(), VisibleRect::center().y + 25);
    driver.wait(0.1);
    EXPECT_FALSE(last);
}

TEST_F(Dialogs, AToastCanAlsoBeReadInAFastBattle) {
    Director::get().scheduler().setTimeScale(3);
    const Ref toast = ShowText::createAndRun("一");
    // At triple speed 0.9 s would count as 2.7 s, longer than a toast lives. The text has not even
    // begun to rise, so the toast keeps to unscaled time.
    driver.wait(0.9);
    EXPECT_EQ(toast->child(10)->y(), VisibleRect::center().y);
    driver.wait(0.5);
    EXPECT_FALSE(toast);
    Director::get().scheduler().setTimeScale(1);
}

TEST_F(Dialogs, WhateverComesIntoViewTakesNoTouchWhileNobodyCanHaveReadIt) {
    CoverLayer::create()->setTap([this](Vec2) { heard += "tap "; });
    const auto touchBeforeAndAfter = [this] {
        // The touch at 0.25 s is ignored and the one at 0.35 s is heard, so the limit lies between
        // them, at triple speed as well.
        driver.wait(0.25);
        touch(VisibleRect::center());
        heard += "read ";
        driver.wait(0.1);
        touch(VisibleRect::center());
    };
    Director::get().scheduler().setTimeScale(3);
    touchBeforeAndAfter();
    Director::get().scheduler().setTimeScale(1);

    Director::get().pushScene(std::make_unique<Scene>());
    // The second spent covered does not count: the limit starts anew when the scene comes back
    // into view.
    driver.wait(1);
    Director::get().popScene();
    touchBeforeAndAfter();
    EXPECT_EQ(heard, "read tap read tap ");
}

// A host with a panel of 200 by 100 in the middle of the screen, so the panel's right edge lies at
// x = 480 + 100 = 580. The button sits at the panel's centre, where a touch on the centre of the
// screen meets it.
class PopupHost : public Screen {
protected:
    PopupHost() {
        host->removeCallBack(Owner::none(), says("closed"));
        panel = host->setCurrentBg(Sprite::create({.sc9 = true, .size = Size{200, 100}}), says("shown"));
        panel->add(Button::create({.pos = {100, 50}}))->onTap(says("tap"));
    }

    Ref<CoverLayerManager> host = CoverLayerManager::create();
    Ref<Node> panel;
};

TEST_F(PopupHost, AnOutsideTouchClosesItAtOnceUnlessItIsUnreadOrThatIsSwitchedOff) {
    EXPECT_EQ(heard, "");
    driver.step();
    touch({581, 320});
    EXPECT_TRUE(host);
    driver.wait(0.3);
    // 580 still belongs to the panel, while 581 is outside it.
    touch({580, 320});
    host->setOutTouchEnabled(false);
    touch({581, 320});
    EXPECT_TRUE(host);
    host->setOutTouchEnabled(true);
    touch({581, 320});
    EXPECT_FALSE(host);
    EXPECT_EQ(heard, "shown closed ");
}

TEST_F(PopupHost, TakesNoTapsWhileClosingAndClosesOnce) {
    host->removeBg();
    driver.wait(0.1);
    touch(VisibleRect::center());
    touch({10, 10});
    host->removeBg();
    EXPECT_TRUE(host);
    driver.wait(0.4);
    EXPECT_FALSE(host);
    EXPECT_EQ(heard, "shown closed ");
}

TEST_F(PopupHost, StaysForTheNextPanelWhichMayBeTheKeptOne) {
    // The callback puts the same panel back. With true as the second argument the panel still
    // exists at that point and can be detached, and the host stays open for it.
    host->removeBg([&] { host->setCurrentBg(panel->detach()); }, true);
    driver.wait(0.8);
    touch(VisibleRect::center());
    EXPECT_EQ(heard, "shown tap ");

    host->removeBg(says("after"));
    driver.wait(0.5);
    EXPECT_FALSE(panel);
    // Without a panel there is nothing to animate away, so the host goes at once, and "closed" is
    // not heard on this path.
    host->removeBg();
    EXPECT_FALSE(host);
    EXPECT_EQ(heard, "shown tap after ");
}

TEST_F(Dialogs, AWindowClosesFromBesideItsButtonAndNotToADeadOwner) {
    for (const bool ownerLives : {true, false}) {
        Node* owner = driver.scene().emplace<Node>();
        const Ref window = Window::create();
        // The callback is tied to owner. In the second round the owner is removed first: the
        // window still closes, but no second "closed" is added.
        window->setOnCloseTap(owner, says("closed"));
        if (!ownerLives) owner->removeFromParent();
        driver.wait(0.25);
        EXPECT_EQ(window->opacity(), 150);
        touch(window->clostBtn()->toWorld({-45, -45}));
        window->closeWindow();
        driver.wait(0.1);
        EXPECT_FALSE(window);
    }
    EXPECT_EQ(heard, "closed ");
}

TEST_F(Dialogs, TheCloseButtonOfAWindowWiderThanTheScreenShows) {
    const Window* window = Window::create({.size = {1400, 300}});
    EXPECT_TRUE(VisibleRect::getVisibleRect().contains(window->clostBtn()->worldBounds().center()));
}

TEST_F(Dialogs, RefillingTheFunctionPanelDropsTheEarlierContentAndItsFollowUp) {
    const Ref popup = driver.scene().emplace<CoomonInfo>();
    popup->setFunctionUI([&](Node& area, int index) {
        area.emplace<Node>();
        return says(std::to_string(index));
    });
    popup->closeCallBack(Owner::none(), says("closed"));
    popup->infoShow();
    popup->funcitonShow(1);
    driver.wait(0.2);
    // This comes before the follow-up returned for 1 has run. That follow-up is dropped and the
    // area emptied before it is filled again, hence one child and no "1 " in heard.
    popup->funcitonShow(2);
    driver.wait(0.5);
    EXPECT_EQ(popup->find("Image_16")->childCount(), 1);
    EXPECT_EQ(popup->find("Info_bg")->x() - popup->find("function_bg")->x(), 400);

    touch(popup->btn_close());
    driver.wait(0.5);
    EXPECT_FALSE(popup);
    EXPECT_EQ(heard, "2 closed ");
}

}  // namespace
}  // namespace salient
