/*
 * Tests the base library: errors, JSON, UTF-8, clock, random numbers, files and folder locks. Most
 * cases sit at an edge where a simpler implementation would go wrong, so the odd inputs are chosen
 * with care. File tests work in temporary folders of their own.
 */
#include <gtest/gtest.h>

#include "base/Clock.h"
#include "base/Error.h"
#include "base/File.h"
#include "base/FolderLock.h"
#include "base/Json.h"
#include "base/Random.h"
#include "base/StartError.h"
#include "base/Utf8.h"

namespace base {
namespace {

TEST(Error, GuardedReportsWhatWasThrown) {
    const QuietReports quiet;
    // The thrown error must not leave `guarded`: it becomes a false result and one report with the
    // number filled in.
    EXPECT_FALSE(guarded([] { require(false, "no row {}", 7); }));
    EXPECT_EQ(takeReports(), std::vector<std::string>{"no row 7"});
#ifdef BOOST_STACKTRACE_USE_BACKTRACE  // nothing else names files
    EXPECT_NE(Error("here").trace().find("BaseTest.cpp"), std::string::npos);
#endif
}

TEST(Json, RoundTripKeepsOrderAndLargeNumbers) {
    // The number is 2 to the power of 53 plus 1, which a double would round to ...992. "z" stands
    // before "a" to show that members are not sorted, and the line feed must come back as the same
    // escape.
    const std::string text = R"({"z":9007199254740993,"a":[0.5,true,null,"坦克\"\u000a"],"m":{}})";
    EXPECT_EQ(Json::parse(text, "test").dump(), text);
    // A byte that is not UTF-8 is replaced by U+FFFD when written, although the parser below
    // refuses such input.
    EXPECT_EQ(Json("a\xff").dump(), "\"a\uFFFD\"");
}

TEST(Json, RefusesBadText) {
    // The brackets are balanced, so only the depth of 10000 can be the reason to refuse this text.
    const std::string deep = std::string(10000, '[') + std::string(10000, ']');
    for (const std::string& text : std::vector<std::string>{"", "{", "{} x", "\"\xff\"", "/**/1", deep}) {
        EXPECT_FALSE(Json::tryParse(text)) << text.substr(0, 20);
    }
    // The text parses, but its element is a number, and asking for it as text throws instead of
    // converting.
    EXPECT_THROW(Json::parse("[1]", "test").at(0).text(), Error);
}

TEST(Utf8, CountsCodePointsAndSurvivesMalformedBytes) {
    EXPECT_EQ(Utf8::prefix("a坦克😀", 2), "a坦");
    EXPECT_EQ(Utf8::encode(Utf8::decode("aé坦😀")), "aé坦😀");
    // In turn: a character cut short, an overlong form of zero, a surrogate half, and a
    // continuation byte without a start.
    for (const char* bad : {"\xE5\x9D", "\xC0\x80", "\xED\xA0\x80", "\x80"}) EXPECT_FALSE(Utf8::isValid(bad));
    // The broken lead byte counts as one and must not swallow the "z" after it.
    EXPECT_EQ(Utf8::length("\xE5z"), 2u);
}

TEST(Clock, VirtualClockFollowsItsZone) {
    Clock::setVirtual(0, 8 * 3600);
    // Time zero is 08:00 on the first in a zone eight hours ahead. Sixteen hours more make
    // midnight, hence day 2 and hour 0, and one second earlier is still the day before.
    Clock::advance(16 * 3600 * 1000);
    const Clock::LocalTime local = Clock::toLocal(Clock::now());
    EXPECT_EQ(std::pair(local.day, local.hour), std::pair(2, 0));
    EXPECT_EQ(Clock::fromLocal(local), Clock::now());
    EXPECT_EQ(Clock::dayNumber(Clock::now() - 1) + 1, Clock::dayNumber(Clock::now()));
}

TEST(Random, BetweenIncludesBothEnds) {
    Random random(3);
    std::set<int> seen;
    // The seed is fixed, so the hundred draws are the same in each run and the test cannot fail by
    // chance.
    for (int i = 0; i < 100; ++i) seen.insert(random.between(-1, 1));
    EXPECT_EQ(seen, (std::set{-1, 0, 1}));
}

TEST(File, WriteReplacesAndLeavesNoDraft) {
    const TemporaryFolder folder;
    const auto file = folder.path() / "keys" / "key";
    writeFile(file, "old");
    // Replacing the file must also narrow its permissions, not keep those of the first write.
    writeFile(file, "new", FileAccess::OwnerOnly);
    EXPECT_EQ(readFile(file), "new");
    EXPECT_EQ(std::filesystem::status(file).permissions(), std::filesystem::perms{0600});
    // A single entry in the folder shows that no draft was left beside the file.
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(file.parent_path()), {}), 1);
    // Reading a folder gives an empty result and does not throw.
    EXPECT_FALSE(readFile(folder.path()));
}

TEST(FolderLock, IsHeldByOneAtATime) {
    const TemporaryFolder folder;
    const auto home = folder.path() / "home";
    {
        const FolderLock first(home, "--home");
        // A second lock fails even within the same process, while the first is alive.
        EXPECT_THROW(FolderLock(home, "--home"), StartError);
    }
    EXPECT_NO_THROW(FolderLock(home, "--home"));
    // The lock file itself stays behind after the release and serves here as a path that is no
    // folder.
    EXPECT_THROW(FolderLock(home / "lock", "--home"), StartError) << "a file is no folder";
}

}  // namespace
}  // namespace base
