/*
 * Shows the widget toolkit apart from the game's own screens: dialogs, popups, labels, a marquee
 * and the transitions between scenes. The functions that open the popups serve both the exhibits
 * and the buttons of a menu screen, so a change to one shows in both places. Callbacks answer with
 * a short toast, which makes it visible that they ran. Transitions receive a function that makes
 * the next scene, and the menu leads to new copies of itself, with a heading that tells which way
 * was taken.
 */
#include "client/Widget/BaseLayer.h"
#include "client/Widget/BaseRichText.h"
#include "client/Widget/Marquee.h"
#include "client/Widget/Older/uif.h"
#include "client/Widget/Pointer.h"
#include "client/Widget/Popup/CoomonInfo.h"
#include "client/Widget/Popup/CoverLayerManager.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/Popup/TipsWindow.h"
#include "client/Widget/Popup/Window.h"
#include "client/Widget/Transition/AsyncLoading.h"
#include "client/Widget/Transition/CloudLoading.h"
#include "client/Widget/UIUtils.h"
#include "tools/drive/Gallery.h"

namespace drive {
namespace {

using namespace salient;
namespace Style = Constant::Style::BmpLabel;

// Gives back a callback and shows nothing yet. The text is stored in the callback itself, so it
// can run long after the caller's string is gone, and more than once.
std::function<void()> toast(std::string text) {
    return [text = std::move(text)] { ShowText::createAndRun(text); };
}

// The centre is worked out from the parent's size at this moment, so the parent needs its final
// size before the call; the label is not moved by a later resize here.
void addText(Node& parent, std::string text, Color color = COLOR_BROWN) {
    parent.add(Label::create({.text = std::move(text), .color = color, .pos = parent.size().center()}));
}

// The parent owns the button. The returned pointer lets callers attach onTap in the same
// expression.
ui::Button* addButton(Node& parent, std::string title, Vec2 position) {
    return parent.add(Button::create({.title = {std::move(title), 22}, .size = {170, 56}, .pos = position}));
}

// Each answer has its own callback, so the toast tells which button was taken.
void askToSell() {
    TipsWindow::create({.msg = "确定出售这3件装备吗？出售后无法找回。",
                        .style = TipsWindow::Style::OkCancel,
                        .callBackOk = toast("已出售"),
                        .callBackCle = toast("已保留")});
}

void openWindow() {
    Window* window = Window::create();
    // Contents go on the window's background node, so they are placed relative to the frame and
    // not to the screen.
    addText(*window->bg(), "窗口里的内容", COLOR_WHITE);
    // No owner is named because the callback depends on no other object: it holds just its own
    // text.
    window->setOnCloseTap(Owner::none(), toast("窗口已关闭"));
}

void openPopup() {
    auto* host = CoverLayerManager::create();
    host->removeCallBack(Owner::none(), toast("弹窗已关闭"));
    // The host takes over the panel and gives back a plain pointer to it, which is used below to
    // fill the panel.
    Node* panel = host->setCurrentBg(std::make_unique<engine::NineSlice>("kit/window.png", Size{480, 300}));
    addText(*panel, "点击面板之外可以关闭");
    // The callback keeps the bare pointer to the panel. That holds because the button is a child
    // of the panel and cannot be tapped after the panel is gone.
    addButton(*panel, "收起", {240, 64})->onTap([panel] { CoverLayerManager::close(panel); });
}

// Sets up the contents but shows nothing, so that the caller can choose: openInfoPanels shows the
// information and the functions together, while the single exhibit shows the information alone.
CoomonInfo* addInfoPopup() {
    auto* popup = runningScene().emplace<CoomonInfo>();
    // Serves both information slots. It captures nothing and works only on the area and title it
    // is handed, so using it twice shares no state.
    const auto fillInfo = [](Node& area, engine::Label& title) {
        title.setText("制式步枪");
        addText(area, "装备的属性");
        return nullptr;
    };
    popup->setInfoUI(fillInfo);
    popup->setInfoUI_1(fillInfo);
    // The number passed in is ignored, so the panel has the same text for whichever function is
    // shown.
    popup->setFunctionUI([](Node& area, int) {
        addText(area, "装备的强化");
        return nullptr;
    });
    return popup;
}

void openInfoPanels() {
    CoomonInfo* popup = addInfoPopup();
    popup->infoShow();
    popup->funcitonShow(1);
}

// Declared ahead because the two need each other: the menu's buttons lead to new menu scenes, and
// a menu scene contains the menu.
SceneMaker menuScene(std::string heading);

/// A screen with a button for each dialog and each change of scene.
class ToolkitMenu : public BaseLayer {
public:
    explicit ToolkitMenu(std::string heading) {
        setBackground("kit/backdrop.jpg");
        // Going back does not leave the toolkit; it leads to a new menu whose heading says that
        // the way back was taken.
        showBack([] { Loading::goTo(menuScene("已返回")); });
        add(Label::create(
            {.text = std::move(heading), .fontSize = 34, .pos = UIScale::changePositionScale({480, 430})}));

        // The order of the entries decides their places in the grid below. The eight of them fill
        // two rows of four, and a ninth would start a third row.
        const std::pair<const char*, std::function<void()>> entries[] = {
            {"消息框", askToSell},
            {"窗口", openWindow},
            {"弹窗", openPopup},
            {"双面板", openInfoPanels},
            {"云门", [] { Loading::goTo(menuScene("云门之后"), Loading::kFadeSeconds, true); }},
            {"云层", [] { CloudLoading::createAndRun(menuScene("云层之后")); }},
            {"加载页", [] { AsyncLoading::createAndRun({.outFunc = menuScene("加载完毕"), .showLoadingBar = true}); }},
            {"提示", toast("金币不足")},
        };
        for (int index = 0; const auto& [title, action] : entries) {
            // Four buttons to a row, with whole division giving the row. Index 5 is column 1 of
            // row 1, so x is 165 + 210 = 375 and y is 310 - 100 = 210; y falls because it counts
            // upwards from the bottom.
            const Vec2 place{165 + index % 4 * 210, 310 - index / 4 * 100};
            addButton(*this, title, UIScale::changePositionScale(place))->onTap(action);
            ++index;
        }
    }
};

SceneMaker menuScene(std::string heading) {
    // Each call builds a new scene from the stored heading, so one maker can be used again and a
    // transition can decide when to call it.
    return [heading = std::move(heading)] {
        auto scene = std::make_unique<Scene>();
        scene->setName(std::string(Driver::kBackdropName));
        scene->emplace<ToolkitMenu>(heading);
        // Added after the menu, so the pointer's layer follows the menu among the scene's
        // children.
        scene->add(Pointer::getPointerLayer());
        return scene;
    };
}

// Everything is placed on the background of one window of 760 by 460, so the positions below count
// from that frame's corner.
void showFactories(Driver&) {
    Node* frame = Window::create({.size = {760, 460}})->bg();
    frame->add(UIUtils::create({
        .sprite = {{.img = "kit/well.png", .sc9 = true, .size = Size{330, 130}, .pos = {560, 110}},
                   {.img = "kit/tank.png", .pos = {660, 370}, .scale = 1.5f, .rotate = -10}},
        .button = {{.title = {"默认按钮"}, .pos = {110, 390}},
                   {.img = {"kit/button_brass.png"},
                    .size = {170, 56},
                    .pos = {280, 390},
                    .child = UIUtils::Desc{.sprite = {{.img = "kit/coin.png", .pos = {45, 30}}},
                                           .Label = {{.text = "500", .color = COLOR_BROWN, .pos = {100, 30}}}}}},
        .ProgressBar = {{.size = {300, 20}, .pos = {560, 300}, .percent = 60, .bmg = ProgressBarBackground{}}},
        .Label = {{.text = "指挥官，前线急报：敌军装甲部队（约2个营）正在逼近，Hold the line!",
                   .fontSize = 20,
                   .color = COLOR_ORANGE,
                   .lenth = 310,
                   .pos = {400, 270},
                   .ap = AnchorPoint::LeftTop}},
        .LabelAtlas = {{.text = "0123456789", .pos = {50, 330}, .ap = AnchorPoint::LeftMid}},
    }));
    frame->add(uif::createBlueButton("蓝色按钮"))->setPosition(450, 390);
    // The second text is split at the bars and its parts fill the coloured tags in order: 120% for
    // red, 3 for yellow and 全体步兵 for green. The number of parts has to match the number of tags.
    frame->add(BaseRichText::create("对前排造成<red>的伤害，持续<yellow>回合，并使己方<green>获得护盾。",
                                    "120%|3|全体步兵", {.pos = {560, 110}, .size = {300, 100}, .fontSize = 20}));

    // One row for each style, 45 apart: the six rows stand at 285, 240, 195, 150, 105 and 60. A
    // seventh would come at 15, near the lower edge of the frame.
    for (float y = 285; const auto& style :
                        {Style::Style1, Style::Style2, Style::Style3, Style::Style4, Style::Style5, Style::Style6}) {
        auto* digits = frame->add(BmpLabel::create({style}));
        digits->setText("20481357");
        // Anchored at the left so that the rows line up at x 50, however wide a style's digits
        // are.
        digits->setAnchor(AnchorPoint::LeftMid);
        digits->setPosition(50, y);
        y -= 45;
    }
}

void showMarquee(Driver& driver) {
    auto* marquee = driver.scene().emplace<Marquee>();
    marquee->setPosition(UIScale::changePositionScale({0, 440}));
    // Each pair of ampersands takes the next name from the list, so this line reads
    // 恭喜铁血上尉招募到了重型坦克！
    marquee->comboInsertNew("恭喜&&招募到了&&！", {"铁血上尉", "重型坦克"});
    marquee->comboInsertNew("&&登上了竞技场第一名", {"夜枭"});
    // Started last, with both messages already waiting.
    marquee->run();
}

// The maker goes in as outFunc, and the loading page is the subject here, with its bar switched
// on.
void showLoadingScene(Driver&) {
    AsyncLoading::createAndRun({.outFunc = menuScene("加载完毕"), .showLoadingBar = true});
}

// The message is long on purpose of the exhibit, to show how the dialog fits text that needs
// several lines beside a title.
void showLongNotice(Driver&) {
    TipsWindow::create({.msg = "您的钻石不足，无法完成本次购买。充值可以获得钻石，还能提升VIP等级，享受更多特权。",
                        .title = "钻石不足",
                        .style = TipsWindow::Style::OkRecharge});
}

const Exhibit exhibits[] = {
    {"BaseLayer", "rookie", [](Driver&) { Director::get().replaceScene(menuScene("工具箱")()); }},
    {"UIUtils", "", showFactories},
    {"TipsWindow", "", [](Driver&) { askToSell(); }},
    {"TipsWindow-long", "", showLongNotice},
    {"ShowText", "", [](Driver&) { ShowText::createAndRun("金币不足"); }, 0.3f},
    {"Window", "", [](Driver&) { openWindow(); }},
    {"CoverLayerManager", "", [](Driver&) { openPopup(); }},
    {"CoomonInfo", "", [](Driver&) { openInfoPanels(); }},
    {"CoomonInfo-single", "", [](Driver&) { addInfoPopup()->infoShowOnly(); }},
    {"Marquee", "", showMarquee, 5},
    {"Loading", "", [](Driver&) { Loading::createAndRun(nullptr, true)->loadingAnimation(); }},
    {"CloudLoading", "", [](Driver&) { CloudLoading::createAndRun(nullptr); }, 0.25f},
    {"AsyncLoading", "", showLoadingScene, 2},
};

}  // namespace
}  // namespace drive
