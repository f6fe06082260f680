/*
 * Turns announcement templates into coloured segments and scrolls them through a strip. While the
 * ticker runs, `tick` counts `secondsUntilNext_` down, takes the front item from the queue and
 * sends it left as one node, whose action then calls `itemLeft` and removes it. `scrolling_`
 * counts the items under way, so the band hides only when the last has left and none waits.
 */
#include "client/Widget/Marquee.h"

#include "common/Data/Tool.h"

namespace salient {
namespace {

constexpr std::string_view kPlaceOfValue = "&&";
constexpr Color kValueColor{0, 255, 0};
constexpr float kDefaultHeight = 30;
constexpr float kSegmentGap = 5;
constexpr float kMarqueeTickSeconds = 0.2f;

}  // namespace

Marquee::Marquee(MarqueeOptions options)
    : options_(std::move(options)), background_(emplace<engine::ColorLayer>(options_.color.withAlpha(0))) {
    setSize(options_.size.value_or(Size{VisibleRect::size().width, kDefaultHeight}));
}

MarqueeItem Marquee::compose(std::string_view text, const std::vector<std::string>& values) {
    MarqueeItem item;
    auto value = values.begin();
    const auto addValue = [&] {
        if (value != values.end()) item.push_back({MarqueeSegment::Type::Value, *value++});
    };
    if (text.starts_with(kPlaceOfValue)) addValue();
    // Each piece is followed by the next value while one is left: "Lv&&!" with {"5"} gives "Lv",
    // "5", "!". A second value would come after the "!".
    for (std::string& piece : Tool::stringSplitNew(text, kPlaceOfValue)) {
        item.push_back({MarqueeSegment::Type::Text, std::move(piece)});
        addValue();
    }
    return item;
}

void Marquee::comboInsertNew(std::string_view text, const std::vector<std::string>& values) {
    insert(compose(text, values));
}

void Marquee::run() {
    stop();
    // Zero lets the first tick start a waiting item, even if the countdown of an earlier run was
    // not over.
    secondsUntilNext_ = 0;
    ticker_ = Director::get().scheduler().every(this, kMarqueeTickSeconds, [this] { tick(); });
}

void Marquee::tick() {
    secondsUntilNext_ -= kMarqueeTickSeconds;
    if (secondsUntilNext_ > 0 || options_.array.empty()) return;

    Node* holder = add(line(options_.array.front()));
    options_.array.pop_front();
    ++scrolling_;
    background_->setOpacity(options_.opacity);
    secondsUntilNext_ = holder->width() / options_.speed + options_.interval;

    const float way = width() + holder->width();
    holder->setPosition(size().at(Anchor::Right));
    holder->run(act::sequence(
        {act::moveBy(way / options_.speed, {-way, 0}), act::call([this] { itemLeft(); }), act::removeSelf()}));
}

std::unique_ptr<Node> Marquee::line(const MarqueeItem& item) const {
    auto holder = std::make_unique<Node>();
    float x = 0;
    for (const auto& [type, text] : item) {
        const Node* label =
            holder->add(Label::create({.text = text,
                                       .fontSize = options_.textSize,
                                       .color = type == MarqueeSegment::Type::Value ? kValueColor : COLOR_WHITE,
                                       .fonts = options_.textFont,
                                       .pos = {x, 0},
                                       .ap = AnchorPoint::LeftMid}));
        x += label->width() + kSegmentGap;
    }
    // The height stays 0 because the labels are centred on y 0; `tick` puts that line at the
    // strip's middle.
    holder->setSize({x, 0});
    return holder;
}

void Marquee::itemLeft() {
    setInterval();
    if (--scrolling_ == 0 && options_.array.empty()) background_->setOpacity(0);
}

}  // namespace salient
