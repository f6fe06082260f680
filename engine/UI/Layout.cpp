/*
 * Turns a layout file into a tree of nodes. `loadLayout` fetches the file's plan, which is parsed
 * once and then kept, and `build` walks it from the root down. For each widget, a maker picked by
 * kind creates the node from its keys, `setCommonKeys` applies the keys that kinds share, and the
 * children follow, measured against the room that their parent gives them. The plans and the
 * styles they draw on are globals of this namespace and stay until `forgetLayouts` drops them.
 */
#include "engine/UI/Layout.h"

#include <map>

#include "base/Within.h"
#include "engine/Files/Files.h"
#include "engine/Render/Sprite.h"
#include "engine/Skeleton/Skeleton.h"
#include "engine/Text/BitmapLabel.h"
#include "engine/UI/CheckBox.h"
#include "engine/UI/LayoutKeys.h"
#include "engine/UI/ListView.h"
#include "engine/UI/LoadingBar.h"
#include "engine/UI/PageView.h"
#include "engine/UI/TextField.h"
#include "engine/UI/WidgetPlan.h"

namespace engine::ui {

using base::Json;

namespace {

constexpr std::string_view kStylesFile = "styles.json";

using NodePtr = std::unique_ptr<Node>;

/// What a kind's maker is given: the keys, and the size asked for, if any.
struct Order {
    LayoutKeys keys;
    std::optional<Size> size;

