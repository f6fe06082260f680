/*
 * Tests the event queue between senders and listeners. Sending only queues; delivery happens when
 * the director steps a frame, so each test sends, steps and compares what was heard. The fixture
 * gives each test its own director and list.
 */
#include "client/Com/EventHelper.h"

#include <gtest/gtest.h>

#include "base/Error.h"

namespace salient {
namespace {

using Numbers = std::vector<int>;
constexpr auto kNumber = Constant::Event::NET_COMMON_RED_UPDATE;
constexpr auto kSignal = Constant::Event::NET_TALK_OVER;

class EventHelperTest : public testing::Test {
protected:
    // An event sent without a number is recorded as -1, so that it still shows in the list.
    auto recorder() {
        return [this](std::optional<int> number) { heard.push_back(number.value_or(-1)); };
    }

    Numbers step() {
        director.step();
        // Empties the list as it returns it, so each step shows only what that frame delivered.
        return std::exchange(heard, {});
    }

    Director director;
    Numbers heard;
};

TEST_F(EventHelperTest, DeliversInOrderAndWhatListenersSendAFrameLater) {
    EventHelper::addListener(Owner::none(), kNumber, recorder());
    EventHelper::addListener(Owner::none(), kSignal, [] { EventHelper::sendEvent(kNumber, 9); });
    EventHelper::sendEvent(kNumber, 1);
    EventHelper::sendEvent(kSignal);
    EventHelper::sendEvent(kNumber);
    EXPECT_EQ(heard, Numbers{});
    // The signal's listener sends 9 during this frame. It must wait for the next one, behind the
    // -1 that was already queued.
    EXPECT_EQ(step(), (Numbers{1, -1}));
    EXPECT_EQ(step(), Numbers{9});
}

TEST_F(EventHelperTest, LosesNothingWhileTheDispatcherIsOffOrWhenAListenerFails) {
    const base::QuietReports quiet;
    EventHelper::addListener(Owner::none(), kNumber, recorder());
    EventHelper::addListener(Owner::none(), kSignal, [] { base::fail("broken listener"); });
    director.events().setEnabled(false);
    EventHelper::sendEvent(kSignal);
    EventHelper::sendEvent(kNumber, 1);
    // Switched off, the dispatcher delivers nothing but keeps both events for the step after it is
    // switched on.
    EXPECT_EQ(step(), Numbers{});

    director.events().setEnabled(true);
    // The signal comes first and its listener throws, yet the number behind it still arrives, and
    // the failure is reported once.
    EXPECT_EQ(step(), Numbers{1});
    EXPECT_EQ(base::takeReports().size(), 1);
}

TEST_F(EventHelperTest, RemovingAllListenersSparesThoseOfTheEngine) {
    EventHelper::addListener(Owner::none(), kNumber, recorder());
    // Registered with the dispatcher directly, so removeAllListener must spare it. Hearing 1 once,
    // not twice, shows that the other listener is gone.
    director.events().listen(Owner::none(), kNumber.text, EventHelper::adapt(kNumber, recorder()));
    EventHelper::removeAllListener();
    EventHelper::sendEvent(kNumber, 1);
    EXPECT_EQ(step(), Numbers{1});
}

TEST(EventHelperRestartTest, ANewRunHearsNothingOfTheLastOne) {
    {
        const Director old;
        // Never delivered, as the director goes away without a step; the event must not pass to
        // the next one.
        EventHelper::sendEvent(kSignal);
    }
    Director director;
    EventHelper::addListener(Owner::none(), kSignal, [] { ADD_FAILURE(); });
    director.step();
}

}  // namespace
}  // namespace salient
