/*
 * Checks the protocol from typed records down to the bytes of a stream. Requests become lists of
 * typed fields through getPack and are read back by readPack. Replies and pushes travel as JSON
 * objects in a Packet, whose as() decodes the body into a record. Frames carry either kind of
 * payload and have to be found again however the stream is cut. The last test drives randomly
 * damaged input through all these layers, where bad data may be dropped but must not bring the
 * program down.
 */
#include "common/Protocol/Codec.h"

#include <gtest/gtest.h>

#include <map>

#include "base/Error.h"
#include "base/Random.h"
#include "common/Protocol/DuoBao.h"
#include "common/Protocol/Frame.h"
#include "common/Protocol/Goods.h"
#include "common/Protocol/Operat.h"
#include "common/Protocol/Player.h"
#include "common/Protocol/Printer.h"
#include "common/Protocol/Qualifying.h"
#include "common/Protocol/Snapshot.h"
#include "common/Protocol/Vip.h"

namespace salient {
namespace {

using base::Json;

/// A field list as "type:value type:value ...".
std::string spell(const Json& list) {
    std::vector<std::string> words;
    for (const Json& record : list.items()) {
        // A field without a value is spelled by its type alone, which keeps it apart from one
        // holding 0 or empty text.
        words.push_back(record["type"].text() + (record.contains("value") ? ":" + record["value"].dump() : ""));
    }
    return fmt::to_string(fmt::join(words, " "));
}

ChangeFormationRequest twoSlots() {
    // The first Id is 2^53 + 1, the smallest whole number a double cannot hold, so a detour
    // through a JSON number would change it. The second is the default Id, which is written as
    // "0".
    return {.formationGridSnaps = {{1, Id{9007199254740993}}, {2, Id{}}}};
}

// A reply with optional records, nested lists and a time beyond 32 bits. It also serves as a seed
// for the damaged input below, so its shape decides which decoders are reached there.
Packet snapshot() {
    EnterGameRequest::Reply reply{.result = 1, .player = TPlayer{.playerID = Id{7}, .name = "铁砧"}};
    const BagGoodsSnap place{.locationType = Location::Soldier, .count = 1, .snap = GoodsSnap{.goodsTempID = 5}};
    reply.soldierSnapList = {
        {.soldierID = Id{8}, .skillSnapList = {{Id{9}, 1, 1, true}}, .soldierEquipslotList = {place}}};
    reply.guanKaSnapList = {{.lastReceiveTime = 1'700'000'000'000, .isPass = true}};
    return Packet::reply({EnterGameRequest::kType, 101}, reply);
}

TEST(Codec, RequestsBecomeTypedFieldLists) {
    // The type, the index and a short with the list's length come first. Each slot then takes four
    // records: a byte of 1, the slot number, the Id as text and a byte of 0.
    EXPECT_EQ(spell(getPack(twoSlots(), 101)),
              R"(int:168914945 int:101 short:2 byte:1 byte:1 string:"9007199254740993" byte:0 )"
              R"(byte:1 byte:2 string:"0" byte:0)");
    EXPECT_EQ(spell(getPack(OperatFunRequest{}, 102)), "int:-1589247984 int:102");
    EXPECT_EQ(spell(getPack(FbcRequest{.isGold = -1}, 1)), "int:169111555 int:1 byte:-1");
    EXPECT_EQ(spell(getPack(FilterFormationRequest{}, 1)), "int:168914947 int:1 short:0");
    EXPECT_EQ(spell(getPack(ProSoldierRequest{.isAll = false}, 1)), "int:168951813 int:1 bool:false int");
    // Unset fields keep their place as bare types, so the number and order of the records do not
    // depend on what was filled in.
    EXPECT_EQ(spell(getPack(SaleGoodsRequest{.slotNum = 3}, 1)), "int:168988681 int:1 int:3 int int string string int");
}

TEST(Codec, FieldListsAreReadBackExactly) {
    Json list = getPack(twoSlots(), 101);
    EXPECT_EQ(readHeader(list)->type, ChangeFormationRequest::kType);
    ChangeFormationRequest request;
    // A reader returns its failure, if there is one, so a false result means success here and in
    // the tests below.
    ASSERT_FALSE(readPack(list, request));
    // Packing the result again and comparing the lists covers all fields at once.
    EXPECT_EQ(getPack(request, 101), list);

    SaleGoodsRequest other;
    EXPECT_TRUE(readPack(list, other));
    list.push(list.at(0));
    EXPECT_TRUE(readPack(list, request)) << "a record too many";
    EXPECT_FALSE(readHeader(Json("text")));
}

TEST(Codec, RepliesSurviveTheWire) {
    const std::string payload = snapshot().dump();
    // Type and index stand before the body's own fields, and the index travels as text.
    EXPECT_TRUE(payload.starts_with(R"({"_packtype":168894465,"_packindex":"101","result":1,)")) << payload;
    const auto reply = Packet::parse(payload)->as<EnterGameRequest::Reply>();
    EXPECT_EQ(toJson(*reply), snapshot().body);
    EXPECT_FALSE(reply->refused);

    // The refusal carries a bare ReplyRecord, and it must still decode as the full reply of
    // whichever request it answers.
    const Packet refusal = Packet::reply({OperatFunRequest::kType, 5}, ReplyRecord{.refused = true});
    EXPECT_TRUE(Packet::parse(refusal.dump())->as<OperatFunRequest::Reply>()->refused);
    EXPECT_TRUE(Packet::parse(Packet::push(RedPointNotify{}).dump())->isPush());
}

TEST(Codec, DecodingIsTolerant) {
    QualifyingBattleRequest::Reply reply;
    // An empty string stands for an absent record, "1" for true, and the number 12 becomes text.
    // The unknown key is passed over.
    ASSERT_FALSE(fromJson(*Json::tryParse(R"({"vobj":"","isWin":"1","history":12,"extra":[1]})"), reply));
    EXPECT_FALSE(reply.vobj);
    EXPECT_TRUE(reply.isWin);
    EXPECT_EQ(reply.history, "12");

    FightValueNotify change;
    ASSERT_FALSE(fromJson(*Json::tryParse(R"({"orgFightValue":-2147483648,"curFightValue":2147483647})"), change));
    // The true difference is 4294967295, more than a signed 32-bit number holds. It has to come
    // out as kMost and not wrap around.
    EXPECT_EQ(change.curFightValue - change.orgFightValue, Count::kMost);

    VArmy army;
    // An empty object and an empty list both count as no unit. An id may come as text, and 40.0 is
    // accepted as a whole number.
    ASSERT_FALSE(fromJson(*Json::tryParse(R"({"s1":{},"s2":{"id":"12","hp":40.0,"ismonster":true},"s3":[]})"), army));
    EXPECT_TRUE(!army.s1 && !army.s3);
    EXPECT_TRUE(army.s2->id == 12 && army.s2->hp == 40 && army.s2->ismonster);

    PayListRequest::Reply offers;
    ASSERT_FALSE(fromJson(*Json::tryParse(R"({"paySnaps":[]})"), offers));
    EXPECT_TRUE(offers.paySnaps && offers.paySnaps->empty()) << "a list without elements is not absent";
    // `offers` still holds the empty list from above, so decoding "" has to clear a value as well
    // as leave one unset.
    ASSERT_FALSE(fromJson(*Json::tryParse(R"({"paySnaps":""})"), offers));
    EXPECT_FALSE(offers.paySnaps);
}

TEST(Codec, ARecordOfTheWrongShapeIsReportedAndDropped) {
    const base::QuietReports quiet;
    // The numbers fail for different reasons: 4294967296 is 2^32 and too large for the field, 1.5
    // is not whole, and 1e30 is beyond any 64-bit id.
    for (const char* cards : {"7", R"("x")", "[7]", R"([{"level":"x"}])", R"([{"level":4294967296}])",
                              R"([{"level":1.5}])", R"([{"soldierID":1e30}])", R"([{"skillSnapList":{"a":1}}])"}) {
        // The packet around the bad value is sound, so parsing succeeds and as() is the step that
        // refuses.
        const auto packet =
            Packet::parse(fmt::format(R"({{"_packtype":1,"_packindex":"0","soldierSnapList":{}}})", cards));
        EXPECT_FALSE(packet->as<SoldierChangeNotify>()) << cards;
        // Taking the reports also clears them; otherwise the second round would count two.
        EXPECT_EQ(base::takeReports().size(), 1U);
    }
    // Packet::parse refuses these itself: a list, an object without an index, text that is not
    // UTF-8, and 10000 nested lists, which could exhaust the stack of a recursive parser.
    for (const std::string& payload : {std::string("[]"), std::string(R"({"_packtype":1})"), std::string("\"\xff\""),
                                       std::string(10000, '[') + std::string(10000, ']')}) {
        EXPECT_FALSE(Packet::parse(payload));
    }
}

struct Ledger {
    std::map<int, std::vector<Id>> owners;
    std::map<std::string, double> rates;
    FIELDS(owners, rates)
};

TEST(Codec, MapsAreSaved) {
    const Ledger ledger{{{-3, {Id{4}}}}, {{"a", 0.5}}};
    // The copy starts with an owner that the ledger lacks, so decoding has to replace the map and
    // not merge into it.
    Ledger copy{{{1, {}}}};
    ASSERT_FALSE(fromJson(toJson(ledger), copy));
    EXPECT_EQ(copy.owners, ledger.owners);
    EXPECT_EQ(copy.rates, ledger.rates);
}

TEST(Frame, SplitAndJoinedFramesComeOutWhole) {
    // The payloads include an empty one and one longer than a 16-bit length could tell.
    const std::vector<std::string> payloads{"first", "", std::string(70000, 'x')};
    std::string stream;
    for (const std::string& payload : payloads) stream += encodeFrame(payload);
    // Steps of 1 and 7 bytes cut through lengths and payloads alike, while 100000 delivers the
    // whole stream at once. Several frames can then be ready after one feed, so the reader is
    // drained each time.
    for (const std::size_t step : {1, 7, 100000}) {
        FrameReader reader;
        std::vector<std::string> frames;
        for (std::size_t at = 0; at < stream.size(); at += step) {
            reader.feed(std::string_view(stream).substr(at, step));
            while (auto frame = reader.next()) frames.push_back(*frame);
        }
        EXPECT_EQ(frames, payloads);
    }
}

TEST(Frame, AnOversizedFrameBreaksTheStream) {
    FrameReader reader;
    // The four bytes stand where a length is expected and announce too large a frame. The reader
    // cannot tell where the next one begins, so "lost" must not come out. The explicit 4 keeps the
    // zero bytes in the string.
    reader.feed(encodeFrame("good") + std::string("\x00\x40\x00\x01", 4) + encodeFrame("lost"));
    EXPECT_EQ(reader.next(), "good");
    EXPECT_FALSE(reader.next());
    EXPECT_TRUE(reader.isBroken());
    EXPECT_THROW(encodeFrame(std::string(kMaxFramePayload + 1, ' ')), base::Error);
}

TEST(Printer, HidesSecrets) {
    EXPECT_EQ(printRecord(*Json::tryParse(R"({"a":{"token":"secret","list":["x"]}})")),
              "a = {\n    token = ***\n    list = {\n        1 = \"x\"\n    }\n}\n");
    EXPECT_EQ(printUrl("http://host/login?sid=secret&channel=qv&token=secret"),
              "http://host/login?sid=***&channel=qv&token=***");
}

/// Flips a byte, cuts a piece out or swaps a value for one of another kind.
std::string mutate(std::string text, base::Random& random) {
    // The values differ in kind or lie at the edge of a range, so a swap mostly leaves valid JSON
    // with a wrong field.
    constexpr std::string_view kValues[] = {"null",  "\"\"", "[]",   "{}",    "[[1]]", "-1",
                                            "1e999", "0.5",  "true", "\"x\"", "32767", "99999999999999999999"};
    // Both bounds are included, so the text must not be empty.
    const std::size_t at = random.between(0, static_cast<int>(text.size()) - 1);
    // Choices 2 and 3 both lead to the swap, which is thus tried in half of the calls.
    const int choice = random.between(0, 3);
    if (choice == 0) return text.replace(at, 1, 1, static_cast<char>(random.next()));
    if (choice == 1) return text.erase(at, random.between(1, 40));
    const std::size_t colon = text.find(':', at);
    if (colon == std::string::npos) return text;
    // If neither a comma nor a brace follows, the count becomes huge and replace stops at the end
    // of the text.
    return text.replace(colon + 1, text.find_first_of(",}", colon) - colon - 1, random.pick(kValues));
}

TEST(Codec, MutatedFramesNeverCrash) {
    constexpr int kRuns = 3000;
    const base::QuietReports quiet;
    const std::string seeds[] = {snapshot().dump(), getPack(twoSlots(), 101).dump()};
    // A fixed seed repeats the same damage on each run, so a failure can be reproduced.
    base::Random random(3);
    int accepted = 0;
    for (int run = 0; run < kRuns; ++run) {
        const std::string payload = mutate(mutate(seeds[run % 2], random), random);
        FrameReader reader;
        // Every tenth frame is damaged after encoding too, which can hit its length. Such runs
        // have even numbers and so carry the snapshot.
        reader.feed(run % 10 == 0 ? mutate(encodeFrame(payload), random) : encodeFrame(payload));
        while (const auto frame = reader.next()) {
            ChangeFormationRequest request;
            // Each frame goes to both decoders, whichever seed it came from.
            if (const auto packet = Packet::parse(*frame))
                accepted += packet->as<EnterGameRequest::Reply>().has_value();
            if (const auto list = Json::tryParse(*frame)) accepted += !readPack(*list, request);
        }
    }
    EXPECT_FALSE(base::takeReports().empty()) << "some mutations must get as far as the record decoder";
    // More than 60 of the 3000 runs must still decode; otherwise the damage would be too coarse to
    // test much beyond the parser.
    EXPECT_GT(accepted, kRuns / 50);
}

}  // namespace
}  // namespace salient
