/*
 * Builds sprites and buttons with fallbacks, so a caller gets a node even when a picture is
 * lacking or a name is left empty.
 */
#include "client/Widget/Older/uif.h"

#include "base/Log.h"
#include "engine/Files/Files.h"
#include "engine/Render/FrameCache.h"

namespace salient::uif {

std::unique_ptr<engine::Sprite> createSprite(std::string_view path) {
    // This lookup alone decides; the file check below just picks the log line, and a file that
    // exists still yields the placeholder.
    if (auto frame = engine::FrameCache::find(path)) return std::make_unique<engine::Sprite>(std::move(*frame));

    if (path.empty()) {
        base::log("cannot load sprite ->  path is nil");
    } else if (engine::files::exists(path)) {
        base::log("cannot load sprite -> {}", path);
    } else {
        base::log("cannot find file {}", path);
    }
    return std::make_unique<engine::Sprite>(engine::FrameCache::placeholder());
}

std::unique_ptr<ui::Button> createButton(std::string_view normal, std::string_view pressed, std::string_view disabled,
                                         std::string title) {
    auto button = std::make_unique<ui::Button>(normal.empty() ? "btn_01_normal.png" : normal);
    // The default highlight goes only with a named normal picture: "a.png" alone gets
    // buttonHighlighted.png, while two empty names leave the pressed picture empty.
    button->setPressedImage(pressed.empty() && !normal.empty() ? "buttonHighlighted.png" : pressed);
    button->setDisabledImage(disabled);
    button->caption().setTextColor(FontColor::NormalBtn);
    button->setText(std::move(title));
    return button;
}

std::unique_ptr<ui::Button> createBlueButton(std::string text) {
    return Button::create({.img = {"zhanshuditu_01.png"}, .title = {std::move(text)}});
}

}  // namespace salient::uif