    // Containers have no picture to take a size from, so without a given one they become as large
    // as their parent.
    Size containerSize() const { return size.value_or(keys.parentSize()); }
};

std::optional<Align> alignOf(const LayoutKeys& keys) {
    return keys.choice<Align>("align", {{"left", Align::Left}, {"center", Align::Center}, {"right", Align::Right}});
}

Direction directionOf(const LayoutKeys& keys) {
    return keys
        .choice<Direction>(
            "direction",
            {{"vertical", Direction::Vertical}, {"horizontal", Direction::Horizontal}, {"both", Direction::Both}})
        .value_or(Direction::Vertical);
}

void setFont(Label& label, const LayoutKeys& keys) {
    label.setFont(keys.text("font"));
    if (const auto size = keys.number("fontSize")) label.setFontSize(*size);
    if (const auto color = keys.color("color")) label.setTextColor(*color);
    // An outline uses just the first number after its colour, while a shadow takes both.
    if (const auto outline = keys.effect("outline")) label.setOutline(outline->first, outline->second.x);
    if (const auto shadow = keys.effect("shadow")) label.setShadow(shadow->first, shadow->second);
}

template <class T>
std::unique_ptr<T> makeImage(const Order& order) {
    // An absent size is passed on as nothing rather than as zero, which leaves an `Image` as large
    // as its picture.
    return std::make_unique<T>(order.keys.text("src"), order.size);
}

template <class T>
std::unique_ptr<T> makePanel(const Order& order) {
    auto panel = std::make_unique<T>(order.containerSize());
    panel->setFill(order.keys.color("fill").value_or(Color::Clear));
    panel->setBackground(order.keys.text("src"));
    if (const auto clip = order.keys.flag("clip")) panel->setClipping(*clip);
    return panel;
}

template <class T>
std::unique_ptr<T> makeScrolling(const Order& order) {
    auto view = makePanel<T>(order);
    view->setDirection(directionOf(order.keys));
    view->setBounce(order.keys.flag("bounce").value_or(true));
    return view;
}

NodePtr makeNode(const Order& order) {
    auto node = std::make_unique<Node>();
    node->setSize(order.containerSize());
    return node;
}

NodePtr makeSprite(const Order& order) {
    auto sprite = std::make_unique<Sprite>(order.keys.text("src"));
    if (order.size) sprite->setSize(*order.size);
    return sprite;
}

NodePtr makeButton(const Order& order) {
    const LayoutKeys& keys = order.keys;
    auto button = makeImage<Button>(order);
    button->setPressedImage(keys.text("pressed"));
    button->setDisabledImage(keys.text("disabled"));
    button->setBright(keys.flag("bright").value_or(true));
    setFont(button->caption(), keys);
    button->setText(keys.text("text"));
    // Shares in the offset are shares of the button, whose size is settled by now even if it came
    // from the picture: in a button 200 wide, "10%" moves the caption 20 points sideways.
    button->setCaptionOffset(keys.within(button->size()).point("textOffset").value_or(Vec2{}));
    return button;
}

NodePtr makeLabel(const Order& order) {
    const LayoutKeys& keys = order.keys;
    auto label = std::make_unique<Label>();
    setFont(*label, keys);
    label->setAlign(alignOf(keys).value_or(Align::Left));
    // Only the width of the pair counts here and for `fit`, so one length such as 200 or "50%" is
    // enough.
    if (const auto width = keys.size("width")) label->setWrapWidth(width->width);
    if (const auto limit = keys.size("fit")) label->shrinkToFit({limit->width, 0});
    if (order.size) {
        label->setBox(*order.size);
        label->shrinkToFit(*order.size);
    }
    label->setText(keys.text("text"));
    return label;
}

NodePtr makeBitmap(const Order& order) {
    return std::make_unique<BitmapLabel>(order.keys.text("text"), order.keys.text("font"));
}

NodePtr makeDigits(const Order& order) {
    const std::string image = order.keys.text("src");
    const std::string first = order.keys.text("first");
    const auto cell = order.keys.size("cell");
    // The strip cannot be divided without a cell, so this key has no default; `build` adds the
    // widget's path to the error.
    base::require(cell, "digits need a \"cell\"");
    // The strip starts at '0' unless `first` gives another character. Only its first byte is read,
    // so it has to be ASCII.
    return std::make_unique<BitmapLabel>(order.keys.text("text"),
                                         DigitStrip{image, *cell, first.empty() ? U'0' : char32_t(first.front())});
}

NodePtr makeBar(const Order& order) {
    using enum LoadingBar::From;
    auto bar = makeImage<LoadingBar>(order);
    // Without the key the bar keeps the value it starts with, which is 100.
    bar->setPercent(order.keys.number("percent").value_or(bar->percent()));
    bar->setFrom(order.keys.choice<LoadingBar::From>("from", {{"left", Left}, {"right", Right}}).value_or(Left));
    return bar;
}

NodePtr makeCheck(const Order& order) {
    auto box = std::make_unique<CheckBox>(order.keys.text("src"), order.keys.text("mark"), order.size);
    box->setChecked(order.keys.flag("checked").value_or(false));
    return box;
}

NodePtr makeField(const Order& order) {
    const LayoutKeys& keys = order.keys;
    auto field = std::make_unique<TextField>(order.containerSize());
    setFont(field->label(), keys);
    field->setTextColor(keys.color("color").value_or(Color::White));
    if (const auto color = keys.color("hintColor")) field->setHintColor(*color);
    if (const auto length = keys.integer("maxLength")) field->setMaxLength(*length);
    field->setAlign(alignOf(keys).value_or(Align::Left));
    field->setPassword(keys.flag("password").value_or(false));
    field->setMultiline(keys.flag("multiline").value_or(false));
    field->setHint(keys.text("hint"));
    field->setText(keys.text("text"));
    return field;
}

NodePtr makeScroll(const Order& order) {
    auto view = makeScrolling<ScrollView>(order);
    // The inner size is measured against the view, not its parent: in a view 300 high, an inner
    // height of "200%" asks for 600.
    view->setInnerSize(order.keys.within(view->size()).size("inner").value_or(Size{}));
    return view;
}

NodePtr makeList(const Order& order) {
    auto list = makeScrolling<ListView>(order);
    list->setGap(order.keys.number("gap").value_or(0));
    return list;
}

NodePtr makeSkeleton(const Order& order) {
    auto skeleton = std::make_unique<Skeleton>(order.keys.text("src"));
    if (const std::string animation = order.keys.text("play"); !animation.empty()) {
        skeleton->setAnimation(animation, true);
    }
    return skeleton;
}

// A new kind needs its maker here, and a branch in `addChild` if its children do not go directly
// under the node. The names are views of literals, so they outlive the map. Pages use the plain
// panel maker because `PageView` fixes its own direction.
const std::map<std::string_view, std::function<NodePtr(const Order&)>> kMakers{
    {"node", makeNode},     {"panel", makePanel<Panel>},    {"image", makeImage<Image>}, {"sprite", makeSprite},
    {"button", makeButton}, {"label", makeLabel},           {"bitmap", makeBitmap},      {"digits", makeDigits},
    {"bar", makeBar},       {"check", makeCheck},           {"field", makeField},        {"scroll", makeScroll},
    {"list", makeList},     {"pages", makePanel<PageView>}, {"skeleton", makeSkeleton},
};

// Runs after the maker, so the defaults read from the node, its opacity and anchor, are those that
// its kind starts with.
void setCommonKeys(Node& node, const WidgetPlan& plan, const LayoutKeys& keys) {
    node.setName(plan.name);
    node.setTag(keys.integer("tag").value_or(Node::kNoTag));
    node.setZ(keys.integer("z").value_or(0));
    node.setVisible(keys.flag("visible").value_or(true));
    node.setOpacity(keys.integer("opacity").value_or(node.opacity()));
    node.setColor(keys.color("tint").value_or(Color::White));
    node.setCascadeOpacity(keys.flag("cascade").value_or(false));
    node.setRotation(keys.number("rotation").value_or(0));
    if (const auto scale = keys.point("scale")) node.setScale(scale->x, scale->y);

    // The anchor has to be set before the position, whose default is the same spot in the parent:
    // in a parent of 200 by 100, a node anchored at its centre goes to {100, 50}, and a panel,
    // anchored at its lower left, to {0, 0}. The plan's shift is added to a given position too.
    node.setAnchor(keys.anchor("anchor").value_or(node.anchor()));
    node.setPosition(keys.point("at").value_or(keys.parentSize().at(node.anchor())) + Vec2{plan.shiftX, plan.shiftY});

    auto* widget = dynamic_cast<Widget*>(&node);
    // Nodes that are not widgets ignore the key, and a widget without it keeps its own setting.
    if (const auto touch = keys.flag("touch"); touch && widget) widget->setTouchEnabled(*touch);
}

void addChild(Node& parent, NodePtr child) {
    // `ListView` and `PageView` are also scroll views, so they must be tested before `ScrollView`;
    // otherwise their children would be added without being arranged.
    if (auto* list = dynamic_cast<ListView*>(&parent)) {
        list->addItem(std::move(child));
    } else if (auto* pages = dynamic_cast<PageView*>(&parent)) {
        pages->addPage(std::move(child));
    } else if (auto* view = dynamic_cast<ScrollView*>(&parent)) {
        view->content()->add(std::move(child));
    } else {
        parent.add(std::move(child));
    }
}

// Builds one node, then its children in the order of the plan. `forcedSize` wins over the `size`
// key and is passed for the root alone; children get theirs from their own keys.
NodePtr build(const WidgetPlan& plan, Size parentSize, std::optional<Size> forcedSize = {}) {
    NodePtr node;
    try {
        const LayoutKeys keys(plan.keys, parentSize);
        node = kMakers.at(plan.kind)({keys, forcedSize ? forcedSize : keys.size("size")});
        setCommonKeys(*node, plan, keys);
    } catch (const base::Error& error) {
        base::fail("widget \"{}\": {}", plan.path, error.what());
    }
    // Children of a scroll view are measured against its content: with an inner height of 600 in a
    // view of 300, "50%" is 300. In lists and pages, shares are of the view itself.
    const Size room = plan.kind == "scroll" ? node->as<ScrollView>()->innerSize() : node->size();
    // Children are built outside the `try`, so an error carries the path of the widget at fault
    // and not those of its ancestors as well.
    for (const WidgetPlan& child : plan.children) addChild(*node, build(child, room));
    return node;
}

// Filled when the first layout is planned. If there is no styles file, an empty `Json` is kept, so
// the file is not looked for again.
std::optional<Json> sharedStyles;
// `std::less<>` allows a search by `string_view` without building a string.
std::map<std::string, WidgetPlan, std::less<>> plans;

// The reference stays valid while other layouts are loaded, since a `std::map` does not move its
// entries; `forgetLayouts` ends its life.
const WidgetPlan& planOf(std::string_view file) {
    const std::string_view name = files::shortName(file);
    if (const auto known = plans.find(name); known != plans.end()) return known->second;
    if (!sharedStyles) {
        sharedStyles = files::exists(kStylesFile) ? Json::parse(files::read(kStylesFile), kStylesFile) : Json();
    }
    // If reading, parsing or planning throws, no plan is stored, and the next call tries again.
    return plans.emplace(name, planLayout(Json::parse(files::read(file), file), *sharedStyles)).first->second;
}

}  // namespace

std::unique_ptr<Node> loadLayout(std::string_view file, std::optional<Size> rootSize) {
    return base::within(fmt::format("layout {}", file),
                        [&] { return build(planOf(file), rootSize.value_or(Size{}), rootSize); });
}

// Plans are made with the styles, so both go together. This must not run while `build` is walking
// a plan, which it would destroy.
void forgetLayouts() {
    sharedStyles.reset();
    plans.clear();
}

}  // namespace engine::ui
