/*
 * Reads art manifests into lists of images, fonts and glyph requests. A Reader walks the indented
 * lines from the top, fills in the expressions of each with the current scope, and then repeats a
 * body for a loop, changes the defaults for a body, or adds an entry. Scope and defaults are
 * handed down and so end with their block, but the sheet and its scale are members of the Reader
 * and hold until the next sheet line, so the order of lines matters. expandAll turns the finished
 * image entries into drawings.
 */
#include "tools/bake/art/Manifest.h"

#include <algorithm>
#include <cctype>

#include "tools/bake/Text.h"
#include "tools/bake/Work.h"
#include "tools/bake/art/Expression.h"

namespace bake {
namespace {

using Words = std::vector<std::string>;

// Share of the full advance that characters below 0x80 get when a font sets no narrow advance.
constexpr double kNarrowShare = 0.6;

Size parseSize(const std::string& word) {
    const Words sides = split(word, 'x');
    base::require(sides.size() == 2, "\"{}\" is not a size such as 64x48", word);
    const Size size{toNumber(sides[0]), toNumber(sides[1])};
    base::require(size.width >= 1 && size.height >= 1, "{} is too small", word);
    return size;
}

std::array<double, 4> parseInsets(const std::string& text) {
    const Words given = split(text, ',');
    base::require(given.size() == 1 || given.size() == 2 || given.size() == 4, "insets are 1, 2 or 4 numbers");
    std::array<double, 4> insets{};
    // The remainder repeats a short list: 8,4 becomes 8,4,8,4, which is 8 on the left and right
    // and 4 at the top and bottom.
    for (std::size_t side = 0; side < insets.size(); ++side) insets[side] = toNumber(given[side % given.size()]);
    return insets;
}

/// The line's drawing, size and parameters laid over `picture`. The first word is not one of them.
Picture overlaid(Picture picture, const Arguments& arguments) {
    for (std::size_t index = 1; index < arguments.words.size(); ++index) {
        const std::string& word = arguments.words[index];
        // A leading digit marks a size, so a drawing whose name starts with one cannot be chosen
        // here. When several sizes or drawings are given, the last one wins.
        if (std::isdigit(static_cast<unsigned char>(word[0]))) {
            picture.size = parseSize(word);
        } else {
            picture.drawing = word;
        }
    }
    // A parameter set here replaces an inherited one of the same name and leaves the others in
    // place.
    for (const auto& [name, value] : arguments.options) picture.parameters[name] = value;
    return picture;
}

class Reader {
public:
    Reader(Manifest& manifest, const Database& templates, std::string sheet)
        : manifest_(manifest), templates_(templates), sheet_(std::move(sheet)) {}

    void readBlock(const std::vector<Line>& lines, const Scope& scope, const Picture& defaults) {
        for (const Line& line : lines) {
            // Filled in as a copy, because a loop reads the same line again with other values.
            Words words = line.words;
            within(line.origin, [&] {
                for (std::string& word : words) word = scope.fill(word);
            });
            if (words[0] == "for") {
                readLoop(line, words, scope, defaults);
            } else if (words[0] == "with") {
                // The new defaults go to the body alone, so the lines after the block do not see
                // them.
                readBlock(line.body, scope, within(line.origin, [&] { return overlaid(defaults, Arguments(words)); }));
            } else {
                within(line.origin, [&] { readEntry(line, words, defaults); });
                base::require(line.body.empty() || words[0] == "sheet", "{}: nothing can be indented below this line",
                              line.origin);
                // In practice this is the body of a sheet line. The sheet it names stays in force
                // after the body ends.
                readBlock(line.body, scope, defaults);
            }
        }
    }

private:
    void readLoop(const Line& line, const Words& words, const Scope& outer, const Picture& defaults) {
        const auto in = std::ranges::find(words, "in");
        base::require(in != words.end(), "{}: expected: for NAME... in VALUES", line.origin);
        const Words names(words.begin() + 1, in);
        const Words values = within(line.origin, [&] { return loopValues(Words(in + 1, words.end())); });
        // The names are tested first, which keeps the remainder from dividing by zero. Names a b
        // with values 1 2 3 4 make two rounds, 1 2 and 3 4, and no values make no rounds.
        base::require(!names.empty() && values.size() % names.size() == 0, "{}: {} values do not fit {} names",
                      line.origin, values.size(), names.size());
        for (auto value = values.begin(); value != values.end();) {
            // A fresh scope for each round keeps the loop's names from reaching past its body.
            Scope scope = outer.inner();
            for (const std::string& name : names) scope.set(name, *value++);
            readBlock(line.body, scope, defaults);
        }
    }

