/*
 * Shows a piece's level, prices and gains, and asks the server to raise it. A single step is
 * answered by its reply, which is only celebrated here; the new level appears when update() is
 * called with the raised piece. A one-key run takes its steps from a push instead: play() shows
 * them one by one, feeding each intermediate piece to update() and `onStep_`, until endOneKey()
 * hands over to `onEnd_`. `isOneKey_` spans the whole run, from the request on, and keeps both
 * buttons off.
 */
#include "client/Layer/Equipment/EquipUpLv.h"

#include "client/Com/SoundEffects.h"
#include "client/Global/PlayerInfo.h"
#include "client/Layer/Equipment/Attributes.h"
#include "client/Layer/Equipment/PanelParts.h"
#include "client/Layer/Equipment/Piece.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Card/CardManager.h"
#include "client/Widget/Guide/GuideHost.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "common/Data/Tool.h"
#include "common/Protocol/Goods.h"
#include "common/Stats/EquipmentHelper.h"

namespace salient {
namespace {

constexpr int kTopLevel = 100;
constexpr int kPlaybackTag = 1;
constexpr float kWordRise = 30;

/// How a step is celebrated, by whether it was a lucky one.
struct Celebration {
    const char* sound;
    const char* animation;
    float wordSeconds;
    float seconds;  ///< Until the next step.
};
constexpr Celebration kNormalStep{"res/sound/zhuangbei_level_up.mp3", "level_1s", 0.5f, 0.7f};
constexpr Celebration kLuckyStep{"res/sound/shandian.mp3", "level_2s", 1, 1.6f};

// One level is a normal step, more are a lucky one.
const Celebration& celebrationOf(int levels) {
    return levels == 1 ? kNormalStep : kLuckyStep;
}

int priceOfLevel(int level) {
    const Row* row = EquipmentHelper::getLvMoney(level);
    return row ? row->integer("costMoney") : 0;
}

/// The level beyond which the server raises no piece like this: its grade's, or else the player's own.
int capOf(const GoodsSnap& piece) {
    return std::min(EquipmentHelper::getLvMax(piece.goodsTempID), PlayerInfo::state.player.level);
}

/// Lists what grows and what the next level adds, if there is one, as far as `group` has rows for it.
void listGains(Node& group, const Row& now, const Row* next) {
    const std::vector<Node*> rows = group.children();
    for (Node* row : rows) row->setVisible(false);
    std::size_t used = 0;
    for (const auto& [column, label] : kGrowingAttributes) {
        if (used == rows.size()) break;
        // An attribute is listed only if it has a value now and, where there is a next level,
        // there too. Going from 120 to 135 shows "+15"; without a next level the gain stays empty.
        if (now.number(column) == 0 || (next && next->number(column) == 0)) continue;
        EquipmentPanel::fillRow(*rows[used++], label, now.text(column),
                                next ? fmt::format("+{}", next->integer(column) - now.integer(column)) : "");
    }
}

}  // namespace

EquipUpLv::EquipUpLv(const GoodsSnap& piece, std::function<void(const GoodsSnap&)> onStep, std::function<void()> onEnd)
    : onStep_(std::move(onStep)), onEnd_(std::move(onEnd)), root_(add(csh::createNormal("res/ncsui/EquipUpLv.json"))) {
    Node* area = root_->child("bg_up");
    flash_ = area->emplace<SkeletonPlayer>("res/ui_animation/zhuangbeishengji.json");
    flash_->setPosition(area->size().center());
    flash_->setVisible(false);
    helpBtn1()->onTap([this] { raiseOnce(); });
    root_->find<ui::Button>("btn_confirm_1")->onTap([this] { raiseToTheLimit(); });
    update(piece);
}

void EquipUpLv::onEnter() {
    listeners_.add(NetworkManager::addPushListener<OneKeyLvUpNotify>(this, [this](const OneKeyLvUpNotify& push) {
        // Outside a run that was asked for here, the push is ignored.
        if (isOneKey_) play(push.equipCritSnaps, 0);
    }));
}

int EquipUpLv::estimate(const GoodsSnap& piece) {
    const int cap = capOf(piece);
    int total = 0;
    for (int level = piece.level + 1; level <= cap; ++level) {
        const int sum = total + priceOfLevel(level);
        // With prices of 100, 120 and 150 and 230 coins, the sum stops at 220, as 370 is too much.
        // With 50 coins it is 100: the first price counts although it can't be paid, so that the
        // player sees what is needed. At the cap the loop doesn't run and the result is 0.
        if (PlayerInfo::state.player.money < sum && total > 0) break;
        total = sum;
    }
    return total;
}

void EquipUpLv::update(const GoodsSnap& piece) {
    // Comes first, since showCap() and allowTouches() read the piece from here.
    snap_ = piece;
    EquipmentPanel::showCard(*root_->find("card"), piece);

    root_->find<engine::Label>("lab_lv")->setText(fmt::format("等级:{}", piece.level));
    root_->find<engine::Label>("once/lab_money")->setText(std::to_string(priceOfLevel(piece.level + 1)));
    root_->find<engine::Label>("to_limit/lab_money")->setText(Tool::numberFormat(estimate(piece)));
    const bool canRise = piece.level < capOf(piece);
    showCap(!canRise);
    if (const auto now = EquipmentHelper::getInfo(piece.goodsTempID, piece.level)) {
        // Stays null at the cap, which leaves the list without gains.
        const Row* next = canRise ? DataManager::getEquipLvData(piece.goodsTempID, piece.level + 1) : nullptr;
        root_->find<engine::Label>("lab_title")->setText(now->name);
        listGains(*root_->child("bg_down"), *now->stats, next);
    }

    root_->find("img_max")->setVisible(piece.level == kTopLevel);
    for (const char* name : {"btn_confirm_1", "btn_confirm_2"}) {
        EquipmentPanel::setUsable(*root_->find<ui::Button>(name), canRise);
    }
    allowTouches();
}

void EquipUpLv::showCap(bool isReached) {
    for (const char* name : {"once/caption", "once/bg_2", "to_limit/caption", "to_limit/bg_1"}) {
        root_->find(name)->setVisible(!isReached);
    }
    auto* reason = root_->find<engine::Label>("lab_cap");
    // At the top level "img_max" takes the place of a reason.
    reason->setVisible(isReached && snap_.level != kTopLevel);
    // When the grade's limit and the player's level are equal, the player's level is named as the
    // reason.
    reason->setText(capOf(snap_) == PlayerInfo::state.player.level ? "装备等级不能超过玩家等级"
                                                                   : "装备已达等级上限，请先进阶");
}

void EquipUpLv::allowTouches() {
    // Of a greyed one below the top level, the server says why it does nothing.
    for (const char* name : {"btn_confirm_1", "btn_confirm_2"}) {
        root_->find<ui::Button>(name)->setTouchEnabled(!isOneKey_ && snap_.level != kTopLevel);
    }
}

void EquipUpLv::raiseOnce() {
    // Off at once, so that a second tap sends no second request while the first is under way.
    helpBtn1()->setTouchEnabled(false);
    const auto onReply = [this](const EquipLevelReply& reply) {
        // A refusal, or a result without levels, has nothing to celebrate and gives the button
        // back directly.
        if (reply.refused || reply.result <= 0) return allowTouches();
        celebrate(reply.result);
        delay(celebrationOf(reply.result).seconds, [this] { allowTouches(); });
    };
    NetworkManager::sendPack(this, requestAbout<EquipStrengthRequest>(snap_), onReply, [this] { allowTouches(); });
    GuideHost::layer().showHelpLayer();
}

void EquipUpLv::raiseToTheLimit() {
    // Set before the request goes out, because the push handler drops steps that arrive while it
    // is false.
    isOneKey_ = true;
    allowTouches();
    const auto onReply = [this](const EquipLevelReply& reply) {
        // Success needs nothing here: the run goes on with the push. Only a failure has to end it.
        if (reply.refused || reply.result <= 0) endOneKey();
    };
    NetworkManager::sendPack(this, requestAbout<OneKeyUpRequest>(snap_), onReply, [this] { endOneKey(); });
    GuideHost::layer().showHelpLayer();
}

void EquipUpLv::endOneKey() {
    // Drops the step that is waiting, so a run can also be ended in the middle. The flag falls
    // before `onEnd_`, which therefore finds isOneKey() false.
    stopAction(kPlaybackTag);
    isOneKey_ = false;
    allowTouches();
    onEnd_();
}

void EquipUpLv::play(const std::vector<EquipCritSnap>& steps, std::size_t next) {
    // Also ends a run whose list is empty.
    if (next >= steps.size()) return endOneKey();
    const EquipCritSnap& step = steps[next];
    celebrate(step.crit);
    GoodsSnap piece = snap_;
    // A step holds the level it started from: level 12 with a crit of 2 leaves the piece at 14.
    piece.level = step.level + step.crit;
    update(piece);
    onStep_(piece);
    delay(
        celebrationOf(step.crit).seconds, [this, steps, next] { play(steps, next + 1); }, kPlaybackTag);
}

void EquipUpLv::celebrate(int levels) {
    const Celebration& celebration = celebrationOf(levels);
    se::PlayEffect(celebration.sound);
    flash_->setVisible(true);
    flash_->Play(celebration.animation, false, [this, levels, seconds = celebration.wordSeconds] {
        Node* area = root_->child("bg_up");
        // The picture is chosen by the number of levels, so 2 takes "frame/lvup2.png". It rises by
        // 30 while it fades, then removes itself, so repeated steps leave no words behind.
        auto* word = area->emplace<ui::Image>(fmt::format("frame/lvup{}.png", levels));
        word->setPosition(area->size().center());
        word->run(act::sequence(
            {act::spawn({act::moveBy(seconds, {0, kWordRise}), act::fadeOut(seconds)}), act::removeSelf()}));
    });
}

}  // namespace salient
