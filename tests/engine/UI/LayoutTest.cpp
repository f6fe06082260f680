/*
 * Loads small JSON layouts and checks the node trees that come out, or the message when one is
 * refused. The fixture points the search paths at a temporary folder and puts a shared style file
 * there. load() writes every layout under the same name, so it first has to forget what was loaded
 * under that name before. Search paths and loaded layouts outlast a test, which is why the fixture
 * puts both back at the end.
 */
#include "engine/UI/Layout.h"

#include "base/Error.h"
#include "base/File.h"
#include "engine/Files/Files.h"
#include "engine/UI/Button.h"
#include "engine/UI/ScrollView.h"
#include "tests/engine/Stage.h"

namespace engine::ui {
namespace {

class LayoutTest : public Stage {
protected:
    LayoutTest() {
        files::setSearchPaths({folder.path()});
        // The styles loop and typo are faulty, yet layouts that do not use them have to load: a
        // style's faults may show only once a widget asks for it.
        base::writeFile(folder.path() / "res/styles.json", R"({
            "label": {"fontSize": 11}, "big": {"fontSize": 30, "tag": 7}, "loop": {"style": "loop"},
            "boxed": {"style": "big", "children": [{"node": "frame"}]}, "typo": {"colour": "#fff"}})");
    }
    ~LayoutTest() override {
        files::setSearchPaths(searchPaths);
        forgetLayouts();
    }
    std::unique_ptr<Node> load(std::string_view text, std::optional<Size> size = {}) {
        forgetLayouts();
        base::writeFile(folder.path() / "res/a.json", text);
        return loadLayout("res/a.json", size);
    }

    // Initialised before the constructor's body runs, so it holds the paths from before the
    // fixture replaced them.
    std::vector<std::filesystem::path> searchPaths = files::searchPaths();
    base::TemporaryFolder folder;
};

TEST_F(LayoutTest, PlacesWidgetsAgainstTheirParent) {
    // The size passed in wins over the file's [10, 10]. A widget without a place sits in the
    // middle: 400 by 40 around (400, 200) starts at (200, 180). "100%-30" is 800 - 30 = 770 and
    // "25%+5" is 100 + 5 = 105, with y upwards.
    const auto root = load(R"({"panel": "root", "size": [10, 10], "children": [
        {"button": "centred", "size": ["50%", 40]},
        {"image": "corner", "anchor": "top-right", "size": [20, 20]},
        {"image": "placed", "at": ["100%-30", "25%+5"]},
        {"scroll": "view", "size": [100, 100], "inner": ["100%", 500], "children": [{"image": "deep"}]}]})",
                           Size{800, 400});
    EXPECT_EQ(root->child<Button>("centred")->bounds(), Rect(200, 180, 400, 40));
    EXPECT_EQ(root->child("corner")->bounds(), Rect(780, 380, 20, 20));
    EXPECT_EQ(root->child("placed")->position(), Vec2(770, 105));
    EXPECT_EQ(root->find("view/deep")->position(), Vec2(50, 250));
    EXPECT_EQ(root->find("deep")->parent(), root->child<ScrollView>("view")->content());
}

TEST_F(LayoutTest, MergesStylesAndWritesOutRepeats) {
    // boxed, named last, beats own and brings in big, hence the size 30. The widget's tag 8 beats
    // big's 7, and the style's child comes before the widget's own. Slot 4 in 3 columns falls in
    // column 1, row 1: (10 + 20, 100 - 30). Its tag is 50 + 4. Without a start, tab counts from 1.
    const auto root = load(R"({"node": "", "styles": {"own": {"fontSize": 15}}, "children": [
        {"label": "plain"},
        {"label": "styled", "style": "own boxed", "tag": 8, "children": [{"node": "last"}]},
        {"node": "slot{i}", "repeat": 5, "start": 0, "columns": 3, "at": [10, 100], "step": [20, -30], "tag": 50,
         "children": [{"label": "number", "text": "#{i}"}]},
        {"button": "tab{i}", "each": ["甲", {"name": "special", "text": "乙"}]}]})");
    EXPECT_EQ(root->child<Label>("plain")->fontSize(), 11);
    EXPECT_EQ(root->child<Label>(8)->fontSize(), 30);
    EXPECT_EQ(root->child(8)->children().front()->name(), "frame");
    EXPECT_EQ(root->child("slot4")->position(), Vec2(30, 70));
    EXPECT_EQ(root->child(54)->child<Label>("number")->text(), "#4");
    EXPECT_EQ(root->child("tab1")->visibleText(), "甲");
    EXPECT_EQ(root->child("special")->visibleText(), "乙");
}

TEST_F(LayoutTest, ReadsAFileOnce) {
    load(R"({"node": "first"})");
    std::filesystem::remove(folder.path() / "res/a.json");
    EXPECT_EQ(loadLayout("a.json")->name(), "first");
    EXPECT_THROW(loadLayout("missing.json"), base::Error);
}

TEST_F(LayoutTest, ErrorsNameTheFileTheWidgetAndTheFault) {
    // In the path a widget with an empty name goes by its kind, as in root/image. Text that does
    // not parse has no path, so there only the file is looked for.
    const std::pair<const char*, const char*> cases[] = {
        {R"({"label": "x", "src": "a.png"})", R"("root/x": a label has no key "src")"},
        {R"({"buton": "x"})", R"("root": a child's first key, "buton")"},
        {R"({"image": "", "style": "none"})", R"("root/image": there is no style "none")"},
        {R"({"image": "x", "style": "loop"})", "includes itself"},
        {R"({"image": "x", "style": "typo"})", R"(unknown key "colour")"},
        {R"({"image": "x", "at": ["50", 1]})", R"("root/x": "at")"},
        {R"({"image": "x", "anchor": "middle"})", R"("anchor" cannot be "middle")"},
        {R"({"image": "x", "repeat": 99999999})", "out of range"},
        {R"({"image": )", "a.json"},
    };
    for (const auto& [child, complaint] : cases) {
        try {
            load(fmt::format(R"({{"node": "root", "children": [{}]}})", child));
            ADD_FAILURE() << "accepted " << child;
        } catch (const base::Error& error) {
            const std::string message = error.what();
            EXPECT_TRUE(message.starts_with("layout res/a.json") && message.find(complaint) != message.npos) << message;
        }
    }
}

}  // namespace
}  // namespace engine::ui
