/*
 * Expands the drawings of the art sources into SVG that needs nothing else. The library parses
 * each file once and keeps its symbols under "file/id". An Expansion then walks a symbol's
 * elements, fills in expressions from the scopes, follows "use", "if", "repeat" and "let", and
 * appends the text to one body. Ids get a prefix per use, while gradients are collected as the
 * body grows and are written into the definitions in front of it at the end.
 */
#include "tools/bake/art/Drawings.h"

#include <algorithm>
#include <deque>
#include <pugixml.hpp>
#include <set>

#include "tools/bake/Text.h"
#include "tools/bake/Work.h"
#include "tools/bake/Xml.h"
#include "tools/bake/art/Expression.h"

namespace bake {
namespace {

// The picture's own drawing has depth 0, so 24 levels are allowed and the 25th fails.
constexpr int kMaxNesting = 24;
constexpr int kMaxRepeat = 2000;

using Names = std::set<std::string_view>;
const Names kSymbolAttributes = {"id", "viewBox", "width", "height"};
const Names kControlAttributes = {"if", "repeat"};
const Names kPaintAttributes = {"fill", "stroke", "stop-color", "flood-color"};
/// What a <use> applies to the drawing as a whole, and what it places it by. All else is a parameter.
const Names kGroupAttributes = {"transform", "opacity", "clip-path", "filter", "mask"};
const Names kPlacingAttributes = {"href", "x", "y", "width", "height"};

// Drawings point into the document, and messages count lines in the text, so both stay for as long
// as the library.
struct File {
    std::string name;  ///< Without ".svg".
    std::string origin;
    std::string text;
    pugi::xml_document document;

    std::string originOf(std::ptrdiff_t offset) const { return fmt::format("{}:{}", origin, lineAt(text, offset)); }
};

struct ViewBox {
    double x = 0;
    double y = 0;
    Size size;
};

struct Drawing {
    const File* file = nullptr;
    pugi::xml_node symbol;
    std::optional<ViewBox> viewBox;
    std::optional<Size> size;
};

Drawing readDrawing(const File& file, pugi::xml_node symbol) {
    base::require(std::string_view(symbol.name()) == "symbol" && symbol.attribute("id"), "expected <symbol id=...>");
    Drawing drawing{&file, symbol};
    if (const auto viewBox = symbol.attribute("viewBox")) {
        const auto numbers = splitWords(viewBox.value());
        base::require(numbers.size() == 4, "a viewBox has four numbers");
        drawing.viewBox = {toNumber(numbers[0]), toNumber(numbers[1]), {toNumber(numbers[2]), toNumber(numbers[3])}};
        drawing.size = drawing.viewBox->size;
    }
    // An explicit width and height win over the size of the view box.
    if (const auto width = symbol.attribute("width")) {
        drawing.size = {toNumber(width.value()), toNumber(symbol.attribute("height").value())};
    }
    return drawing;
}

/// The transform that centres a view box in a box of the given size.
std::string fit(const ViewBox& view, Size box) {
    // The smaller scale lets the whole view box fit: 24x24 in a box of 48x24 keeps scale 1 and
    // moves by (48 - 24) / 2 = 12 to the right. The view box's own origin is scaled and
    // subtracted.
    const double scale = std::min(box.width / view.size.width, box.height / view.size.height);
    return fmt::format("translate({:g} {:g}) scale({:g})", (box.width - view.size.width * scale) / 2 - view.x * scale,
                       (box.height - view.size.height * scale) / 2 - view.y * scale, scale);
}

}  // namespace

struct Drawings::Library {
    const Palette& palette;
    // A deque, since drawings hold pointers to its files, and these stay put when more are added
    // at the end.
    std::deque<File> files;
    std::map<std::string, Drawing, std::less<>> drawings;

    void load(const Source& source) {
        File& file = files.emplace_back();
        file.name = source.name.substr(0, source.name.rfind('.'));
        file.origin = source.origin;
        file.text = source.read();
        parseXml(file.document, file.text, file.origin);
        for (const pugi::xml_node symbol : file.document.document_element()) {
            try {
                const std::string name = fmt::format("{}/{}", file.name, symbol.attribute("id").value());
                base::require(drawings.emplace(name, readDrawing(file, symbol)).second, "{} is already defined", name);
            } catch (const base::Error& error) {
                base::fail("{}: {}", file.originOf(symbol.offset_debug()), error.what());
            }
        }
    }

    const Drawing& find(std::string_view name) const {
        const auto found = drawings.find(name);
        base::require(found != drawings.end(), "there is no drawing \"{}\"", name);
        return found->second;
    }
};

/// Writes out one picture.
class Drawings::Expansion {
public:
    explicit Expansion(const Library& library) : library_(library) {}

