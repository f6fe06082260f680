/*
 * Tests the client's requests, replies and pushes against a peer that plays the server on a local
 * socket. ask() sends a request and returns the header the server received, replyTo() builds the
 * matching answer, and deliver() writes it and runs frames until the callbacks have had their
 * turn. The callbacks made by note() write into heard, so most tests compare that list in order.
 * The manager is static, so it is reset before and after each test.
 */
#include "client/Network/NetworkManager.h"

#include <gtest/gtest.h>

#include "base/File.h"
#include "client/Network/LoadingWidget.h"
#include "common/Protocol/Mail.h"
#include "common/Protocol/Vip.h"
#include "native/Game.h"
#include "tests/native/Peer.h"

namespace salient {
namespace {

using Request = VipInforRequest;
using Texts = std::vector<std::string>;

// The test plays the server, over a real socket.
class NetworkManagerTest : public testing::Test {
protected:
    NetworkManagerTest() {
        // The manager outlives a test, so handler indexes and open requests of the one before must
        // go first.
        NetworkManager::reset();
        director.replaceScene(std::make_unique<Scene>());
        // The socket is polled as part of each frame, by a fixed frame time that the director's
        // time scale does not change.
        director.scheduler().eachFrame(
            Owner::none(), [](float) { Game::poll(Director::kFrameSeconds); }, -1);
        NetworkManager::connect("127.0.0.1", server.port());
        server.accept();
        director.step();
    }
    // The callbacks that still wait hold the test.
    ~NetworkManagerTest() override { NetworkManager::reset(); }

    // Takes whatever arguments a callback is given, so the same helper serves replies, losses,
    // pushes and events.
    auto note(std::string text) {
        return [this, text](const auto&...) { heard.push_back(text); };
    }

    PackHeader receive() { return readHeader(base::Json::tryParse(server.readFrame()).value()).value(); }

    // Reads the request at the server's end before it returns, so the next receive() gets the next
    // request and not this one.
    PackHeader ask(const std::string& name, Wait wait, Owner owner = Owner::none()) {
        NetworkManager::sendPack(owner, Request{}, wait, note(name), note(name + " lost"));
        return receive();
    }

    static std::string replyTo(PackHeader request) {
        return test::Peer::frame(Packet::reply(request, Request::Reply{}).dump());
    }

    // Plays the frames that hand `bytes` over, once so many requests are left without a reply.
    void deliver(const std::string& bytes, int unanswered = 0) {
        server.write(bytes);
        const auto hasArrived = [&] {
            // The peer can read a request before the socket's thread has counted it.
            const Game::Traffic traffic = Game::traffic();
            return !traffic.socketWorking && traffic.requests == unanswered;
        };
        // Waits for the socket's own thread without running frames; no callback can run until the
        // steps below.
        test::repeatUntil([] {}, hasArrived);
        director.step();
        director.step();
    }

    // Looks only in the running scene, so it does not find an overlay below a pushed one.
    LoadingWidget* overlay() { return director.runningScene()->tryChild<LoadingWidget>("LoadingWidget"); }

