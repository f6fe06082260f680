/*
 * Shows three draw pools with their prices and the time until a free draw, and plays out what a
 * draw gives. Answers about the pools and a tick each second both change `pools_` and redraw
 * through updateAll(). A tap goes through recruit() to the shared draw flow, whose result reaches
 * showCards(); that deals the cards under a cover, and a tap on the cover turns them all and has
 * them put away. From a locking tap on, the draw buttons stay off until putAway() or a draw that
 * came to nothing frees them.
 */
#include "client/Layer/Legacy/Shop/ShopLayer.h"

#include <algorithm>

#include "client/Com/Routes/Legacy.h"
#include "client/Com/Routes/MessageBox.h"
#include "client/Global/Countdowns.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/RedPointSystem/CommonRedPoint.h"
#include "client/Scene/ShowCard.h"
#include "client/Widget/Factories.h"
#include "client/Widget/Older/EffMiniCard.h"
#include "client/Widget/Popup/CoverLayerManager.h"
#include "client/Widget/Taps.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "common/Data/Tool.h"
#include "engine/UI/Image.h"

namespace salient {
namespace {

constexpr Color kShopTint{20, 26, 16, 150};
constexpr int kShopPools = 3;

/// The pools' cards, by `cardType` from 1.
constexpr const char* kPoolCards[] = {"bc1_2", "bc1_0", "bc1_1_0"};

/// The draws by the tags of their buttons.
struct DrawButton {
    int tag;
    int type;
    int times;
    int lockingDiamonds;  ///< With so many the buttons lock until the answer. They are no prices.
};
constexpr DrawButton kDrawButtons[] = {{2001, 1, 1, 10}, {1943, 2, 1, 20}, {1970, 3, 1, 100}, {1982, 3, 10, 900}};
/// The gem shop and the VIP shop.
constexpr int kClosedShops[] = {131, 133};

constexpr Color kCover{0, 0, 0, 200};
constexpr Vec2 kFirstOfTenCards{155, 392};
constexpr Vec2 kCardPitches{170, -222};
constexpr int kCardsPerRow = 5;
constexpr float kTurnGap = 0.2f;
constexpr float kSingleTurnDelay = 0.5f;
constexpr float kPresentationDelay = 2;
constexpr int kPresentationLayer = 2001;
constexpr float kPutAwaySeconds = 1.5f;

}  // namespace

std::unique_ptr<Layer> Routes::olderRecruitShop() {
    return std::make_unique<ShopLayer>();
}

ShopLayer::ShopLayer() : ColorLayer(kShopTint) {
    add(csh::create("res/ccsui/ShopLayer_1.json"));
    panel_ = add(csh::create("res/ccsui/ShopLayer_card2.json"));
    for (int type = 1; type <= kShopPools; ++type) pools_.emplace_back(type);
    for (const DrawButton& button : kDrawButtons) {
        // The reference to `button` may be kept in the handler because kDrawButtons has static
        // storage; a row copied into the loop would be gone by the time of the tap.
        setTap(panel_->find<ui::Button>(button.tag),
               [this, &button] { recruit(button.type, button.times, button.lockingDiamonds); });
    }
    for (const int tag : kClosedShops) {
        setTap(find<ui::Button>(tag), [] { Routes::showNotice("功能暂未开放"); });
    }
    const Row& elite = DataManager::requireItem("TrainMallTemp", "cardType", DrawPool::kElite);
    panel_->find<engine::Label>("Label_45")->setText(elite.text("tenCost"));

    updateAll();
    NetworkManager::keepFresh(this, GetExtractCardRequest{}, Wait::None,
                              [this](const auto& reply) { setTimes(reply); });
    Director::get().scheduler().every(
        this, 1, [this] { tick(); }, TimeBase::Real);
}

// The pools

void ShopLayer::setTimes(const GetExtractCardRequest::Reply& reply) {
    // A refused answer leaves the old times standing, and before the first good one `knowsTimes_`
    // keeps the countdowns hidden.
    if (reply.refused) return;
    // The shorter of the two lists decides: surplus times are ignored, and pools without a time
    // keep the one they had.
    for (std::size_t i = 0; i < std::min(reply.leftTimes.size(), pools_.size()); ++i) {
        pools_[i].time = reply.leftTimes[i];
    }
    pools_[DrawPool::kCoins - 1].freeTime = reply.freeTime;
    maxCount_ = reply.totalTime;
    knowsTimes_ = true;
    updateAll();
    if (std::ranges::none_of(pools_, &DrawPool::isFree)) CommonRedPoint::remove(CommonRedPoint::Type::Shop);
}

void ShopLayer::tick() {
    if (!knowsTimes_) return;
    for (DrawPool& pool : pools_) {
        // The time runs on below zero. That does no harm to showPool() and recruit(), which only
        // ask whether it is above zero.
        if (pool.type != DrawPool::kElite) --pool.time;
    }
    updateAll();
}

void ShopLayer::updateAll() {
    for (const DrawPool& pool : pools_) showPool(pool);
}

void ShopLayer::showPool(const DrawPool& pool) const {
    // Types count from 1 and the array from 0, so type 1 gets "bc1_2". A type outside 1 to 3 would
    // read past the array.
    const Node* card = panel_->find(kPoolCards[pool.type - 1]);
    const Node* button = card->find("zhaomubt1");
    const DrawPool::Price price = pool.priceOfOne();
    button->find<engine::Label>("btntx1")->setText(pool.isFree() ? "免费招募" : "招募");
    button->find<engine::Label>("zhuanshi1")->setText(price.amount);
    button->find<ui::Image>("Image_13")->setImage(price.icon);
    for (const char* part : {"zhuanshi1", "Image_2", "Image_13"}) button->find(part)->setVisible(!pool.isFree());

    auto* countdown = card->find<engine::Label>("zhaomu1shijian");
    // The elite pool's label stays hidden, although the branches below give it a text as well.
    countdown->setVisible(knowsTimes_ && pool.type != DrawPool::kElite);
    // A running time comes before the number of free draws, so the first pool shows its count only
    // when it need not wait.
    if (pool.time > 0) {
        countdown->setText(Tool::timeToData(pool.time) + "后免费");
    } else if (pool.type == DrawPool::kCoins) {
        countdown->setText(fmt::format("免费招募次数 {}/{}", pool.freeTime, maxCount_));
    } else {
        countdown->setText("可免费招募");
    }
}

// A draw

void ShopLayer::recruit(int type, int times, int lockingDiamonds) {
    if (cover_) return;
    // Only the lock depends on this; the draw is asked for in either case. A single draw whose
    // time is 0 locks with no diamonds at all, while ten draws with 899 leave the buttons on,
    // since 899 < 900.
    const bool isReady = times == 1 && pools_[type - 1].time <= 0;
    if (isReady || PlayerInfo::state.player.gold >= lockingDiamonds) lockButtons(true);
    // After a successful draw the buttons stay locked here, and putAway() frees them once the
    // cards are gone.
    drawCards(this, type, times,
              [this](const std::optional<Draw>& drawn) { drawn ? showCards(*drawn) : lockButtons(false); });
}

void ShopLayer::lockButtons(bool locked) const {
    for (const DrawButton& button : kDrawButtons) panel_->find<ui::Button>(button.tag)->setTouchEnabled(!locked);
}

void ShopLayer::showCards(const Draw& draw) {
    // Two quick taps may have drawn twice.
    if (cover_) cover_->removeFromParent();
    cards_.clear();
    cover_ = emplace<Veil>(kCover);
    // Over the cards, so that none of them takes the touch.
    auto* touch = cover_->emplace<CoverLayer>();
    // The layer is only there for its touches, as the veil below already darkens the shop.
    touch->setOpacity(0);
    touch->setTap([this](Vec2) { turnAll(); });

    const std::vector<DrawnThing> things = draw.things();
    if (things.size() == 1) {
        deal(things.front(), VisibleRect::center(), kSingleTurnDelay);
        if (things.front().isNewTroop()) {
            // The delay belongs to the shop and not to the cover, so the presentation still comes
            // if the card has been put away before the two seconds are over.
            delay(kPresentationDelay, [this, id = things.front().got.id] {
                add(std::make_unique<ShowCard>(ShowCardArgs{.id = id}), kPresentationLayer);
            });
        }
    } else {
        for (int i = 0; i < std::ssize(things); ++i) {
            // Card 7, the eighth, gets column 2 and row 1, hence x = 155 + 2 * 170 = 495 and y =
            // 392 - 222 = 170, and turns after 8 * 0.2 = 1.6 seconds.
            const Vec2 step(i % kCardsPerRow, i / kCardsPerRow);
            deal(things[i], kFirstOfTenCards + Vec2{step.x * kCardPitches.x, step.y * kCardPitches.y},
                 static_cast<float>(i + 1) * kTurnGap);
        }
    }
    // The draw may have used up a free one, so the times are asked for again at once.
    NetworkManager::sendPack(this, GetExtractCardRequest{}, Wait::None, [this](const auto& reply) { setTimes(reply); });
    PlayerInfo::askForCountdowns();  // The red point goes, too, if the player leaves before that is answered.
}

void ShopLayer::deal(const DrawnThing& thing, Vec2 place, float turnsAfter) {
    std::unique_ptr<EffMiniCard> card;
    if (thing.isNewTroop()) {
        card = std::make_unique<EffMiniCard>(MiniCardDesc{.pos = place, .style = Occupation::Infantry});
        MiniCardFill fill = ItemCard::newTroop(thing.got.id);
        fill.starLv = DataManager::getRoleProperty(thing.got.id)->integer("starLevel");
        card->miniCard()->initDate(fill);
    } else {
        card = std::make_unique<EffMiniCard>(ItemCardDesc{thing.got.type, thing.got.id, thing.got.num, place});
    }
    card->playAction(turnsAfter);
    // The cover owns the card, and `cards_` only refers to it for turnAll().
    cards_.emplace_back(cover_->add(std::move(card)));
}

/// Ends the show: the cards can be seen for a moment, and are put away.
void ShopLayer::turnAll() {
    if (cards_.empty()) return;
    // The list is emptied before the cards turn, so a second tap returns above and starts no
    // second putAway().
    for (const Ref<EffMiniCard>& card : std::exchange(cards_, {})) card->ShowCard();
    // The delay hangs on the cover: if showCards() replaces it first, the old delay goes along and
    // cannot take the new cover away.
    cover_->delay(kPutAwaySeconds, [this] { putAway(); });
}

void ShopLayer::putAway() {
    cover_->removeFromParent();
    lockButtons(false);
}

}  // namespace salient