    Svg run(const Picture& picture) {
        const Drawing& drawing = library_.find(picture.drawing);
        const auto size = picture.size ? picture.size : drawing.size;
        base::require(size, "{} has no size of its own", picture.drawing);
        try {
            writeDrawing(drawing, *size, picture.parameters, 0);
        } catch (const base::Error& error) {
            // No child was reached yet, for instance when the picture has a parameter that the
            // drawing lacks, so there is no place to add.
            if (!place_.file) throw;
            base::fail("{}: {}", place_.file->originOf(place_.node.offset_debug()), error.what());
        }

        std::string definitions;
        for (const auto& [description, id] : gradients_) definitions += Gradient::toSvg(description, id);
        return {fmt::format(R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 {:g} {:g}" )"
                            R"(preserveAspectRatio="none" stroke-linejoin="round" stroke-linecap="round" )"
                            R"(font-family="WenQuanYi Micro Hei"><defs>{}</defs>{}</svg>)",
                            size->width, size->height, definitions, body_),
                *size};
    }

private:
    /// One use of a drawing.
    struct Instance {
        const File* file;
        Size size;  ///< Of the space that it draws in.
        std::string idPrefix;
        int depth;
    };

    // The parameters come by value because each one that the symbol declares is taken out; what is
    // left over was never declared and is an error.
    void writeDrawing(const Drawing& drawing, Size box, Options parameters, int depth) {
        base::require(depth < kMaxNesting, "drawings use each other without end");
        const Instance instance{drawing.file, drawing.viewBox ? drawing.viewBox->size : box,
                                fmt::format("d{}-", ++instances_), depth};
        // A scope of its own: the drawing sees its parameters and the palette, but no variables of
        // the drawing that uses it.
        Scope scope(library_.palette);
        scope.set("w", instance.size.width);
        scope.set("h", instance.size.height);
        for (const pugi::xml_attribute attribute : drawing.symbol.attributes()) {
            if (kSymbolAttributes.contains(attribute.name())) continue;
            auto given = parameters.extract(attribute.name());
            // Defaults see w, h and the parameters before them. With r="4" and d="{r * 2}", giving
            // r as 6 makes d 12. A given value is taken as it is, since writeUse has already
            // filled it in.
            scope.set(attribute.name(), given ? std::move(given.mapped()) : scope.fill(attribute.value()));
        }
        if (!parameters.empty()) {
            base::fail("{}/{} has no parameter \"{}\"", drawing.file->name, drawing.symbol.attribute("id").value(),
                       parameters.begin()->first);
        }
        body_ += drawing.viewBox ? fmt::format(R"(<g transform="{}">)", fit(*drawing.viewBox, box)) : "<g>";
        writeChildren(drawing.symbol, instance, scope);
        body_ += "</g>";
    }

    void writeChildren(pugi::xml_node parent, const Instance& instance, const Scope& outer) {
        // A "let" holds for the siblings after it and what they contain, and ends with the parent.
        Scope scope = outer.inner();
        for (const pugi::xml_node child : parent) {
            place_ = {instance.file, child};
            if (child.type() != pugi::node_element) {
                // The parser has decoded the entities, so text must be escaped again.
                body_ += escapeXml(scope.fill(child.value()));
            } else if (std::string_view(child.name()) == "let") {
                for (const auto attribute : child.attributes())
                    scope.set(attribute.name(), scope.fill(attribute.value()));
            } else if (child.attribute("repeat")) {
                writeRepeated(child, instance, scope);
            } else {
                writeElement(child, instance, scope);
            }
        }
    }

    /// The braces round the expression of `if` and `repeat` may be left out.
    static std::string_view controlExpression(pugi::xml_attribute attribute) {
        const std::string_view text = attribute.value();
        return text.starts_with('{') && text.ends_with('}') ? text.substr(1, text.size() - 2) : text;
    }

    void writeRepeated(pugi::xml_node element, const Instance& instance, const Scope& outer) {
        const double count = toNumber(outer.evaluate(controlExpression(element.attribute("repeat"))));
        base::require(count <= kMaxRepeat, "{} repetitions are too many", count);
        Scope scope = outer.inner();
        // A count of 2.5 gives the indexes 0, 1 and 2; zero or less gives nothing.
        for (int index = 0; index < count; ++index) {
            scope.set("i", index);
            // The element's own "if" is tested in each round and can use i. A repeat inside has
            // its own i, which hides this one.
            writeElement(element, instance, scope);
        }
    }