    // Members are destroyed in reverse order, so the folder must be declared before the session
    // that writes into it.
    base::TemporaryFolder home;
    Game::Session bridge{{.writableFolder = home.path()}};
    Director director;
    test::Peer server;
    Texts heard;
};

TEST_F(NetworkManagerTest, RepliesFindTheirCallbacksAndAQuickOneNeverShowsTheOverlay) {
    const PackHeader first = ask("first", Wait::Overlay);
    const PackHeader second = ask("second", Wait::None);
    EXPECT_EQ(first.index, 101);
    // Answered in reverse order, so only the index in the header can lead each reply to its
    // callback.
    deliver(replyTo(second) + replyTo(first));
    director.stepFor(1);
    EXPECT_EQ(heard, (Texts{"second", "first"}));
    EXPECT_FALSE(overlay());
}

TEST_F(NetworkManagerTest, ACallbackHearsASecondReplyButIsNotKeptForEver) {
    const auto captured = std::make_shared<int>();
    NetworkManager::sendPack(Owner::none(), Request{}, Wait::None, [captured](const Request::Reply&) { ++*captured; });
    const PackHeader first = receive();
    deliver(replyTo(first) + replyTo(first));
    EXPECT_EQ(*captured, 2);

    // Enough later requests must push the old callback out. A use count of 1 then means that only
    // the test still holds the pointer.
    for (int later = 0; later < 20; ++later) deliver(replyTo(ask("later", Wait::None)));
    EXPECT_EQ(captured.use_count(), 1);
}

TEST_F(NetworkManagerTest, HandlerIndexesStartAgainAfterAMillion) {
    // Uses up the indexes to 999,999. The next request gets 1,000,000, and the one after it starts
    // again at 101.
    while (NetworkManager::detail::nextHandlerIndex() < 999'999) {
    }
    EXPECT_EQ(ask("last", Wait::None).index, 1'000'000);
    EXPECT_EQ(ask("first", Wait::None).index, 101);
}

TEST_F(NetworkManagerTest, AReplyWaitsForThePushBeforeItEvenWhileEventsAreHeld) {
    NetworkManager::addPushListener<UnreadMailNotify>(Owner::none(), note("push"));
    const PackHeader early = ask("early", Wait::None);
    const PackHeader late = ask("late", Wait::None);
    director.events().setEnabled(false);
    // All three frames come in one write. With events held, the reply before the push may run, but
    // the one after it has to wait, or it would overtake the push.
    deliver(replyTo(early) + test::Peer::frame(Packet::push(UnreadMailNotify{}).dump()) + replyTo(late));
    EXPECT_EQ(heard, Texts{"early"});

    director.events().setEnabled(true);
    director.step();
    EXPECT_EQ(heard, (Texts{"early", "push", "late"}));
}

TEST_F(NetworkManagerTest, OnlyTheRequestThatOwnsTheOverlayTimesOutAndItDoesSoInRealTime) {
    // At triple speed a scaled limit would be over after 10 seconds. The overlay is still there at
    // 29.9 and gone at 30.1, so the limit is 30 seconds of real time.
    director.scheduler().setTimeScale(3);
    const PackHeader first = ask("first", Wait::AtOnce);
    const PackHeader second = ask("second", Wait::AtOnce);
    director.stepFor(29.9F);
    EXPECT_TRUE(overlay());
    director.stepFor(0.2F);
    EXPECT_FALSE(overlay());

    // The first request has already been reported lost, so its late reply is dropped. The second
    // never owned the overlay, did not time out, and still gets its answer.
    deliver(replyTo(first) + replyTo(second));
    EXPECT_EQ(heard, (Texts{"first lost", "second"}));
}

TEST_F(NetworkManagerTest, WhoeverWaitsBehindAnOverlayHearsOfItsLossEvenIfItHasLeftWithItsScene) {
    EventHelper::addListener(Owner::none(), Constant::Event::NET_RECORD_LOST, note("resync"));
    ask("first", Wait::Overlay);
    // Has no callback for its loss, so only the event can tell of it. Two lost requests give two
    // events, although the scene with the overlay is gone.
    NetworkManager::sendPack(Owner::none(), Request{}, Wait::AtOnce, note("second"));
    director.replaceScene(std::make_unique<Scene>());
    director.stepFor(31);
    EXPECT_EQ(heard, (Texts{"first lost", "resync", "resync"}));
}

TEST_F(NetworkManagerTest, AReplyRemovesItsOverlayEvenFromUnderAPushedScene) {
    const PackHeader request = ask("reply", Wait::AtOnce);
    director.stepFor(0.1F);
    // Must be taken before the push, since overlay() searches the running scene. The reference
    // becomes empty when the widget is removed.
    const Ref<LoadingWidget> shown = overlay();
    ASSERT_TRUE(shown);
    director.pushScene(std::make_unique<Scene>());
    deliver(replyTo(request));
    EXPECT_FALSE(shown);
}

TEST_F(NetworkManagerTest, ADoubleTapPaysOnceHoweverFastTheReplyIs) {
    const auto tap = [this](Vec2 place) {
        director.touches().press(place);
        director.touches().release(place);
    };
    director.runningScene()->listenToTouches({.ended = [this](const Touch&) { heard.emplace_back("tap"); }});
    tap({100, 100});
    deliver(replyTo(ask("reply", Wait::AtOnce)));
    // So close to the first tap in place and time, this one is taken for its second half and
    // ignored, although the reply has already removed the overlay. A tap at 200 counts at once,
    // and 0.4 seconds later the old place counts again.
    tap({103, 100});
    EXPECT_EQ(heard, (Texts{"tap", "reply"}));

    tap({200, 100});
    director.stepFor(0.4F);
    tap({100, 100});
    EXPECT_EQ(heard, (Texts{"tap", "reply", "tap", "tap"}));
}

TEST_F(NetworkManagerTest, NoCallbackRunsForAGoneScreenOrAMisshapenReply) {
    const base::QuietReports quiet;
    Node* screen = director.runningScene()->emplace<Node>();
    const PackHeader orphan = ask("orphan", Wait::None, screen);
    screen->removeFromParent();
    Packet misshapen = Packet::reply(ask("misshapen", Wait::None), Request::Reply{});
    // An array where a number belongs makes the reply unreadable. The request then counts as lost
    // and is reported once, while the reply to the removed screen is dropped without a report.
    misshapen.body.set("vipLevel", base::Json::array({1}));

    deliver(replyTo(orphan) + test::Peer::frame(misshapen.dump()));
    EXPECT_EQ(heard, Texts{"misshapen lost"});
    EXPECT_EQ(base::takeReports().size(), 1);
    EXPECT_THROW(NetworkManager::sendPack(Owner::none(), Request{}, Wait::None, nullptr), base::Error);
}

TEST_F(NetworkManagerTest, AConnectionThatEndsLosesItsOpenRequestsAndLeavesNoOverlay) {
    const PackHeader answered = ask("answered", Wait::None);
    ask("open", Wait::AtOnce);
    server.write(test::Peer::frame(Packet::push(UnreadMailNotify{}).dump()) + replyTo(answered));
    // The reply was written before the connection ended and must still be heard. Only the request
    // that is open at that moment is lost.
    server.hangUp();
    deliver("");
    EXPECT_EQ(heard, (Texts{"answered", "open lost"}));

    // The error comes back before this one's overlay is due.
    NetworkManager::sendPack(Owner::none(), Request{}, Wait::Overlay, note("late"), note("late lost"));
    test::repeatUntil([] {}, [] { return !Game::traffic().socketWorking; });
    director.stepFor(1);
    EXPECT_EQ(heard.back(), "late lost");
    EXPECT_FALSE(overlay());
}

TEST_F(NetworkManagerTest, AFreshListSkipsARefusalAndIsAskedForAfterAResyncAndAtMidnightWhileItsOwnerLives) {
    Node* screen = director.runningScene()->emplace<Node>();
    NetworkManager::keepFresh(screen, Request{}, Wait::None, note("shown"));
    Request::Reply refusal;
    refusal.refused = true;
    // A refused answer must not reach the callback, which would otherwise show an empty list.
    deliver(test::Peer::frame(Packet::reply(receive(), refusal).dump()));
    EXPECT_EQ(heard, Texts{});

    for (const auto& event : {Constant::Event::NET_RESYNCED, Constant::Event::NET_DAY_BEGAN}) {
        heard.clear();
        EventHelper::sendEvent(event);
        director.step();
        deliver(replyTo(receive()));
        EXPECT_EQ(heard, Texts{"shown"});
    }

    screen->removeFromParent();
    EventHelper::sendEvent(Constant::Event::NET_RESYNCED);
    EventHelper::sendEvent(Constant::Event::NET_DAY_BEGAN);
    director.step();
    // The list was asked for three times, at the start and after each event, as 101 to 103. An
    // index of 104 shows that the removed screen has sent nothing more.
    EXPECT_EQ(ask("next", Wait::None).index, 104) << "the closed screen has asked again";
}

TEST_F(NetworkManagerTest, TheClaimSwitchOpensAgainWhateverBecomesOfTheClaim) {
    // The second claim must be refused while the first is open. The screen goes before any answer
    // comes, so no callback is left that could open the switch.
    const auto claim = [&] {
        Node* screen = director.runningScene()->emplace<Node>();
        EXPECT_TRUE(NetworkManager::sendClaim(screen, VipFunRequest{}, note("claim")));
        EXPECT_TRUE(overlay());
        EXPECT_FALSE(NetworkManager::sendClaim(screen, VipFunRequest{}, note("second claim")));
        screen->removeFromParent();
        return receive();
    };
    deliver(replyTo(claim()));

    const PackHeader timedOut = claim();
    director.replaceScene(std::make_unique<Scene>());  // and with it goes the overlay's time-out
    director.stepFor(31);

    // That this claim is accepted shows that the switch opened after 31 seconds, even without the
    // overlay.
    claim();
    // An answer to the claim that timed out must not open the switch for the newer one, which is
    // still open; hence the one request left unanswered.
    deliver(replyTo(timedOut), 1);
    EXPECT_FALSE(NetworkManager::IsEnableSwitch());

    EventHelper::addListener(Owner::none(), Constant::Event::NETSTATE_CHANGE, [&](SocketCode code) {
        EXPECT_EQ(code, SocketCode::Closed);
        heard.emplace_back("closed");
    });
    server.hangUp();
    deliver("");
    EXPECT_TRUE(NetworkManager::IsEnableSwitch());
    EXPECT_EQ(heard, Texts{"closed"});
}

}  // namespace
}  // namespace salient
