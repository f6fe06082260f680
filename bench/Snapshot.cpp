/*
 * Measures how long the reply to entering the game takes to decode. One large reply is built and
 * dumped to text before timing starts, then each iteration parses that same text and converts it
 * to the typed reply.
 */
#include "common/Protocol/Snapshot.h"

#include <benchmark/benchmark.h>

#include "common/Protocol/Codec.h"

namespace salient {
namespace {

constexpr int kCards = 500;
constexpr int kBagPlaces = 200;
constexpr int kEquippedCards = 50;
constexpr int kBodyParts = 6;

BagGoodsSnap place(int slot, Location location) {
    return {slot, location, 1, GoodsSnap{.goodsTempID = 2001, .slotNum = slot, .level = 30, .dyProperty = "3|1,200"}};
}

std::string payload() {
    EnterGameRequest::Reply reply{.result = 1, .player = TPlayer{.playerID = Id{1}}};
    for (int i = 0; i < kCards; ++i) {
        // The two bases keep the IDs of cards and skills apart, and need more than 32 bits.
        SoldierSnap card{Id{1'000'000'000'000 + i}, 1001, 60, 1200, 4000, 5, 4, 5, 12000, 30000};
        card.skillSnapList = {{Id{2'000'000'000'000 + i}, 1001, 1, true}};
        // The card's index is part of the loop condition, so only the first 50 cards carry
        // equipment: 300 pieces in all.
        for (int part = 0; i < kEquippedCards && part < kBodyParts; ++part) {
            card.soldierEquipslotList.push_back(place(part, Location::Soldier));
        }
        reply.soldierSnapList.push_back(std::move(card));
    }
    for (int slot = 0; slot < kBagPlaces; ++slot) reply.bagGridList.push_back(place(slot, Location::Bag));
    return Packet::reply({EnterGameRequest::kType, 101}, reply).dump();
}

/// From the payload of the frame to the typed reply.
void decodeSnapshot(benchmark::State& state) {
    const std::string text = payload();
    for (auto _ : state) benchmark::DoNotOptimize(Packet::parse(text)->as<EnterGameRequest::Reply>());
    state.SetBytesProcessed(state.iterations() * static_cast<std::int64_t>(text.size()));
}
BENCHMARK(decodeSnapshot)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace salient
