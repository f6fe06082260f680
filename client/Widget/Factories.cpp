/*
 * Turns plain descriptions into engine widgets that the caller owns. Each create makes the widget,
 * sets what is special to its kind, and, for buttons, sprites and labels, ends in one shared step
 * for placement, name and child tree. The digit labels have fewer fields and set theirs directly.
 */
#include "client/Widget/Factories.h"

#include <algorithm>

#include "base/Log.h"
#include "engine/Render/FrameCache.h"

namespace salient {
namespace {

constexpr float kButtonHeightPerTitleSize = 2.6f;

// Shared by all buttons and raised before use, so the first automatic tag is 30001.
int lastAutomaticTag = 30000;

// A template because the descriptions are unrelated structs that merely share these field names.
template <class Desc>
void applyCommonKeys(Node& node, const Desc& desc) {
    node.setPosition(desc.pos);
    node.setAnchor(desc.ap);
    node.setScale(desc.scale);
    node.setRotation(desc.rotate);
    node.setName(desc.name);
    desc.child.addTo(node);
}

// Shares outside 0 to 1 are clamped: on a visible 960 by 640, {0.5, 1.4} gives 480 by 640.
Size shareOfScreen(Size share) {
    const Size visible = VisibleRect::size();
    return {visible.width * std::clamp(share.width, 0.f, 1.f), visible.height * std::clamp(share.height, 0.f, 1.f)};
}

}  // namespace

std::unique_ptr<ui::Button> Button::create(const Desc& desc) {
    auto button = std::make_unique<ui::Button>(desc.img.normal, desc.sizep ? shareOfScreen(*desc.sizep) : desc.size);
    button->setPressedImage(desc.img.pressed);
    button->setDisabledImage(desc.img.disabled);
    button->setTouchEnabled(desc.isTouch);
    button->setTag(desc.tag ? *desc.tag : ++lastAutomaticTag);
    if (const Title& title = desc.title; !title.text.empty()) {
        engine::Label& caption = button->caption();
        caption.setFont(title.titleFont);
        // The default follows `size` even if `sizep` sets the button's extent: a height of 43
        // gives 43 / 2.6, about 16.5.
        caption.setFontSize(title.titleSize.value_or(desc.size.height / kButtonHeightPerTitleSize));
        // Forces the title opaque, whatever alpha the colour came with.
        caption.setTextColor(title.titleColor.withAlpha(255));
        caption.setText(title.text);
    }
    applyCommonKeys(*button, desc);
    return button;
}

std::unique_ptr<engine::Sprite> Sprite::create(const Desc& desc) {
    std::unique_ptr<engine::Sprite> sprite;
    if (desc.sc9 && !desc.img.empty()) {
        // The conditional yields an optional, so with neither size given the nine-slice receives
        // an empty one.
        sprite = std::make_unique<engine::NineSlice>(desc.img, desc.sizep ? shareOfScreen(*desc.sizep) : desc.size);
    } else {
        sprite = std::make_unique<engine::Sprite>(desc.img);
    }
    sprite->setVisible(desc.visible);
    applyCommonKeys(*sprite, desc);
    return sprite;
}

engine::Frame Sprite::spriteFrameByName(std::string_view name) {
    if (auto frame = engine::FrameCache::find(name)) return std::move(*frame);
    // A missing frame is logged and not fatal; the caller still gets a frame to draw.
    base::log("can't not load {}", name.empty() ? "null" : name);
    return engine::FrameCache::placeholder();
}

std::unique_ptr<engine::Label> Label::create(const Desc& desc) {
    // "system" is a word of these descriptions; the engine's label gets an empty font name for it.
    auto label = std::make_unique<engine::Label>(desc.text, desc.fontSize, desc.fonts == "system" ? "" : desc.fonts);
    label->setTextColor(desc.color.withAlpha(255));
    label->setWrapWidth(desc.lenth);
    applyCommonKeys(*label, desc);
    return label;
}

std::unique_ptr<engine::BitmapLabel> LabelAtlas::create(const Desc& desc) {
    const engine::DigitStrip strip{desc.img, {desc.numW, desc.numH}, static_cast<char32_t>(desc.start)};
    auto label = std::make_unique<engine::BitmapLabel>(desc.text, strip);
    label->setPosition(desc.pos);
    label->setAnchor(desc.ap);
    label->setName(desc.name);
    return label;
}

std::unique_ptr<engine::BitmapLabel> BmpLabel::create(const Desc& desc) {
    // Bound by position, so the order of the fields in Digits matters here.
    const auto& [file, width, height, start] = desc.style;
    return LabelAtlas::create({.img = file, .numW = width, .numH = height, .start = start});
}

}  // namespace salient
