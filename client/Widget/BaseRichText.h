#pragma once

#include "client/Widget/Factories.h"
#include "engine/Text/RichText.h"

namespace salient {

struct RichTextOptions {
    Vec2 pos;
    Size size{100, 100};  ///< the box that the text wraps in; it is set smaller rather than run out of it
    Color defColor = COLOR_WHITE;
    std::string font = LABEL_DEFAULT_FONT;
    float fontSize = 15;
};

/// A template with coloured values put in at its markers: "伤害提高<red>，持续<red>回合" with "20%|3".
///
/// The markers are "<red>", "<yellow>", "<blue>" and "<green>". The values take their colours kind by kind in that
/// order, not in the order of the text. Each value follows a piece of text, so a marker that opens the template, or
/// follows another directly, makes no place of its own.
class BaseRichText : public engine::RichText {
public:
    BaseRichText(std::string_view text, std::string_view values, const RichTextOptions& options = {});
    static std::unique_ptr<BaseRichText> create(std::string_view text, std::string_view values,
                                                const RichTextOptions& options = {});

    void setString(std::string_view text, std::string_view values);

private:
    Color plainColor_;
};

}  // namespace salient
