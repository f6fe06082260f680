/*
 * Cuts the colour markers out of a template, splits it at the cuts, and lays pieces and values
 * alternately into spans. Colours and values are matched by index alone, so both lists must keep
 * their order up to `setSpans`.
 */
#include "client/Widget/BaseRichText.h"

#include "common/Data/Tool.h"

namespace salient {
namespace {

// The order of this table decides which value gets which colour, so moving a row recolours
// existing texts.
constexpr std::pair<std::string_view, Color> kMarkers[] = {
    {"<red>", {255, 0, 0}},
    {"<yellow>", {255, 255, 0}},
    {"<blue>", {2, 186, 240}},
    {"<green>", {0, 255, 0}},
};

/// Stands in for a marker that has been cut out: a control character that no text holds.
constexpr std::string_view kCut = "\x1f";

/// Replaces the markers by cuts, and gives their colours.
std::vector<Color> cutMarkers(std::string& text) {
    std::vector<Color> colors;
    for (const auto& [marker, color] : kMarkers) {
        // The search resumes at the cut itself, which cannot match, as every marker begins with
        // "<".
        for (auto at = text.find(marker); at != text.npos; at = text.find(marker, at)) {
            text.replace(at, marker.size(), kCut);
            colors.push_back(color);
        }
    }
    return colors;
}

}  // namespace

// The default colour's alpha is ignored: plain text is opaque.
BaseRichText::BaseRichText(std::string_view text, std::string_view values, const RichTextOptions& options)
    : RichText(options.size, options.fontSize, options.font), plainColor_(options.defColor.withAlpha(255)) {
    setPosition(options.pos);
    shrinkToFit(options.size);
    setString(text, values);
}

std::unique_ptr<BaseRichText> BaseRichText::create(std::string_view text, std::string_view values,
                                                   const RichTextOptions& options) {
    return std::make_unique<BaseRichText>(text, values, options);
}

void BaseRichText::setString(std::string_view text, std::string_view values) {
    std::string cutText(text);
    const std::vector<Color> colors = cutMarkers(cutText);
    const std::vector<std::string> pieces = Tool::stringSplitNew(cutText, kCut);
    const std::vector<std::string> inserts = Tool::stringSplitNew(values, "|");

    std::vector<engine::TextSpan> spans;
    for (std::size_t i = 0; i < pieces.size(); ++i) {
        spans.push_back({pieces[i], plainColor_});
        // "a<green>b<red>c" with "1|2" gives a, 1 in red, b, 2 in green, c. A value beyond the
        // colours is plain, one beyond the pieces is dropped, and a piece without a value stands
        // alone.
        if (i < inserts.size()) spans.push_back({inserts[i], i < colors.size() ? colors[i] : plainColor_});
    }
    setSpans(std::move(spans));
}

}  // namespace salient
