/*
 * Lays out the common frame of the arena's windows: background, translucent plate, title and an
 * anchor node at the plate's middle. Subclasses pass a description to the constructor, their own
 * or the one from `paper()`, then hang their content on `middle()`, where coordinates count from
 * the plate's centre.
 */
#include "client/Layer/Arena/ArenaWindow.h"

#include "client/Widget/Factories.h"

namespace salient {
namespace {

constexpr Size kPaperSize{778, 474};
constexpr Vec2 kPlateDrop{0, -14};
constexpr Vec2 kTitleDrop{0, -6};
constexpr std::uint8_t kPlateOpacity = 200;
constexpr Size kRowsSize{700, 360};
constexpr float kRowHeight = 80;
constexpr float kScrollBarX = -325;

}  // namespace

ArenaWindow::ArenaWindow(const std::string& title, const WindowDesc& desc, Size plate) : Window(desc) {
    const Vec2 place = desc.size.center() + kPlateDrop;
    bg()->add(Sprite::create({.img = "frame/zhuangbeilan.png", .sc9 = true, .size = plate, .pos = place}))
        ->setOpacity(kPlateOpacity);
    Node* titlePlate =
        bg()->add(Sprite::create({.img = "kit/plate.png", .pos = desc.size.at(Anchor::Top) + kTitleDrop}));
    titlePlate->emplace<engine::BitmapLabel>(title, "res/ncsui/res/fnt/fnt_title.fnt")
        ->setPosition(titlePlate->size().center());
    middle_ = bg()->emplace<Node>();
    middle_->setPosition(place);
}

WindowDesc ArenaWindow::paper(std::optional<Color> color) {
    return {.back = "background/yangpizhi.png", .size = kPaperSize, .closeImg = "button/guanbi.png", .color = color};
}

ListOptions ArenaWindow::rows() {
    // The list's lower left corner is (-350, -180), so its 700 by 360 area is centred on
    // `middle()`.
    const Vec2 corner = -kRowsSize.center();
    return {.size = kRowsSize,
            .pos = corner,
            .spacing = kRowHeight,
            .drawRunnerPra = {.pos = Vec2{kScrollBarX, corner.y}},
            .borderPra = {.size = kPaperPlate}};
}

}  // namespace salient
