/*
 * Feeds an experience item to troops or commanders, showing the effect at once and telling the
 * server when the finger lifts. reload copies the units and the item count from the player's data;
 * press, onceUseGoods and lift then change these copies, and sendUseGoodsPack reports the sum for
 * one touch in a single request. While a finger is down or a request is unanswered the copies are
 * ahead of the player's data, so ordinary updates don't reload them. A refusal, a failed request
 * or a resync throws the local changes away through startAfresh.
 */
#include "client/Layer/Equipment/UseExpGoodsLayer.h"

#include <algorithm>
#include <cmath>

#include "client/Global/CardRows.h"
#include "client/Global/Formation.h"
#include "client/Global/PlayerInfo.h"
#include "client/Layer/Equipment/Piece.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Card/CardManager.h"
#include "client/Widget/Popup/CoverLayerManager.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/SkeletonPlayer.h"
#include "client/Widget/csh.h"
#include "common/Data/Tool.h"
#include "common/Protocol/Goods.h"
#include "common/Stats/CardExperience.h"
#include "engine/UI/Button.h"
#include "engine/UI/LoadingBar.h"

namespace salient {
namespace {

constexpr int kUnitsPerRow = 2;
constexpr float kUnitPitch = 220;
constexpr int kUnitCardTag = 10;
constexpr int kLevelUpTag = 11;
constexpr Vec2 kLevelUpBelowCard{0, -70};
constexpr float kLevelUpScale = 0.7f;  ///< The list's edge cuts off what is higher than its first row.

// The first wait and the stream that follows it share this tag, so one stopAction ends whichever
// is running.
constexpr int kStreamTag = 1;
constexpr float kHoldSeconds = 0.7f;
constexpr float kStreamSeconds = 0.15f;
/// A finger that has gone further no longer feeds, and one that has gone this far up or down has not tapped.
constexpr float kStreamSlop = 15;
// Tighter than kStreamSlop: a finger that has moved 10 up or down still feeds the stream, but its
// lift doesn't count as a tap.
constexpr float kUnitTapSlop = 5;
constexpr float kCounterFadeSeconds = 0.6f;

/// Every troop has the caps of this occupation.
constexpr Occupation kCapOccupation = Occupation::Infantry;

// The amount is the fifth comma-separated field of the text before the first closing bracket. For
// example, "a(1,2,3,4,50),b(6)" is cut to "a(1,2,3,4,50" and gives 50. Without a bracket the whole
// text is split, and with fewer than five fields the item brings 0.
int expPerItem(int goodsTempID) {
    const std::string& abilities = DataManager::requireItem("SpecialTemp", "tempID", goodsTempID).text("abilities");
    const auto fields = Tool::stringSplit(std::string_view(abilities).substr(0, abilities.find(')')), ',');
    return fields.size() > 4 ? Tool::toInt(fields[4]) : 0;
}

}  // namespace

int UseExpGoodsLayer::Unit::expOfLevel(int at) const {
    return kind == Units::Troops ? troopExp(tempID, at) : commanderExp(tempID, at);
}

int UseExpGoodsLayer::Unit::maxLevel() const {
    // The row of the present stage holds the stage's cap, and the lower of that cap and the
    // player's level counts. With a player of level 30 and a stage cap of 40 the unit stops at 30.
    const Row& stage =
        kind == Units::Troops
            ? DataManager::requireItem("SoldierJinJieTemp", "occupation", kCapOccupation, "jieDuan", jieDuan)
            : DataManager::requireItem("ZhiHuiGuanJinJieTemp", "leaderTempID", tempID, "pingJie", jieDuan);
    return std::min(PlayerInfo::state.player.level, stage.integer("maxLevel"));
}

bool UseExpGoodsLayer::Unit::hasNextLevel() const {
    // The level table ends where the units stop rising, so a missing row for the next level means
    // the end.
    return kind == Units::Troops ? DataManager::getLevel(tempID, level + 1)
                                 : DataManager::getDataItemByTwoKey("ZhiHuiGuanLevelProperty", "leaderTempID", tempID,
                                                                    "level", level + 1);
}

bool UseExpGoodsLayer::Unit::gain(int amount) {
    // This is worked out first because climb changes exp and level. With 80 of 100 in the bar, a
    // gain of 20 just fills it and answers false, while 30 makes 110 and answers true.
    const bool runsOver = exp + amount > expOfUpgrade();
    climb(level, exp, amount, maxLevel(), FullBar::Waits, [this](int at) { return expOfLevel(at); });
    return runsOver;
}

void UseExpGoodsLayer::open(const GoodsSnap& item, Units units) {
    auto* host = CoverLayerManager::create();
    host->setOutTouchEnabled(false);
    host->setCurrentBg(std::make_unique<UseExpGoodsLayer>(item, units));
}

UseExpGoodsLayer::UseExpGoodsLayer(const GoodsSnap& item, Units units)
    : item_(item), kind_(units), expPerItem_(expPerItem(item.goodsTempID)) {
    Node* root = add(csh::createNormal("res/ncsui/useObjectBg.json"));
    setSize(root->size());
    root->find<ui::Button>("closeBtn")->onTap([this] { CoverLayerManager::close(this); });
    Node* area = root->find("list");
    list_ = area->emplace<ListView1<int>>(ListOptions{
        .size = area->size(), .spacing = 100, .closeBorder = true, .drawRunnerPra = {.pos = Vec2{area->width(), 0}}});
    list_->setAdapter({.build = [this](Cell& cell) { buildCell(cell); },
                       .fill = [this](Cell& cell, int first) { fillCell(cell, first); }});
    // A reload in the middle of a touch, or before the server has answered, would take back what
    // the player has just seen added.
    PlayerInfo::keepShown(this, [this] {
        if (!isPressed_ && unanswered_ == 0) reload();
    });
    // After a resync the server's state wins, so this reload doesn't wait for a finger or for open
    // requests.
    EventHelper::addListener(this, Constant::Event::NET_RESYNCED, [this] { startAfresh(); });
}

std::vector<UseExpGoodsLayer::Unit> UseExpGoodsLayer::getUseObjectData(Units kind) {
    std::vector<Unit> units;
    if (kind == Units::Troops) {
        for (const auto& [soldierID, card] : PlayerInfo::state.soldierSnapList) {
            // A stage without a fusion row leaves the name empty; the troop is still listed.
            const Row* fusion = DataManager::getSoldierJieDuanFusion(card.tempID, card.jieDuan);
            units.push_back({kind, soldierID, card.tempID, card.jieDuan, card.level, card.exp,
                             fusion ? fusion->text("jieDuanName") : "", Formation::isSaved(soldierID)});
        }
    } else {
        for (const CommanderEntry& commander : PlayerInfo::state.commanderList) {
            if (!commander.isUnLock) continue;
            units.push_back({kind, commander.leaderID, commander.leaderTempID, commander.jieDuan, commander.level,
                             commander.exp, commander.name, commander.isFight});
        }
    }
    // Pairs compare isFight first and level second. Fielded 12, reserve 30 and fielded 20 come out
    // as fielded 20, fielded 12, reserve 30. Equal pairs keep the order in which they were
    // collected.
    std::ranges::stable_sort(units, std::greater{},
                             [](const Unit& unit) { return std::pair(unit.isFight, unit.level); });
    return units;
}

void UseExpGoodsLayer::reload() {
    const auto held = itemAt(whereaboutsOf(item_));
    // The place may be empty by now or hold something else. Then the count is 0 and nothing more
    // can be fed.
    goodsCount_ = held && held->goodsTempID == item_.goodsTempID ? held->goodsCount : 0;
    // Everybody keeps his place, or a finger would feed the wrong one.
    const auto placeOf = [before = std::move(units_)](const Unit& unit) {
        // The old list is moved into the lambda before units_ is filled again. A unit that wasn't
        // in it gets the old size as its place, so newcomers go to the end in their sorted order.
        // At the first load everybody is new and the sorted order stands.
        return std::ranges::find(before, unit.id, &Unit::id) - before.begin();
    };
    units_ = getUseObjectData(kind_);
    std::ranges::stable_sort(units_, {}, placeOf);
    std::vector<int> rows;
    // A row stores the index of its left unit: five units give the rows 0, 2 and 4.
    for (int first = 0; first < std::ssize(units_); first += kUnitsPerRow) rows.push_back(first);
    list_->array() = std::move(rows);
    list_->updateModify();
}

void UseExpGoodsLayer::buildCell(Cell& cell) {
    for (int column = 0; column < kUnitsPerRow; ++column) {
        // The column is also the child's tag, by which fillCell finds the container again.
        Node* container = cell.add(csh::createNormal("res/ncsui/useObjectMode.json"), {}, column);
        // The centres lie half a pitch into each column, at 110 and 330.
        container->setPosition({kUnitPitch * (static_cast<float>(column) + 0.5f), cell.height() / 2});
        container->child("card")->add(std::make_unique<CardManager>(GOODSCARD_TYPE), {}, kUnitCardTag);
        container->listenToTouches({
            .began =
                [this, container, column](const Touch& touch) {
                    if (!container->hitTest(touch.location)) return false;
                    // The index is worked out at the press and not when the cell is built, because
                    // the list may show another row in the same cell later.
                    press(*container, static_cast<std::size_t>(list_->itemOf(*container) + column));
                    return true;
                },
            .moved = [this](const Touch& touch) { follow(touch); },
            .ended =
                [this, container](const Touch& touch) {
                    lift(std::abs(touch.travel().y) <= kUnitTapSlop && container->hitTest(touch.location));
                },
            .cancelled = [this](const Touch&) { lift(false); },
        });
    }
}

void UseExpGoodsLayer::fillCell(Cell& cell, int first) {
    for (int column = 0; column < kUnitsPerRow; ++column) {
        Node* container = cell.child(column);
        const auto unit = static_cast<std::size_t>(first + column);
        // With an odd number of units the last row has no right one, and its container is hidden.
        container->setVisible(unit < units_.size());
        if (unit < units_.size()) updateData(*container, units_[unit]);
    }
}

void UseExpGoodsLayer::updateData(Node& container, const Unit& unit) {
    const int needed = unit.expOfUpgrade();
    container.find<engine::Label>("name")->setText(unit.name);
    // A full unit gets 100 directly, so the division is left out where no next level gives a
    // sensible divisor.
    container.find<ui::LoadingBar>("bar")->setPercent(unit.isFull() ? 100 : 100.0 * unit.exp / needed);
    container.find<engine::Label>("expLabel")
        ->setText(fmt::format("{}/{}", Tool::numberFormat(unit.exp), Tool::numberFormat(needed)));
    container.find("full")->setVisible(unit.isFull());
    container.find("fielded")->setVisible(unit.isFight);

    auto* card = container.find<CardManager>(kUnitCardTag);
    if (unit.kind == Units::Troops) {
        card->resetData(Constant::TYPETAB::SOLDIER, unit.id);
        card->hideStar();
    } else {
        card->resetData(Constant::TYPETAB::ZHIHUIGUAN, unit.tempID);
        card->hideNum();
        card->showLevel();
    }
    // The card is handed an ID and not the unit's level. The unit may be ahead of the player's
    // data, so its own level is written over the card's last.
    card->setLevelLabel(std::to_string(unit.level));
}

void UseExpGoodsLayer::press(Node& container, std::size_t unit) {
    container_ = &container;
    target_ = unit;
    isPressed_ = true;
    isLongPress_ = false;
    clickTimes_ = 0;
    const auto feed = [this] {
        // Set even when no item is left, so that lifting the finger after a stream isn't taken for
        // a tap as well.
        isLongPress_ = true;
        if (goodsCount_ > 0) onceUseGoods();
    };
    // The stream is set up after 0.7 seconds and then feeds at steps of 0.15, so holding for 1.6
    // seconds makes about six rounds.
    delay(
        kHoldSeconds, [this, feed] { every(kStreamSeconds, feed, kStreamTag); }, kStreamTag);
}

void UseExpGoodsLayer::follow(const Touch& touch) {
    const Vec2 travel = touch.travel();
    // The larger of the two distances counts, so a slanting move isn't stopped earlier than a
    // straight one. The stopped stream doesn't resume when the finger comes back, but what it used
    // is still sent at the lift.
    if (std::max(std::abs(travel.x), std::abs(travel.y)) > kStreamSlop) stopStream();
}

void UseExpGoodsLayer::stopStream() {
    stopAction(kStreamTag);
}

void UseExpGoodsLayer::lift(bool isTap) {
    stopStream();
    isPressed_ = false;
    // The tap's item must be used before the request is made, or it would be missing from the
    // count. A cancelled touch uses nothing more, yet what its stream has used is sent.
    if (isTap && !isLongPress_) onceUseGoods();
    sendUseGoodsPack();
}

void UseExpGoodsLayer::onceUseGoods() {
    if (goodsCount_ <= 0) {
        ShowText::createAndRun("经验药水已吃完");
        return;
    }
    Unit& unit = units_.at(target_);
    // Returns before anything is counted, so a full unit costs no item.
    if (unit.isFull()) return;

    ++clickTimes_;
    --goodsCount_;
    auto* counter = container_->find<engine::Label>("time");
    // The counter may still be fading from the touch before; the fade has to be stopped and the
    // opacity restored, or the new number would vanish.
    counter->stopAllActions();
    counter->setOpacity(255);
    counter->setText(fmt::format("x{}", clickTimes_));
    if (unit.gain(expPerItem_)) {
        Node* place = container_->child("card");
        // An earlier light is removed first, so that a quick stream of level-ups doesn't pile them
        // up under one tag.
        place->removeChild(kLevelUpTag);
        auto* light = place->add(std::make_unique<SkeletonPlayer>("res/ui_animation/levelup.json", kLevelUpScale), {},
                                 kLevelUpTag);
        light->setPosition(kLevelUpBelowCard);
        light->Play("levelup");
    }
    list_->updateModify();
}

void UseExpGoodsLayer::sendUseGoodsPack() {
    // Taking the count and clearing it in one step keeps the same items from being sent twice. A
    // touch that used none sends nothing.
    const int count = std::exchange(clickTimes_, 0);
    if (count == 0) return;
    container_->find<engine::Label>("time")->run(act::fadeOut(kCounterFadeSeconds));

    const Id id = units_.at(target_).id;
    const bool isTroop = kind_ == Units::Troops;
    const UseGoodsRequest request{.slotNum = item_.slotNum,
                                  .goodsTempID = item_.goodsTempID,
                                  .soldierID = isTroop ? id : Id{},
                                  .leaderID = isTroop ? Id{} : id,
                                  .number = count};
    // Counted before sending, to hold off reloads from that moment. Both the reply and the failure
    // handler take it back, and a new way out of the request must do so too.
    ++unanswered_;
    const auto onReply = [this](const UseGoodsRequest::Reply& reply) {
        --unanswered_;
        if (reply.refused) startAfresh();
    };
    NetworkManager::sendPack(this, request, Wait::None, onReply, [this] {
        --unanswered_;
        startAfresh();
    });
}

void UseExpGoodsLayer::startAfresh() {
    // With the stream stopped, isLongPress_ set and the count at zero, the lift that is still to
    // come neither feeds nor sends.
    stopStream();
    isLongPress_ = true;  // a finger that is down by now feeds nobody
    clickTimes_ = 0;
    reload();
}

}  // namespace salient
