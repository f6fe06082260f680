/*
 * Checks how file names are resolved against the search paths and how preferences survive being
 * written and read again. Files tests set up folders first and then ask for names, since the order
 * of the paths decides which file wins. Preferences live in a JSON file in the writable folder,
 * and reload drops what is in memory so that the next read has to come from disk.
 */
#include "engine/Files/Files.h"

#include <gtest/gtest.h>

#include "base/Error.h"
#include "engine/Files/Preferences.h"
#include "tests/engine/Resources.h"

namespace engine {
namespace {

using namespace std::string_literals;

TEST(Files, EarlierSearchPathsWinAndResIsOptional) {
    const Resources builtIn;
    const base::TemporaryFolder later;
    // The built-in folder has been registered by now, so this one comes second.
    files::addSearchPath(later.path());
    builtIn.write("both.txt", "built in");
    base::writeFile(later.path() / "res/both.txt", "later");
    base::writeFile(later.path() / "res/new.txt", "later");

    EXPECT_EQ(files::read("both.txt"), "built in");
    EXPECT_EQ(files::read("res/both.txt"), "built in");
    EXPECT_EQ(files::read("new.txt"), "later");
    // A folder is not a file, even though it lies in a search path.
    EXPECT_FALSE(files::exists("res"));
    EXPECT_THROW(files::read("absent.txt"), base::Error);
}

TEST(Files, NamesCannotLeaveTheSearchPaths) {
    const Resources resources;
    resources.write("secret", "x");
    resources.write("open/sub/a..b", "x");
    // This replaces all earlier paths, which leaves secret one level above the only folder that
    // may be searched.
    files::setSearchPaths({resources.folder() / "res/open"});

    EXPECT_TRUE(files::exists("sub/a..b"));
    // Two climbing paths, an absolute one, one with a zero byte inside and an empty one. The s
    // suffix matters: without it the name would end at the zero byte and match the existing a..b.
    for (const std::string& name :
         {"../secret"s, "sub/../../secret"s, (resources.folder() / "res/secret").string(), "sub/a..b\0.png"s, ""s}) {
        EXPECT_FALSE(files::exists(name)) << name;
    }
}

class Preferences : public testing::Test {
protected:
    Preferences() { files::setWritableFolder(home.path()); }
    // The destructor body runs before home is deleted, so the writable folder never points to a
    // folder that is gone.
    ~Preferences() override { files::setWritableFolder({}); }

    base::TemporaryFolder home;
};

TEST_F(Preferences, KeepTheirValuesAndTypesAcrossRuns) {
    preferences::setBool("flag", false);
    // This is 2^53 + 1, which a double cannot hold; it survives only if integers are stored as
    // integers.
    preferences::setInteger("id", 9007199254740993);
    preferences::setFloat("speed", 2);
    preferences::setString("name", "上尉\n\"");
    preferences::setString("erased", "x");
    preferences::erase("erased");
    preferences::reload();

    EXPECT_FALSE(preferences::getBool("flag", true));
    EXPECT_EQ(preferences::getInteger("id"), 9007199254740993);
    EXPECT_EQ(preferences::getFloat("speed"), 2);
    EXPECT_EQ(preferences::getString("name"), "上尉\n\"");
    EXPECT_FALSE(preferences::contains("erased"));

    // A value of another type yields the default and is not converted, not even an integer asked
    // for as a float.
    EXPECT_TRUE(preferences::getBool("name", true));
    EXPECT_EQ(preferences::getInteger("speed", 7), 7);
    EXPECT_EQ(preferences::getFloat("id", 7), 7);
    EXPECT_EQ(preferences::getString("flag", "none"), "none");
}

TEST_F(Preferences, EachUnreadableFileIsSetAside) {
    const base::QuietReports quiet;
    // The first text breaks off, the second is valid JSON but not an object. Both count as
    // unreadable.
    for (const char* damaged : {"{\"flag\": tr", "[1]"}) {
        base::writeFile(home.path() / "preferences.json", damaged);
        preferences::reload();
        EXPECT_FALSE(preferences::contains("flag"));
        preferences::setBool("flag", true);
    }
    EXPECT_EQ(base::takeReports().size(), 2);
    // Numbered names keep the second damaged file from overwriting the first.
    EXPECT_EQ(base::readFile(home.path() / "preferences.json.unreadable-1"), "{\"flag\": tr");
    EXPECT_EQ(base::readFile(home.path() / "preferences.json.unreadable-2"), "[1]");
    preferences::reload();
    EXPECT_TRUE(preferences::getBool("flag"));
}

}  // namespace
}  // namespace engine
