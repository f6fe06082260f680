/*
 * Turns what a script calls a thing into nodes of the running scene, and puts the screen into
 * words. `findTarget` starts from the shown nodes in drawing order and lets `select` narrow them
 * at each step between ">", going on with the descendants of what matched. Nodes are returned as
 * plain pointers into the scene, so they are good only while it keeps them.
 */
#include "tools/drive/Target.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <typeindex>
#include <unordered_map>

#include "base/Error.h"

using namespace engine;

namespace drive {
namespace {

// Stopping at a hidden or flattened node leaves out everything below it too. A parent goes in
// before its children, which keeps the drawing order.
void collectShown(Node& node, std::vector<Node*>& nodes) {
    if (!node.isVisible() || node.scaleX() == 0 || node.scaleY() == 0) return;
    nodes.push_back(&node);
    for (Node* child : node.children()) collectShown(*child, nodes);
}

/// Nodes without a size only group others, and count as on the screen wherever they stand.
bool isOnScreen(const Node* node) {
    if (node->localBounds().isEmpty()) return true;
    // Only the tap point is tested for clipping, so a node whose middle is clipped away does not
    // count even if an edge of it still shows.
    return node->worldBounds().intersects(Director::get().visibleRect()) && !node->isClippedAt(tapPoint(*node));
}

/// The same as the node's own answer, which takes long to work out.
const std::string& classNameOf(const Node& node) {
    static std::unordered_map<std::type_index, std::string> names;
    // Keyed by the dynamic type, so all nodes of one class must give the same class name.
    std::string& name = names[typeid(node)];
    if (name.empty()) name = node.className();
    return name;
}

bool answersTo(const Node& node, std::string_view word) {
    if (node.name() == word) return true;
    // A word with "#" is settled here: it is compared with the tag and never with a text or class.
    if (word.starts_with('#')) return word.substr(1) == std::to_string(node.tag());
    if (const std::string text = node.visibleText(); !text.empty() && matches(word, text)) return true;
    // Class names are tried only for words with a capital. `front` needs a word that is not empty,
    // which `select` sees to.
    return std::isupper(static_cast<unsigned char>(word.front())) && classNameOf(node) == word;
}

/// Takes a closing "[N]" off `word`.
std::optional<std::size_t> takeOrdinal(std::string_view& word) {
    const auto bracket = word.rfind('[');
    std::size_t ordinal = 0;
    if (bracket == std::string_view::npos || bracket == 0) return std::nullopt;
    // Parsing stops at the first character that is no digit, and exactly "]" must be left.
    // "Item[2]" becomes "Item" and 2, while "Item[2]x" and "[2]" stay whole words.
    if (std::string_view(std::from_chars(word.begin() + bracket + 1, word.end(), ordinal).ptr, word.end()) != "]") {
        return std::nullopt;
    }
    word = word.substr(0, bracket);
    return ordinal;
}

std::vector<Node*> select(std::vector<Node*> nodes, std::string_view word) {
    base::require(!word.empty(), "a target has an empty step");
    const auto ordinal = takeOrdinal(word);
    std::erase_if(nodes, [&](const Node* node) { return !answersTo(*node, word) || !isOnScreen(node); });
    if (!ordinal) return nodes;
    // Ordinals count from 1; one beyond the matches finds nothing rather than failing.
    if (*ordinal < 1 || *ordinal > nodes.size()) return {};

    // Orders by falling y, then by rising x. Rounding y puts nearly level nodes in one row: of
    // (200, 100.2) and (50, 99.8), both at 100, the second comes first and is "[1]".
    std::ranges::stable_sort(nodes, {}, [](const Node* node) {
        const Vec2 point = tapPoint(*node);
        return std::pair(-std::lround(point.y), point.x);
    });
    return {nodes[*ordinal - 1]};
}

void describe(const Node& node, int depth, std::string& out) {
    if (!node.isVisible()) return;
    const std::string text = node.visibleText();
    // Leaves out only leaves that a script could hardly name; a nameless node with children still
    // gets its line, so that the indentation shows the nesting.
    const bool anonymous = node.name().empty() && node.tag() == Node::kNoTag && text.empty() && node.childCount() == 0;
    if (anonymous) return;

    const Rect box = node.worldBounds();
    out += fmt::format("{:{}}{} {}", "", depth, node.className(), node.name());
    if (node.tag() != Node::kNoTag) out += fmt::format(" #{}", node.tag());
    if (!text.empty()) out += fmt::format(" \"{}\"", text);
    out +=
        fmt::format(" {:.0f},{:.0f} {:.0f}x{:.0f}\n", box.center().x, box.center().y, box.size.width, box.size.height);
    for (const Node* child : node.children()) describe(*child, depth + 1, out);
}

}  // namespace

bool matches(std::string_view pattern, std::string_view text) {
    const auto star = pattern.find('*');
    if (star == std::string_view::npos) return pattern == text;
    if (!text.starts_with(pattern.substr(0, star))) return false;
    // Tries each length the star could stand for, including none and the whole rest. For "a*c" and
    // "abc", the remainder "c" fails on "bc" and then fits "c".
    for (std::size_t skipped = star; skipped <= text.size(); ++skipped) {
        if (matches(pattern.substr(star + 1), text.substr(skipped))) return true;
    }
    return false;
}

std::vector<Node*> shownNodes() {
    std::vector<Node*> nodes;
    if (Scene* scene = Director::get().runningScene()) collectShown(*scene, nodes);
    return nodes;
}

std::vector<Node*> findTarget(std::string_view target) {
    std::vector<Node*> nodes = shownNodes();
    for (auto step = target.find('>'); step != std::string_view::npos; step = target.find('>')) {
        std::vector<Node*> inside;
        // In "NewTaskLayer>closeBtn" the button may be at any depth below the layer, but the layer
        // itself is no candidate for the second step.
        for (const Node* outer : select(nodes, target.substr(0, step))) {
            for (Node* child : outer->children()) collectShown(*child, inside);
        }
        nodes = std::move(inside);
        target.remove_prefix(step + 1);
    }
    nodes = select(nodes, target);
    // What is drawn last lies in front, so reversing the drawing order puts the foremost node
    // first.
    std::ranges::reverse(nodes);
    return nodes;
}

Vec2 tapPoint(const Node& node) {
    const Rect box = node.worldBounds();
    const Rect shown = box.intersection(Director::get().visibleRect());
    // A node wholly off the screen falls back to the middle of its own box, so the point may lie
    // outside the screen.
    return (shown.isEmpty() ? box : shown).center();
}

std::string visibleTexts() {
    std::string texts;
    for (const Node* node : shownNodes()) {
        const std::string text = node->visibleText();
        if (!text.empty() && isOnScreen(node)) texts += fmt::format("\"{}\" ", text);
    }
    return texts;
}

std::string describeTree() {
    std::string out;
    if (const Scene* scene = Director::get().runningScene()) describe(*scene, 0, out);
    return out;
}

}  // namespace drive
