#include "engine/Text/TextFlow.h"

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

constexpr std::u32string_view kNeverFirst = U" ,.!?:;%)]}，。、！？：；％）】》」』”’…～";
constexpr std::u32string_view kNeverLast = U"([{（【《「『“‘";
constexpr char32_t kFirstIdeograph = 0x2E80;
constexpr char32_t kFirstHan = 0x3400;
constexpr char32_t kLastHan = 0x9FFF;
/// A line of so many characters gives the last of them to a letter that would end the paragraph alone.
constexpr std::size_t kGenerousLine = 8;
/// Text that was measured to fit must not wrap over a rounding error.
constexpr float kSlack = 0.01f;

bool isMeasureWord(char32_t before, char32_t after) {
    return before >= U'0' && before <= U'9' && after >= kFirstHan && after <= kLastHan;
}

bool mayBreakBetween(char32_t before, char32_t after) {
    if (kNeverFirst.find(after) != kNeverFirst.npos || kNeverLast.find(before) != kNeverLast.npos) return false;
    if (isMeasureWord(before, after)) return false;
    return before == U' ' || before == U'-' || before >= kFirstIdeograph || after >= kFirstIdeograph;
}

/// Where to end a line that could go on to `end`, so that no lonely letter follows it.
std::size_t sparingALonelyLetter(std::u32string_view text, std::size_t start, std::size_t end) {
    const std::u32string_view rest = text.substr(end, text.find(U'\n', end) - end);
    const auto letters =
        std::ranges::count_if(rest, [](char32_t c) { return kNeverFirst.find(c) == kNeverFirst.npos; });
    if (letters != 1 || end - start < kGenerousLine) return end;
    std::size_t earlier = end - 1;
    while (earlier > start && !mayBreakBetween(text[earlier - 1], text[earlier])) --earlier;
    return end - earlier < kGenerousLine / 2 ? earlier : end;
}

/// One past the last character of the line that begins at `start`.
std::size_t endOfLine(std::u32string_view text, std::span<const float> advances, std::size_t start, float wrapWidth) {
    float x = 0;
    std::size_t lastBreak = start;
    for (std::size_t i = start; i < text.size(); ++i) {
        if (text[i] == U'\n') return i + 1;
        x += advances[i];
        if (wrapWidth <= 0 || i == start) continue;
        if (mayBreakBetween(text[i - 1], text[i])) lastBreak = i;
        if (x > wrapWidth + kSlack && text[i] != U' ')
            return lastBreak > start ? sparingALonelyLetter(text, start, lastBreak) : i;
    }
    return text.size();
}

}  // namespace

TextFlow::TextFlow(std::u32string_view text, std::span<const float> advances, float wrapWidth) {
    places_.reserve(text.size() + 1);
    float x = 0;
    for (std::size_t start = 0; start < text.size();) {
        const std::size_t end = endOfLine(text, advances, start, wrapWidth);
        float inked = x = 0;
        for (; start < end; ++start) {
            places_.push_back({x, lineCount()});
            if (text[start] != U'\n') x += advances[start];
            // Spaces that end a wrapped line hang outside it.
            if (wrapWidth <= 0 || (text[start] != U' ' && text[start] != U'\n')) inked = x;
        }
        lineWidths_.push_back(inked);
    }
    if (text.empty() || text.back() == U'\n') lineWidths_.push_back(x = 0);
    places_.push_back({x, lineCount() - 1});
}

void TextFlow::align(Align align, float width) {
    if (align == Align::Left) return;
    const float share = align == Align::Center ? 0.5f : 1;
    for (Place& place : places_) place.x += (width - lineWidths_[place.line]) * share;
}

std::size_t TextFlow::indexNear(Place wanted) const {
    const auto line = std::ranges::equal_range(places_, wanted.line, {}, &Place::line);
    const auto distance = [&](const Place& place) { return std::abs(place.x - wanted.x); };
    return std::ranges::min_element(line, {}, distance) - places_.begin();
}

float TextFlow::width() const {
    return std::ranges::max(lineWidths_);
}

}  // namespace engine
