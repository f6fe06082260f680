#include "engine/Host/SpreadEvents.h"

#include <gtest/gtest.h>

#include <string>

namespace engine {
namespace {

/// The events' letters in the order in which they are delivered, and a point for each step. An X ends the game.
std::string played(std::string_view events, int steps) {
    std::string log;
    const auto deliver = [&](char event) { return log += event, event != 'X'; };
    spreadEvents(std::vector(events.begin(), events.end()), steps, deliver, [&] { log += '.'; });
    return log;
}

TEST(SpreadEvents, KeepsTheirOrderAndGivesThemTheTimeOfThePicture) {
    EXPECT_EQ(played("abc", 1), "abc.");
    EXPECT_EQ(played("", 3), "...");
    EXPECT_EQ(played("a", 4), "a....");
    EXPECT_EQ(played("ab", 4), "a..b..");
    EXPECT_EQ(played("abcdef", 4), "ab.c.de.f.");
    EXPECT_EQ(played("abXd", 4), "a.b.X");
}

}  // namespace
}  // namespace engine
