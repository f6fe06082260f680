/*
 * Builds the frame around a table view: scroll bar, edge shades, and the reports of touches and
 * scrolling. The table's scroll callback drives `followScroll`, which informs the listeners and
 * then moves the thumb and switches the shades. `itemsChanged` decides whether the bar is needed
 * and has to run whenever the number of items may have changed.
 */
#include "client/Widget/List/ListView1.h"

#include <cmath>

#include "engine/Render/Sprite.h"

namespace salient {

namespace {

constexpr int kTableTag = 555;
constexpr int kRunnerZ = 19;
constexpr int kShadeZ = 20;
constexpr float kTrackWidth = 5;
constexpr Size kThumbSize{9, 17};
constexpr float kShadeHeight = 17;
/// A vertical list needs no scroll bar until its items are this many times as high as it is.
constexpr float kRunnerThreshold = 1.1f;
/// A tracked touch is a tap if it travels no further than this along the list.
constexpr float kClickSlop = 5;

}  // namespace

DrawRunner::DrawRunner(float height) {
    setSize({kTrackWidth, height});
    setAnchor(Anchor::Bottom);
    emplace<engine::NineSlice>("res/not_package/huatiao/latiao_di.png", size())->setPosition(size().center());
    thumb_ = emplace<engine::NineSlice>("res/not_package/huatiao/latiao.png", kThumbSize);
    thumb_->setAnchor(Anchor::Bottom);
    setProgress(0);
}

void DrawRunner::setProgress(float progress) {
    // The thumb stands on its foot, so its travel is the track less its own height: on a track of
    // 330, progress 0 puts it at 313 and progress 1 at 0.
    thumb_->setPosition(width() / 2, (height() - thumb_->height()) * (1 - progress));
}

ListFrame::ListFrame(const ListOptions& options)
    : table_(emplace<ui::TableView>(options.size, options.direction)), spacing_(options.spacing) {
    // The spacing is a divisor in `setOffsetXIndex` and `followScroll`.
    base::require(spacing_ > 0, "a list's spacing must be positive");
    table_->setTag(kTableTag);
    table_->setPosition(options.pos);
    table_->onScroll([this](Vec2 offset) { followScroll(offset); });

    if (options.closeDrawRunner) return;
    drawRunner_ = add(std::make_unique<DrawRunner>(options.drawRunnerPra.size.value_or(options.size).height), kRunnerZ);
    drawRunner_->setPosition(options.drawRunnerPra.pos.value_or(options.pos));
    drawRunner_->setVisible(false);
    if (!options.closeBorder && isVertical()) addShades(options);
}

void ListFrame::setOffsetXIndex(int step) {
    // The end seldom lies on a whole item, so it counts as the next one.
    const float from = table_->goalOffset().x;
    // Offsets fall below 0 towards the end. With a spacing of 100 and the end at -250, `floor`
    // gives -3, so step -1 goes to -200; `ceil` would give -2 and skip an item. Starting from the
    // goal lets quick steps add up during a running scroll.
    const float item = from == table_->endOffset().x ? std::floor(from / spacing_) : std::ceil(from / spacing_);
    table_->setOffset({(item - static_cast<float>(step)) * spacing_, 0}, ui::ScrollView::kScrollSeconds);
}

void ListFrame::setClick(Node* node) {
    if (auto* widget = dynamic_cast<ui::Widget*>(node)) widget->setSwallowTouches(false);

    const auto tell = [list = Ref(this), node](ui::TouchPhase phase, bool inside) {
        if (!list) return;
        // Read at each touch, so the listener may be set after the cells are built. The copy keeps
        // it alive if it replaces itself while running.
        if (const ClickListener listener = list->clickListener_) listener(*node, phase, inside);
    };
    const auto isTap = [node, vertical = isVertical()](const Touch& touch) {
        // Only travel along the list counts: in a vertical one, 30 sideways and 4 up is still a
        // tap if it ends on the node, but 6 up is not.
        return node->hitTest(touch.location) && std::abs(vertical ? touch.travel().y : touch.travel().x) <= kClickSlop;
    };
    node->listenToTouches({
        .began =
            [=](const Touch& touch) {
                if (!node->hitTest(touch.location)) return false;
                tell(ui::TouchPhase::Began, true);
                return true;
            },
        .moved = [=](const Touch& touch) { tell(ui::TouchPhase::Moved, node->hitTest(touch.location)); },
        .ended = [=](const Touch& touch) { tell(ui::TouchPhase::Ended, isTap(touch)); },
        .cancelled = [=](const Touch&) { tell(ui::TouchPhase::Ended, false); },
    });
}

void ListFrame::load(ui::TableView::Source source) {
    table_->setSource(std::move(source));
    itemsChanged();
}

void ListFrame::itemsChanged() {
    if (!drawRunner_) return;
    const float length = static_cast<float>(table_->count()) * spacing_;
    // A vertical list 330 high with a spacing of 32 shows the bar from 12 items on, as 384 exceeds
    // 363 and 352 does not.
    drawRunner_->setVisible(length > (isVertical() ? kRunnerThreshold * table_->height() : table_->width()));
}

void ListFrame::addShades(const ListOptions& options) {
    shades_ = add(std::make_unique<Node>(), kShadeZ);
    shades_->setVisible(false);
    const Size size{options.borderPra.size.value_or(options.size).width, kShadeHeight};
    const auto addShade = [&](Vec2 edge, float mirror) {
        auto* shade = shades_->emplace<engine::NineSlice>("res/heibian.png", size);
        shade->setAnchor(Anchor::Top);
        shade->setPosition(edge);
        shade->setScaleY(mirror);
    };
    addShade(options.borderPra.posTop.value_or(table_->bounds().at(Anchor::Top)), 1);
    // Flipped about its top anchor, this shade also reaches inwards from its edge.
    addShade(options.borderPra.posBottom.value_or(table_->bounds().at(Anchor::Bottom)), -1);
}

void ListFrame::followScroll(Vec2 offset) {
    if (const auto listener = offsetListener_) listener(offset);
    if (const auto listener = offsetIndexListener_) {
        // With 10 items of 60 in a height of 330, the start offset is -270; -4.5 rounds down to
        // -5, so 5 items are reported.
        listener(table_->count() + static_cast<int>(std::floor((isVertical() ? offset.y : offset.x) / spacing_)));
    }
    if (!drawRunner_ || !isVertical()) return;

    const float top = table_->startOffset().y;
    // From a start offset of -270, an offset of -135 gives 0.5. A start offset of 0 or more leaves
    // nothing to scroll and gives 0, which also hides the shades.
    const float progress = top < 0 ? std::clamp(1 - offset.y / top, 0.0f, 1.0f) : 0;
    drawRunner_->setProgress(progress);
    if (shades_) shades_->setVisible(progress > 0 && progress < 1);
}

}  // namespace salient
