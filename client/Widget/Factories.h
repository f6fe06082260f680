#pragma once

#include <memory>
#include <optional>
#include <string>

#include "client/Com/Constant.h"
#include "client/Widget/Colors.h"
#include "client/Widget/Geometry.h"
#include "engine/Render/Sprite.h"
#include "engine/Text/BitmapLabel.h"
#include "engine/Text/Label.h"
#include "engine/UI/Button.h"

// Small widgets from descriptions whose every field may be left out:
//
//     add(Label::create({.text = "军衔", .fontSize = 20, .color = COLOR_BROWN, .pos = {40, 12}}));
//     add(Button::create({.title = {"领取"}, .pos = {200, 50}}))->onTap([this] { claim(); });
//
// They give the engine's own classes, the same that layouts are made of. An image has one name whether it is a file or
// a frame, and brings its own nine-slice insets. The fields come in this order: what is shown, then `pos`, `ap` (the
// anchor), `scale`, `rotate` (degrees), `name` and `child`.
namespace salient {

inline constexpr const char* BUTTON_DEFAULT_NORMAL_SKIN = "res/ui_img/component/button/button_default_nromal.png";
inline constexpr Size BUTTON_DEFAULT_SIZE{122, 43};
inline constexpr const char* BUTTON_DEFAULT_TEXT_FONT = "res/fonts/fzzy.ttf";
inline constexpr const char* LABEL_DEFAULT_FONT = "res/fonts/fzzy.ttf";
inline constexpr float LABEL_DEFAULT_FONTSIZE = 25;
inline constexpr const char* LABELATLAS_DEFAULT_SKIN = "res/ui_img/component/textAtlas/num.png";
inline constexpr int LABELATLAS_DEFAULT_WIDTH = 15;
inline constexpr int LABELATLAS_DEFAULT_HEIGHT = 22;

namespace UIUtils {
struct Desc;
}

/// The description of a tree of widgets to be put into a widget, as its child with the tag `kTag`.
class ChildTree {
public:
    static constexpr int kTag = 1;

    ChildTree() = default;
    ChildTree(const UIUtils::Desc& desc);
    void addTo(Node& parent) const;

private:
    std::shared_ptr<const UIUtils::Desc> desc_;
};

namespace Button {

struct Images {
    std::string normal = BUTTON_DEFAULT_NORMAL_SKIN;
    std::string pressed;
    std::string disabled;
};

struct Title {
    std::string text;
    std::optional<float> titleSize;  ///< by default in proportion to the height of `size`
    Color titleColor = COLOR_WHITE;
    std::string titleFont = BUTTON_DEFAULT_TEXT_FONT;
};

struct Desc {
    Images img;
    Title title;
    Size size = BUTTON_DEFAULT_SIZE;
    std::optional<Size> sizep;  ///< shares of the visible size, from 0 to 1; wins over `size`
    bool isTouch = true;
    std::optional<int> tag;  ///< by default the next of a count that starts above 30000
    Vec2 pos;
    Vec2 ap = AnchorPoint::Center;
    float scale = 1;
    float rotate = 0;
    std::string name;
    ChildTree child;
};

std::unique_ptr<ui::Button> create(const Desc& desc = {});

}  // namespace Button

namespace Sprite {

struct Desc {
    std::string img = "res/nopic.png";  ///< empty for an empty sprite
    bool sc9 = false;                   ///< a nine-slice sprite; only that takes `size` and `sizep`
    std::optional<Size> size;
    std::optional<Size> sizep;
    bool visible = true;
    Vec2 pos;
    Vec2 ap = AnchorPoint::Center;
    float scale = 1;
    float rotate = 0;
    std::string name;
    ChildTree child;
};

std::unique_ptr<engine::Sprite> create(const Desc& desc = {});

/// The frame of that name, for names that may well be missing: then the placeholder, and only a line in the log.
engine::Frame spriteFrameByName(std::string_view name);

}  // namespace Sprite

namespace Label {

struct Desc {
    std::string text;
    float fontSize = LABEL_DEFAULT_FONTSIZE;
    Color color = COLOR_WHITE;
    float lenth = 0;                         ///< the width to wrap at; 0 for none
    std::string fonts = LABEL_DEFAULT_FONT;  ///< a TTF file, or "system"
    Vec2 pos;
    Vec2 ap = AnchorPoint::Center;
    float scale = 1;
    float rotate = 0;
    std::string name;
    ChildTree child;
};

std::unique_ptr<engine::Label> create(const Desc& desc = {});

}  // namespace Label

/// Characters cut from any strip.
namespace LabelAtlas {

struct Desc {
    std::string text;
    std::string img = LABELATLAS_DEFAULT_SKIN;
    int numW = LABELATLAS_DEFAULT_WIDTH;
    int numH = LABELATLAS_DEFAULT_HEIGHT;
    char start = '0';
    Vec2 pos;
    Vec2 ap = AnchorPoint::Center;
    std::string name;
};

std::unique_ptr<engine::BitmapLabel> create(const Desc& desc);

}  // namespace LabelAtlas

/// Digits in one of the shared styles; empty until it is given a text.
namespace BmpLabel {

struct Desc {
    Constant::Style::BmpLabel::Digits style = Constant::Style::BmpLabel::Style1;
};

std::unique_ptr<engine::BitmapLabel> create(const Desc& desc = {});

}  // namespace BmpLabel
}  // namespace salient