    /// The values of all rounds, one round after another.
    Words loopValues(const Words& words) const {
        Words values;
        if (words.size() == 2 && words[0] == "sql") {
            // Columns are laid end to end, so a query of two columns suits a loop over two names,
            // with one row to a round.
            for (const Database::Row& row : templates_.select(words[1]))
                values.insert(values.end(), row.begin(), row.end());
            return values;
        }
        // Both ends of a range are included and cut to whole numbers: 1..3 gives 1, 2 and 3, while
        // 3..1 gives nothing. A lone | is dropped, so it can set rounds apart for the eye.
        for (const std::string& word : words) {
            if (const auto dots = word.find(".."); dots != word.npos) {
                const auto last = static_cast<int>(toNumber(word.substr(dots + 2)));
                for (auto n = static_cast<int>(toNumber(word.substr(0, dots))); n <= last; ++n) {
                    values.push_back(std::to_string(n));
                }
            } else if (word != "|") {
                values.push_back(word);
            }
        }
        return values;
    }

    void readEntry(const Line& line, const Words& words, const Picture& defaults) {
        if (words[0] == "sheet") {
            readSheet(Arguments(words));
        } else if (words[0] == "font") {
            // Drops the word font, so that the font's names come first, where overlaid skips them.
            readFont(line, Arguments(Words(words.begin() + 1, words.end())), defaults);
        } else if (words[0] == "glyphs") {
            base::require(words.size() >= 3, "expected: glyphs FONT TEXT");
            for (auto text = words.begin() + 2; text != words.end(); ++text) {
                manifest_.glyphs.push_back({words[1], line.origin, *text});
            }
        } else {
            readImage(line, Arguments(words), defaults);
        }
    }

    void readSheet(Arguments arguments) {
        base::require(arguments.words.size() == 2, "expected: sheet NAME [scale=N]");
        sheet_ = arguments.words[1];
        // Without a scale the sheet goes back to the default, not to the scale of the sheet before
        // it.
        scale_ = static_cast<int>(arguments.takeNumber("scale", kInterfaceScale));
        base::require(scale_ >= 1, "a scale is a whole number from 1");
        arguments.requireNoOptions();
    }

    void readFont(const Line& line, Arguments arguments, const Picture& defaults) {
        // advance and narrow are taken out before overlaid runs, as it copies the line's options
        // into the parameters of the drawing.
        FontEntry font{.origin = line.origin, .advance = arguments.takeNumber("advance", 0)};
        font.narrowAdvance = arguments.takeNumber("narrow", 0);
        font.glyph = overlaid(defaults, arguments);
        base::require(!arguments.words.empty() && font.glyph.size, "expected: font NAME DRAWING WxH");
        font.names = split(arguments.words[0], ',');
        // 0 stands for not given. The order counts, because the narrow advance derives from the
        // full one: a glyph 40 wide gets 40 and 24.
        if (font.advance == 0) font.advance = font.glyph.size->width;
        if (font.narrowAdvance == 0) font.narrowAdvance = font.advance * kNarrowShare;
        manifest_.fonts.push_back(std::move(font));
    }

    void readImage(const Line& line, const Arguments& arguments, const Picture& defaults) {
        base::require(!arguments.words.empty(), "expected: NAME DRAWING [WxH] [PARAMETER=VALUE...]");
        ImageEntry image{.names = split(arguments.words[0], ','),
                         .origin = line.origin,
                         .picture = overlaid(defaults, arguments),
                         .sheet = sheet_,
                         .scale = scale_};
        // Looked up after the defaults are applied, so a with line can set the insets of many
        // images. Extracting removes the entry, so the drawing does not get it as a parameter.
        if (const auto insets = image.picture.parameters.extract("insets")) {
            image.insets = parseInsets(insets.mapped());
        }
        manifest_.images.push_back(std::move(image));
    }

    Manifest& manifest_;
    const Database& templates_;
    std::string sheet_;
    int scale_ = kInterfaceScale;
};

}  // namespace

void Manifest::read(const Source& source, const Palette& palette, const Database& templates) {
    // Each file starts on a sheet named after it, such as sheets/units for units.txt, and at the
    // default scale. A new Reader means that no sheet carries over from a file read before.
    Reader reader(*this, templates, "sheets/" + source.name.substr(0, source.name.rfind('.')));
    reader.readBlock(readScript(source), Scope(palette), {});
}

std::vector<Svg> expandAll(const std::vector<ImageEntry>& images, const Drawings& drawings) {
    std::vector<Svg> expanded(images.size());
    // The slots exist beforehand and each call fills its own, which keeps the order of the images
    // without a lock.
    inParallel(images.size(), [&](std::size_t index) {
        expanded[index] = within(images[index].origin, [&] { return drawings.expand(images[index].picture); });
    });
    return expanded;
}

}  // namespace bake
