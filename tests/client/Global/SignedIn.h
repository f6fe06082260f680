#pragma once

#include <gtest/gtest.h>

#include "base/File.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/RedPointSystem/ShowRedPoint.h"
#include "client/Network/NetworkManager.h"
#include "common/Data/DataManager.h"
#include "common/Protocol/Goods.h"
#include "common/Protocol/Player.h"
#include "engine/Files/Preferences.h"
#include "native/Game.h"
#include "tests/native/Peer.h"

namespace salient::test {

/// A player of level 10 who has just entered the game on an empty scene. The test plays the server.
class SignedIn : public testing::Test {
protected:
    static constexpr Id kInfantry{1};  // troop 101, in slot 1
    static constexpr Id kTank{2};      // troop 131, in slot 2
    static constexpr Id kGun{3};       // troop 161, not in the line-up
    static constexpr Id kCommander{7};

    SignedIn() {
        NetworkManager::reset();
        engine::preferences::reload();
        director.replaceScene(std::make_unique<Scene>());
        director.scheduler().eachFrame(
            Owner::none(), [](float) { Game::poll(Director::kFrameSeconds); }, -1);
        NetworkManager::connect("127.0.0.1", server.port());
        server.accept();
        director.step();
        PlayerInfo::update(snapshot());
        ShowRedPoint::init();
        settle();
    }

    static EnterGameRequest::Reply snapshot() {
        EnterGameRequest::Reply reply;
        reply.player = TPlayer{.playerID = Id{10001}, .level = 10, .credit = 120};
        reply.levelpoint = 38;
        reply.soldierSnapList = {card(kInfantry, 101), card(kTank, 131), card(kGun, 161)};
        reply.formationGridSnapList = {{1, kInfantry}, {2, kTank}};
        reply.leaderSnapList = {{.leaderID = kCommander, .tempID = 120, .jieDuan = 1, .isUse = 1, .level = 1}};
        return reply;
    }

    static SoldierSnap card(Id id, int tempID) {
        return {.soldierID = id, .tempID = tempID, .level = 1, .jieDuan = 1, .star = 2, .hpMax = 1000};
    }

    static BagGoodsSnap place(Location location, int slot, int goodsTempID, int count = 1, Id wearer = {}) {
        const Row& row = *DataManager::getGoodsData(goodsTempID);
        const Id soldierID = location == Location::Soldier ? wearer : Id{};
        const Id leaderID = location == Location::Leader ? wearer : Id{};
        const GoodsSnap item{soldierID,
                             leaderID,
                             goodsTempID,
                             slot,
                             count,
                             location,
                             1,
                             "",
                             row.integer("goodsType"),
                             0,
                             row.integer("occupationLimit")};
        return {slot, location, count, item, leaderID, soldierID};
    }

    static BagGoodsSnap emptied(BagGoodsSnap place) {
        place.count = 0;
        place.snap.reset();
        return place;
    }

    /// Long enough for a push, its events and the troops' red points.
    void settle() { director.stepFor(0.3f); }

    template <class Push>
    void push(const Push& record) {
        NetworkManager::route(Packet::push(record));
        settle();
    }

    void pushPlaces(std::vector<BagGoodsSnap> places) { push(BagChangeNotify{.bagGoodsSnapList = std::move(places)}); }

    void pushValue(Attribute attribute, int value, AttributeOwner owner = AttributeOwner::Player, Id id = {}) {
        push(
            AttributeChangeNotify{.owner = owner, .xhpType = attribute, .tar = value, .soldierID = id, .leaderID = id});
    }

    /// Reads up to the next request of a kind, and answers it.
    template <class Request>
    Request answer(const typename Request::Reply& reply = {}) {
        for (;;) {
            const base::Json pack = base::Json::tryParse(server.readFrame()).value();
            const PackHeader header = readHeader(pack).value();
            if (header.type != Request::kType) continue;
            Request request;
            EXPECT_EQ(readPack(pack, request), std::nullopt);
            NetworkManager::route(Packet::reply(header, reply));
            settle();
            return request;
        }
    }

    /// How often the event has been heard from now on.
    template <class Data>
    const int& count(EventName<Data> event) {
        int& heard = counts_.emplace_back();
        EventHelper::addListener(Owner::none(), event, [&heard] { ++heard; });
        return heard;
    }

    /// Whether a text is on the running scene.
    bool shows(std::string_view text, const Node* node = nullptr) {
        if (!node) node = director.runningScene();
        return node->visibleText() == text ||
               std::ranges::any_of(node->children(), [&](const Node* child) { return shows(text, child); });
    }

    void tap(Vec2 point) {
        director.touches().press(point);
        director.touches().release(point);
        settle();
    }

    base::TemporaryFolder home;
    Game::Session bridge{{.writableFolder = home.path()}};
    Director director;
    Peer server;

private:
    std::deque<int> counts_;
};

}  // namespace salient::test