    void writeElement(pugi::xml_node element, const Instance& instance, const Scope& scope) {
        // A failed test skips the element before anything in it is evaluated, which also lets a
        // drawing use itself and stop.
        if (const auto test = element.attribute("if"); test && !scope.holds(controlExpression(test))) return;
        const std::string_view name = element.name();
        if (name == "use") return writeUse(element, instance, scope);

        body_.append("<").append(name);
        for (const pugi::xml_attribute attribute : element.attributes()) {
            if (!kControlAttributes.contains(attribute.name())) writeAttribute(attribute, instance, scope);
        }
        body_ += ">";
        writeChildren(element, instance, scope);
        body_.append("</").append(name).append(">");
    }

    // Ids and references to them get the same prefix: in use 3, "leaf" becomes "d3-leaf" and
    // "url(#leaf)" becomes "url(#d3-leaf)". A gradient's reference is made by paint and gets none,
    // as gradients are shared by the whole picture.
    void writeAttribute(pugi::xml_attribute attribute, const Instance& instance, const Scope& scope) {
        constexpr std::string_view kReference = "url(#";
        const std::string_view name = attribute.name();
        std::string value = scope.fill(attribute.value());
        if (name == "id") {
            value.insert(0, instance.idPrefix);
        } else if (value.starts_with(kReference)) {
            value.insert(kReference.size(), instance.idPrefix);
        } else if (kPaintAttributes.contains(name)) {
            value = paint(value);
        }
        body_.append(" ").append(name).append("=\"").append(escapeXml(value)).append("\"");
    }

    std::string paint(const std::string& value) {
        if (const Color* named = library_.palette.find(value)) return named->text();
        if (!Gradient::isOne(value)) return value;
        // The id is made from the size before insertion, so the first is g0; a description met
        // before keeps its id.
        const auto entry = gradients_.try_emplace(value, fmt::format("g{}", gradients_.size())).first;
        return fmt::format("url(#{})", entry->second);
    }

    void writeUse(pugi::xml_node use, const Instance& instance, const Scope& scope) {
        Arguments target(splitWords(scope.fill(use.attribute("href").value())));
        base::require(target.words.size() == 1, "href names one drawing");
        std::string_view name = target.words[0];
        if (name.starts_with('#')) name.remove_prefix(1);
        // In the file "tree", "#leaf" and "leaf" both mean "tree/leaf"; a name with another slash
        // is taken whole.
        const bool isLocal = name.find('/') == name.npos;
        const Drawing& drawing =
            library_.find(isLocal ? fmt::format("{}/{}", instance.file->name, name) : std::string(name));

        // Two groups: the outer one carries the transform and effects, the inner one the offset,
        // so a transform applies to the already moved drawing. These attributes belong to the
        // using drawing and get its id prefix.
        body_ += "<g";
        for (const pugi::xml_attribute attribute : use.attributes()) {
            const std::string_view key = attribute.name();
            if (kGroupAttributes.contains(key)) {
                writeAttribute(attribute, instance, scope);
            } else if (!kPlacingAttributes.contains(key) && !kControlAttributes.contains(key)) {
                // Filled here, in the scope of the using drawing, since the one used cannot see
                // it.
                target.options[attribute.name()] = scope.fill(attribute.value());
            }
        }
        const auto number = [&](const char* key, double fallback) {
            const auto attribute = use.attribute(key);
            return attribute ? toNumber(scope.fill(attribute.value())) : fallback;
        };
        // A drawing without a size takes that of the space it is used in. Width and height are
        // replaced one by one, so giving only a width keeps the natural height.
        const Size natural = drawing.size.value_or(instance.size);
        body_ += fmt::format(R"svg(><g transform="translate({:g} {:g})">)svg", number("x", 0), number("y", 0));
        writeDrawing(drawing, {number("width", natural.width), number("height", natural.height)},
                     std::move(target.options), instance.depth + 1);
        body_ += "</g></g>";
    }

    const Library& library_;
    std::string body_;
    std::map<std::string, std::string> gradients_;  ///< Their ids, by description.
    int instances_ = 0;
    struct {
        const File* file = nullptr;
        pugi::xml_node node;
    } place_;  ///< The element being written, for messages.
};

// The library refers to the palette without copying it, so the palette must outlive this object.
Drawings::Drawings(const Sources& sources, const Palette& palette) : library_(new Library{palette}) {
    for (const Source& source : sources.list("art", ".svg")) library_->load(source);
}

// Defined here because Library is incomplete in the header, and unique_ptr needs the whole type to
// delete it.
Drawings::~Drawings() = default;

// What changes while expanding lives in a new Expansion, and the library is only read, so calls do
// not affect each other.
Svg Drawings::expand(const Picture& picture) const {
    return Expansion(*library_).run(picture);
}

}  // namespace bake
