/*
 * Checks where text breaks and how large it becomes, from the bare line flow through labels and
 * rich text to bitmap fonts. Most expected sizes follow from full-width characters being as wide
 * as the font size. Tests that need files write them through Resources, and those that expect
 * complaints collect them quietly and count them.
 */
#include <gtest/gtest.h>

#include "base/Error.h"
#include "base/Utf8.h"
#include "engine/Text/BitmapLabel.h"
#include "engine/Text/Label.h"
#include "engine/Text/RichText.h"
#include "engine/Text/TextFlow.h"
#include "tests/engine/Resources.h"

namespace engine {
namespace {

/// The text with a bar at each line break, every character being one wide.
std::string broken(std::string_view utf8, float width) {
    const std::u32string text = base::Utf8::decode(utf8);
    const TextFlow flow(text, std::vector<float>(text.size(), 1), width);
    std::u32string marked;
    for (std::size_t i = 0; i < text.size(); ++i) {
        marked += text[i];
        // Place i + 1 after the last character is the end of the text, so a trailing newline shows
        // a bar too.
        if (flow.place(i + 1).line != flow.place(i).line) marked += U'|';
    }
    return base::Utf8::encode(marked);
}

// Width 0 means no wrapping, and a line takes at least one character even at 0.5. Closing marks do
// not start a line and an opening bracket does not end one. A number stays with its percent sign
// or the word after it. The space after "the" may hang over: that line has 9 characters at width
// 8.
TEST(TextFlow, BreaksLinesWhereAReaderExpects) {
    const struct {
        const char* text;
        float width;
        const char* expected;
    } cases[] = {
        {"一二三四五", 0, "一二三四五"},
        {"一二三四五", 2, "一二|三四|五"},
        {"一二三，四", 3, "一二|三，四"},
        {"一二（三）", 3, "一二|（三）"},
        {"伤害120%", 4, "伤害|120%"},
        {"hold the line", 8, "hold the |line"},
        {"abcdefg", 3, "abc|def|g"},
        {"一\n\n二\n", 5, "一\n|\n|二\n|"},
        {"一二", 0.5f, "一|二"},
        {"是否花费钻石购买体力？", 10, "是否花费钻石购买|体力？"},
        {"花费50钻石购买80体力", 10, "花费50钻石购买|80体力"},
    };
    for (const auto& [text, width, expected] : cases) EXPECT_EQ(broken(text, width), expected);
}

TEST(Label, IsMeasurableAtOnce) {
    Label label("一二三四五", 20);
    const float line = label.lineHeight();
    EXPECT_EQ(label.size(), Size(100, line));

    label.setWrapWidth(50);
    EXPECT_EQ(label.size(), Size(50, 3 * line));
    label.setAlign(Align::Center);
    // The last line holds one character of 20, centered in 50: it runs from 15 to 35. Its y is 0
    // because heights count up from the bottom line.
    EXPECT_EQ(label.caretAt(base::Utf8::length(label.text())), Vec2(35, 0));

    label.setWrapWidth(0);
    // A height of 0 sets no limit. The fit only shrinks: the shorter text below returns to its
    // natural 20.
    label.shrinkToFit({60, 0});
    EXPECT_EQ(label.width(), 60);
    label.setText("一");
    EXPECT_EQ(label.width(), 20);
    label.setText("");
    EXPECT_EQ(label.width(), 0);
}

TEST(Label, SurvivesBadTextAndBadFonts) {
    const Resources resources;
    const base::QuietReports quiet;
    resources.write("damaged.ttf", "not a font");
    for (const char* font : {"absent.ttf", "damaged.ttf"}) {
        EXPECT_EQ(Label("一", 20, font).width(), 20);
        EXPECT_EQ(Label("二", 20, font).width(), 20);
        // Two labels share the bad font, but it is reported once.
        EXPECT_EQ(base::takeReports().size(), 1) << font;
    }

    // The length is given because the text contains a null byte, which would otherwise end it. The
    // bytes are 1 + 1 + 1 + 1 + 3 + 4 = 11.
    Label label(std::string("\xff\xe4\0\t\u200b\U0001F600", 11), 2000);
    label.setOutline(Color::Black, 2);
    Renderer renderer;
    EXPECT_NO_THROW(label.visit(renderer, {}));
}

TEST(RichText, WrapsAcrossItsSpans) {
    RichText text({60, 0}, 20);
    text.setSpans({{"一二", Color::White}, {"三四", Color::Black}});
    // Three characters of 20 fit into 60, so the break falls inside the second span.
    EXPECT_EQ(text.lineCount(), 2);
    EXPECT_EQ(text.visibleText(), "一二三四");
}

class BitmapLabels : public testing::Test {
protected:
    BitmapLabels() { resources.write("fnt/page.png", Bitmap({44, 20})); }

    Resources resources;
    base::QuietReports quiet;
};

TEST_F(BitmapLabels, CutAStripFromItsFirstCharacter) {
    BitmapLabel label("/9", DigitStrip{"fnt/page.png", {4, 20}, U'/'});
    EXPECT_EQ(label.size(), Size(8, 20));
    label.setPosition(100, 100);
    Renderer renderer;
    label.visit(renderer, {});
    renderer.finish();
    ASSERT_EQ(renderer.quads().size(), 2);
    // The strip has 44 / 4 = 11 cells and starts at "/", so "9" is the cell at index 10 and begins
    // at 40/44.
    EXPECT_FLOAT_EQ(renderer.quads()[1][0].texel.x, 10.f / 11);

    label.setText("1x2x");
    EXPECT_EQ(label.width(), 8);
    // The unknown "x" takes no width and is reported once, though it occurs twice.
    EXPECT_EQ(base::takeReports().size(), 1);
}

TEST_F(BitmapLabels, LetDigitsShareTheirOutlines) {
    resources.write("pack.plist", R"(<plist><dict>
        <key>frames</key><dict><key>fnt/hit.png</key><dict>
          <key>frame</key><string>{{0,0},{40,20}}</string><key>insets</key><string>{1,0,1,0}</string></dict></dict>
        <key>metadata</key><dict><key>textureFileName</key><string>fnt/page.png</string></dict></dict></plist>)");
    resources.write("frames.json", R"({"fnt/hit.png": "pack.plist"})");
    // The insets take 1 + 1 off each cell of 4, so three digits advance 2 each.
    EXPECT_EQ(BitmapLabel("012", DigitStrip{"fnt/hit.png", {4, 20}}).size(), Size(6, 20));
}

TEST_F(BitmapLabels, ReadAFontAtItsScaleAndRefuseAMalformedOne) {
    const std::string head = "common lineHeight=24 scaleW=44 scale=2\npage id=0 file=\"page.png\"\n";
    resources.write("fnt/good.fnt",
                    head + "char id=19968 x=0 y=0 width=20 height=20 xoffset=0 yoffset=2 xadvance=22\n");
    // Character 19968 is "一". At scale 2 the wider line is 2 * 22 / 2 = 22, and two lines are 2 *
    // 24 / 2 = 24 high.
    EXPECT_EQ(BitmapLabel("一一\n一", "res/fnt/good.fnt").size(), Size(22, 24));

    for (const std::string& text : {std::string(), head + "char id=1 x=oops\n", std::string("char id=1\n")}) {
        resources.write("fnt/bad.fnt", text);
        EXPECT_THROW(BitmapLabel("", "fnt/bad.fnt"), base::Error) << text;
    }
    EXPECT_THROW(BitmapLabel("", "fnt/absent.fnt"), base::Error);
}

}  // namespace
}  // namespace engine
