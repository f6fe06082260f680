/*
 * Builds five sample widgets in turn through local factory functions, then adds an
 * `ExpandNpcLayer` and a stretched frame as its children. The factories hand over ownership, and
 * the constructor attaches none of their results: four are destroyed at the end of their own
 * statements, and the scroll view of stars at the end of the constructor. Their tap handlers,
 * which mostly write to the log, thus matter only if a widget is kept and added to the scene.
 */
#include "client/Test/testUI.h"

#include "base/Log.h"
#include "client/Layer/TacticalMap/Display/ExpandNpcLayer.h"
#include "client/Widget/List/ListView1.h"
#include "client/Widget/UIUtils.h"
#include "engine/UI/PageView.h"

namespace salient {
namespace {

constexpr Size kTileSize{100, 60};
constexpr Size kViewSize{300, 100};

// The returned callback owns its text, so it may outlive the string that it was made from.
std::function<void()> says(std::string text) {
    return [text = std::move(text)] { base::log("{}", text); };
}

std::unique_ptr<ListView> makeList() {
    constexpr int kItems = 11;
    ListAdapter adapter{.gridCount = 2};
    for (int item = 1; item <= kItems; ++item) {
        // The adapter is given finished nodes, one for each item, and so needs no function to
        // build or fill cells.
        adapter.array.push_back(UIUtils::create({
            .sprite = {{.img = "res/Icon-72.png", .pos = {36, 50}}},
            .button = {{.title = {"BTN"}, .size = {50, 30}, .pos = {70, 20}}},
            .Label = {{.text = fmt::format("列表{}", item), .fontSize = 18, .pos = {50, 85}}},
        }));
    }
    auto list = std::make_unique<ListView>();
    list->setAdapter(std::move(adapter));
    list->setTap([](ui::Panel&, ui::TouchPhase, int row) { base::log("{}", row); });
    return list;
}

std::unique_ptr<Node> makeButtons() {
    constexpr int kFirstTag = 1101;
    UIUtils::Desc desc;
    for (const char* title :
         {"商城", "战术技能", "气候", "地形", "兵种\n一", "兵种\n二", "兵种\n三", "兵种\n四", "兵种\n五", "兵种\n六"}) {
        // Taken before the button is pushed, so the count so far is the new button's index. The
        // ten buttons get the tags 1101 to 1110 and stand at x 0, 100 and so on up to 900.
        const int index = static_cast<int>(desc.button.size());
        desc.button.push_back({.title = {title, 18},
                               .size = kTileSize,
                               .tag = kFirstTag + index,
                               .pos = {kTileSize.width * static_cast<float>(index), 0}});
    }
    for (const float x : {0, 80, 160, 240, 320}) desc.sprite.push_back({.img = "res/Icon-72.png", .pos = {x, 100}});
    desc.LabelAtlas = {{.text = "0123456789"}, {.text = "42"}};
    desc.Label = {{.text = "Label", .color = COLOR_RED, .fonts = "res/fonts/cdm.ttf"}};
    auto buttons = UIUtils::create(desc);
    // Added apart from the description, because `add` gives back the button on which the tap is
    // set.
    buttons->add(Button::create({.title = {"测试"}}))->onTap(says("测试"));
    return buttons;
}

std::unique_ptr<ui::ScrollView> makeStars() {
    constexpr int kStars = 10;
    auto view = std::make_unique<ui::ScrollView>(kViewSize, ui::Direction::Horizontal);
    // Ten tiles of 100 make the content 1000 wide in a view of 300, which leaves 700 to scroll.
    // Each star stands in the middle of its tile: the first at x 50, the last at 950.
    view->setInnerSize({kTileSize.width * kStars, kViewSize.height});
    for (int star = 1; star <= kStars; ++star) {
        const float x = kTileSize.width * (static_cast<float>(star) - 0.5f);
        view->content()->add(Sprite::create({.img = "kit/star.png", .pos = {x, 60}}));
        view->content()->add(Label::create({.text = fmt::format("text{}", star), .fontSize = 18, .pos = {x, 20}}));
    }
    return view;
}

/// Its buttons scroll `stars` to the right end.
std::unique_ptr<ui::PageView> makePages(ui::ScrollView& stars) {
    constexpr int kPages = 8;
    auto pages = std::make_unique<ui::PageView>(kViewSize);
    for (int page = 1; page <= kPages; ++page) {
        auto* button = pages->addPage(Button::create({.title = {std::to_string(page)}}));
        // The handler holds a `Ref` and tests it before use, so a tap does nothing once that is
        // empty.
        button->onTap([stars = Ref<ui::ScrollView>(&stars)] {
            if (stars) stars->setOffset(stars->endOffset(), ui::ScrollView::kScrollSeconds);
        });
    }
    return pages;
}

std::unique_ptr<Node> makeTable() {
    auto table = std::make_unique<ListView1<int>>(ListOptions{.size = kViewSize});
    // This tap receives the item's value, 1 to 3, where the one in `makeList` receives a row
    // number.
    table->setAdapter({.array = {1, 2, 3}, .tap = [](Cell&, int item) { base::log("{}", item); }});
    return table;
}

}  // namespace

testUI::testUI() {
    // Kept in a variable because `makePages` needs a reference to it.
    const auto stars = makeStars();
    makeList();
    makeButtons();
    makePages(*stars);
    makeTable();

    emplace<ExpandNpcLayer>();
    add(Sprite::create({.img = "barbg_leftbottom.png", .sc9 = true, .size = Size{100, 94}, .pos = {-190, 0}}));
}

}  // namespace salient
