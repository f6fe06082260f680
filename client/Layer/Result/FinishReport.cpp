/*
 * Turns the state of a won run into a finish request, sends it, and prepares the answer for the
 * result screen. sendFinish picks the request for a daily copy or a stage, and send hands the
 * awards, or nothing, to the callback while the owner lives. rewardEntries then flattens the
 * awards into one list. Growth works beside this: it starts from the current fight values and
 * gathers the attribute pushes that follow.
 */
#include "client/Layer/Result/FinishReport.h"

#include <algorithm>

#include "client/Global/LevelUp.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/Reports.h"
#include "client/Global/RunStanding.h"
#include "client/Global/RunState.h"
#include "common/Data/Campaign.h"
#include "common/Data/Tool.h"
#include "common/Protocol/ActivityCopy.h"
#include "common/Rules/FightStarCheck.h"

namespace salient {
namespace {

using Constant::TYPETAB;
using Done = std::function<void(const std::optional<GuanKaAwardSnap>&)>;

/// The award types that are reported as fragments, with their `pickSplitType`, in the order of the report.
constexpr std::pair<TYPETAB, int> kFragmentKinds[] = {{TYPETAB::SUIPIAN, 1}, {TYPETAB::ZHIHUIGUAN, 2}};

std::vector<Award> collectedPickups() {
    std::vector<Award> pickups;
    for (const std::string& relation : runState.GetThearticleList) {
        // An entry that splits into id 0 names no award and is left out.
        if (const Award pickup = Tool::splitGoods1(relation); pickup.id != 0) pickups.push_back(pickup);
    }
    return pickups;
}

// Must exclude every type in kFragmentKinds, or such a pickup would be reported twice. Soldiers
// are in neither group and so are not reported at all.
bool isReportedAsGoods(TYPETAB type) {
    return type != TYPETAB::SOLDIER && type != TYPETAB::SUIPIAN && type != TYPETAB::ZHIHUIGUAN;
}

// Keeps pickGoodsIDs and pickGoodsCounts in step, with one place for each id. Picking up 7, 9, 7
// gives the ids 7, 9 and the counts 2, 1. An id not found yields an index equal to the size, which
// is where the new entry lands.
void countGoods(GuanKaFinishRequest& request, int id) {
    const auto index = std::ranges::find(request.pickGoodsIDs, id) - request.pickGoodsIDs.begin();
    if (index == std::ssize(request.pickGoodsIDs)) {
        request.pickGoodsIDs.push_back(id);
        request.pickGoodsCounts.push_back(0);
    }
    ++request.pickGoodsCounts[index];
}

template <class Request>
void send(const Owner& owner, const Request& request, const Done& done) {
    // The request has already copied this id, because it is built before send is called; clearing
    // it keeps the id out of the next report.
    runState.G_FIGHT_TAOPAO_ID = 0;
    const auto tell = [owner, done](const std::optional<GuanKaAwardSnap>& awards) {
        if (owner.isAlive()) done(awards);
    };
    const auto onReply = [tell](const typename Request::Reply& reply) {
        if (reply.refused) return tell({});
        // An accepted reply without awards becomes an empty snapshot, not an empty optional, so
        // the caller can tell it from a refusal.
        const GuanKaAwardSnap awards = reply.guanKaAwardSnap.value_or(GuanKaAwardSnap{});
        // Done outside tell, so the stage progress is taken over even if the owner has gone by
        // then.
        PlayerInfo::changeGuanka(awards.guanKaSnapList);
        tell(awards);
    };
    PlayerInfo::reportUntilServed<Request>(request, onReply, [tell] { tell({}); });
}

}  // namespace

int checkStart() {
    return FightStarCheck(runState.PLAY_MAPID).getFinalStar(runStanding());
}

GuanKaFinishRequest stageFinishRequest(int stars) {
    GuanKaFinishRequest request{.guanKaTempID = runState.PLAY_MAPID,
                                .isWin = true,
                                .starLevel = stars,
                                .pickMoney = runState.ThearticlefallsGold,
                                .runMonsterID = runState.G_FIGHT_TAOPAO_ID};
    const std::vector<Award> pickups = collectedPickups();
    // The outer loop runs over the kinds, so all pickups of kind 1 come before those of kind 2,
    // whatever order they were collected in. Unlike goods they are not added up: the same fragment
    // picked up twice gives two entries with a count of 1 each.
    for (const auto& [type, kind] : kFragmentKinds) {
        for (const Award& pickup : pickups) {
            if (pickup.type != type) continue;
            request.pickSplitType.push_back(kind);
            request.pickSplitIDs.push_back(pickup.id);
            request.pickSplitCounts.push_back(1);
        }
    }
    for (const Award& pickup : pickups) {
        if (isReportedAsGoods(pickup.type)) countGoods(request, pickup.id);
    }
    return request;
}

void sendFinish(Owner owner, int stars, Done done) {
    if (runState.DAILYCOPY() == ResultMode::DailyCopy) {
        // A daily copy reports neither stars nor pickups, and its gold is always 0.
        send(owner, CopyFinishRequest{.copyID = runState.PLAY_MAPID, .isWin = true, .pickMoney = 0}, done);
    } else {
        send(owner, stageFinishRequest(stars), done);
    }
}

std::vector<RewardEntry> rewardEntries(const GuanKaAwardSnap& awards, int collectedGold) {
    // These lists come without types, so each id is given the type GOODS before zipping.
    const auto goods = [](const std::vector<int>& ids, const std::vector<int>& counts) {
        return Tool::zipAwards(std::vector(ids.size(), static_cast<int>(TYPETAB::GOODS)), ids, counts);
    };
    std::vector<RewardEntry> entries;
    // The order of these lists is the order of the entries; collected gold comes last, and only if
    // there is some.
    for (const std::vector<Award>& list : {
             Tool::zipAwards(awards.splitTypes, awards.splitIDs, awards.splitCounts),
             goods(awards.baoXiangIDs, awards.baoXiangCounts),
             Tool::zipAwards(awards.runMonsterAwardTypes, awards.runMonsterAwardIDs, awards.runMonsterAwardCounts),
             goods(awards.goodsIDs, awards.goodsCounts),
             Tool::zipAwards(awards.fixBonusTypes, awards.fixBonusIDs, awards.fixBonusCounts),
         }) {
        for (const Award& award : list) entries.push_back({award});
    }
    if (collectedGold > 0) entries.push_back({{TYPETAB::MONEY, Campaign::kCoinsItem, collectedGold}, true});
    return entries;
}

Growth Growth::fromNow() {
    Growth growth;
    for (const auto& [id, card] : PlayerInfo::state.soldierSnapList)
        growth.cards[id].fightValueBefore = card.fightValue;
    return growth;
}

void Growth::note(const AttributeChangeNotify& push) {
    const bool isLevel = push.xhpType == Attribute::Level;
    // Described at once, before the new command points are pushed.
    if (push.owner == AttributeOwner::Player && isLevel) levelUp = PlayerInfo::describeLevelUp(push.src, push.tar);
    if (push.owner != AttributeOwner::Soldier) return;
    // Creates an empty card for a soldier who was not in the snapshot, so his fightValueBefore
    // keeps its default.
    Card& card = cards[push.soldierID];
    if (push.xhpType == Attribute::Exp) card.exp = push.add;
    // The first level push of a soldier is kept: after 4 to 5 and 5 to 6 the card still holds 4 to
    // 5. The player's levelUp and a card's exp are instead replaced by each later push.
    if (isLevel && !card.levelUp) card.levelUp = push;
}

Growth::Card Growth::of(Id soldierID) const {
    // Looks up with find because operator[] would add a card; an unknown soldier gets a default
    // one.
    const auto found = cards.find(soldierID);
    return found == cards.end() ? Card{} : found->second;
}

}  // namespace salient
