/*
 * Checks how the raw texts of the login become data, without a network or a screen. Server records
 * are comma fields joined by bars, and their numbers decide the name's marks, the state text and
 * whether entry is allowed. Service answers are JSON, and a body that does not fit gives an empty
 * result.
 */
#include <fmt/format.h>
#include <gtest/gtest.h>

#include "client/Layer/Login/LoginServices.h"
#include "client/Layer/Login/ServerList.h"

namespace salient {
namespace {

ServerList listOf(int count) {
    std::vector<std::string> records;
    for (int id = 1; id <= count; ++id) records.push_back(fmt::format("{},,,,1,0,S,1,host,1", id));
    return ServerList(fmt::to_string(fmt::join(records, "|")));
}

TEST(ServerListTest, AServersStatesDecideItsTextsAndWhetherItCanBeEntered) {
    const struct {
        int open, load, back;
        const char* shown;
        bool canEnter;
    } cases[] = {
        {1, 0, 1, "S 流畅", true},      {1, 1, 12, "S(新)+(推荐) 繁忙", true},
        {1, 7, 10, "S(新) 爆满", true}, {1, 0, 11, "S(推荐) 流畅", true},
        {1, 0, 13, "S 流畅", true},     {0, 0, 12, "S 维护", false},
        {0, 0, 0, "S 关闭", false},     {1, 0, 2, "S 维护", false},
        {1, 0, 3, "S 即将开启", false}, {1, 0, 9, "S ", false},
    };
    // The back value can overrule the others: 2, 3 and 9 bar entry although the server is open. A
    // closed server with 12 loses both marks.
    for (const auto& [open, load, back, shown, canEnter] : cases) {
        const GameServer server(fmt::format("1,a,b,c,{},{},S,{},host,80", open, load, back));
        EXPECT_EQ(server.markedName() + " " + server.stateText(), shown);
        EXPECT_EQ(server.canEnter(), canEnter) << shown;
    }
    EXPECT_FALSE(GameServer("1,cut,short").canEnter());
}

TEST(ServerListTest, GroupsRunFromTheNewestTenDown) {
    const std::pair<int, const char*> cases[] = {
        {0, ""},
        {7, "001 - 007 区;"},
        {20, "011 - 020 区;001 - 010 区;"},
        {23, "021 - 023 区;011 - 020 区;001 - 010 区;"},
    };
    for (const auto& [count, expected] : cases) {
        std::string labels;
        // Groups are cut at tens counted from 1, so 23 servers give a newest group of only three,
        // which ends at 023.
        for (const auto group : listOf(count).groups()) labels += ServerList::label(group) + ";";
        EXPECT_EQ(labels, expected);
    }
    // A page past the end is an inverted range, so a loop from first to last does not run.
    const auto beyond = listOf(3).pageOf(25);
    EXPECT_LT(beyond.last, beyond.first);
}

TEST(LoginServicesTest, ABodyThatIsNotTheExpectedObjectIsNoAnswer) {
    // The last three are valid JSON, so a parser must also check that the root is an object.
    for (const char* body : {"", "fail", "<html>", "[]", "7", "null"}) {
        EXPECT_FALSE(RootConfig::parse(body) || VersionCheck::parse(body) || TokenAnswer::parse(body)) << body;
    }
    EXPECT_FALSE(RootConfig::parse(R"({"loginIp":[],"loginPort":1})"));
    EXPECT_FALSE(TokenAnswer::parse(R"({"suc":1})"));
}

TEST(LoginServicesTest, ValuesAreReadAsLooselyAsServicesWriteThem) {
    EXPECT_EQ(RootConfig::parse(R"({"loginIp":"host","loginPort":"81"})")->loginServerPort, 81);
    // Here 0 counts as yes, whereas false and a missing field mean no.
    EXPECT_TRUE(VersionCheck::parse(R"({"needUpdate":0})")->needUpdate);
    EXPECT_FALSE(VersionCheck::parse(R"({"needUpdate":false})")->needUpdate);
    EXPECT_FALSE(VersionCheck::parse("{}")->needUpdate);
    // The presence of suc makes it a refusal, even with the text "0".
    EXPECT_TRUE(TokenAnswer::parse(R"({"suc":"0","msg":"no"})")->refused);
    EXPECT_FALSE(TokenAnswer::parse(R"({"msg":"token"})")->refused);
}

}  // namespace
}  // namespace salient
