/*
 * Keeps the guild's bosses in the array of list_ and lets the player open, attack and reset them.
 * load asks for the whole list, replaces the array and then has listen subscribe to the pushes
 * about hit points and deaths. Buttons in the cells lead to requests, some by way of a question,
 * and replies and pushes change the records in the array. Since any load can replace that array,
 * late callbacks carry a boss's number and look the record up again. Leaving the stage or going
 * into battle ends those two subscriptions, and the next successful load renews them.
 */
#include "client/Layer/Guild/GuildCopyLayer.h"

#include <algorithm>

#include "client/Com/Routes/Battle.h"
#include "client/Global/Lookups.h"
#include "client/Global/Records.h"
#include "client/Global/RedPointSystem/GuildRed.h"
#include "client/Layer/Guild/GuildBossBar.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Openers.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/Popup/TipsWindow.h"
#include "common/Data/DataManager.h"
#include "engine/Scene/Transitions.h"
#include "engine/Text/Label.h"
#include "engine/UI/Button.h"

namespace salient {
namespace {

constexpr int kBossHelpWords = 2;
constexpr float kSecondLoad = 0.4f;
constexpr float kIntoBattle = 0.5f;

const Row& bossRow(int bossTempID) {
    return DataManager::requireItem("GuildBossTemp", "bossTempID", bossTempID);
}

}  // namespace

GuildCopyLayer::GuildCopyLayer(int guildLevel, std::vector<MemberSnap> members)
    : GuildPanel("res/ncsui/GuildCopyBack.json"), guildLevel_(guildLevel), members_(std::move(members)) {
    panel()->find<ui::Button>("btn_desc")->onTap([] { Tool::createHelpLayer(kBossHelpWords); });
    panel()->find<ui::Button>("btn_close")->onTap([this] {
        CoverLayerManager::close(this);
        if (onClose_ && closeOwner_.isAlive()) onClose_(isReset_, lastGongXianPoint_);
    });
    list_ = panel()->find("list")->emplace<ListView1<BossSnap>>(ListOptions{.size = {750, 352}, .spacing = 114});
    list_->setAdapter({.build = cellLayout("res/ncsui/GuildCopyItem.json"),
                       .fill = [this](Cell& cell, const BossSnap& boss) { fill(cell, boss); }});
    // onEnter loads as well, so the list is asked for twice at the start. The later reply simply
    // replaces the earlier one.
    delay(kSecondLoad, [this] { load(); });
    // After a resync or at the start of a new day the records held here may be out of date, so the
    // whole list is fetched again.
    EventHelper::onAny(
        this, [this] { load(); }, Constant::Event::NET_RESYNCED, Constant::Event::NET_DAY_BEGAN);
    // What he may open can change.
    NetworkManager::addPushListener<GuildSnapNotify>(this, [this](const GuildSnapNotify& push) {
        // Both fields are set before the test below, so even a push without a snapshot or with the
        // same level counts. recordCame_ tells attacked that the guild's record has arrived, and
        // the remembered cost is dropped.
        recordCame_ = true;
        lastGongXianPoint_ = 0;
        // Of the snapshot only the level matters here: fill compares it with the level a boss
        // needs.
        if (!push.snap || push.snap->level == guildLevel_) return;
        guildLevel_ = push.snap->level;
        list_->updateModify();
    });
    NetworkManager::addPushListener<GuildMemberNotify>(this, [this](const GuildMemberNotify& push) {
        if (push.type != 1) return;
        // The player's job is looked up in this list, so a redraw may change the text that says
        // who opens a boss.
        members_ = push.snaps;
        list_->updateModify();
    });
}

void GuildCopyLayer::setCloseCallBack(Owner owner, CloseCallBack callback) {
    closeOwner_ = std::move(owner);
    onClose_ = std::move(callback);
}

// Coming back from a battle enters the stage again, and this load then restores the subscriptions
// that attacked ended.
void GuildCopyLayer::onEnter() {
    GuildPanel::onEnter();
    load();
}

void GuildCopyLayer::onExit() {
    GuildPanel::onExit();
    stopListening();
}

void GuildCopyLayer::load() {
    NetworkManager::sendPack(this, BossListRequest{}, Wait::AtOnce, [this](const BossListRequest::Reply& reply) {
        // A refusal leaves the old list and its subscriptions as they are.
        if (reply.refused) return;
        list_->array() = reply.bossSnapList;
        checkRedPoint();
        // Subscribes only once the new array is in place, so that pushes are applied to it.
        listen();
        list_->updateModify();
        waitForReader(*this);
    });
}

void GuildCopyLayer::stopListening() {
    for (Subscription& push : pushes_) push.cancel();
    pushes_.clear();
}

void GuildCopyLayer::listen() {
    // load can run many times. Ending the old subscriptions first keeps one push from being
    // handled twice.
    stopListening();
    pushes_.push_back(NetworkManager::addPushListener<GuildBossHpNotify>(
        this, [this](const GuildBossHpNotify& push) { updateHp(push); }));
    pushes_.push_back(NetworkManager::addPushListener<GuildBossDieNotify>(this, [](const GuildBossDieNotify&) {
        TipsWindow::create({.msg = "您参与攻击的BOSS已被击杀,请前往邮箱领取奖励!", .style = TipsWindow::Style::Ok});
    }));
}

void GuildCopyLayer::checkRedPoint() {
    // A reset no longer counts once the update for the current list returns false. The close
    // callback passes isReset_ on.
    if (!GuildRed::update(list_->array())) isReset_ = false;
}

void GuildCopyLayer::fill(Cell& cell, const BossSnap& boss) {
    const Row& row = bossRow(boss.guanKaBossTempID);
    const Row& monster = DataManager::requireItem("MonsterTemp", "tempID", boss.monsterTempID);
    const bool isOpen = boss.isOpenAttack;
    // A boss is in one of four states: open, slain, locked or waiting to be opened. The guild's
    // level is asked only when the first two do not apply: level 3 against a needed 5 is locked,
    // but a boss already slain today is shown as slain.
    const bool isLocked = !isOpen && !isSlain(boss) && guildLevel_ < row.integer("guildLevel");
    cell.find<ui::Image>("head")->setImage(monster.text("headIcon") + ".png");
    cell.find<engine::Label>("lab_name")->setText(monster.text("name"));
    for (const char* part : {"Button_11_0", "Button_11", "Label_18", "Image_13"}) cell.find(part)->setVisible(isOpen);
    // Shown only in the waiting state, so it never appears together with the attack and reset
    // buttons of an open boss.
    cell.find("Button_11_0_1")->setVisible(!isOpen && !isSlain(boss) && !isLocked);
    cell.find("Image_12")->setVisible(isLocked);
    cell.find("Label_7")->setVisible(!isOpen);
    // The order of the tests matters, and the last two texts are for a waiting boss. An open one
    // gets a text here too, but the label is hidden.
    cell.find<engine::Label>("Label_7")->setText(
        isSlain(boss)   ? "今天已被击杀，明天可以再次开启"
        : isLocked      ? fmt::format("需要军团等级{}来解锁", row.integer("guildLevel"))
        : opensBosses() ? fmt::format("开启需要{}点军团贡献", row.integer("cost"))
                        : "等待团长或副团长开启");
    // bossTimes counts attempts used, and the label shows those left: one used out of three reads
    // 2/3.
    cell.find<engine::Label>("Label_8_0")
        ->setText(fmt::format("副本次数:{}/{}", row.integer("number") - boss.bossTimes, row.integer("number")));
    cell.find<engine::Label>("Label_18")->setText(ownDamageText(boss));
    showBossHp(cell, boss);
    cell.find<engine::Label>("Label_12")->setText(fmt::format("{:.1f}%", hpPercent(boss)));

    // The handlers copy the boss or its number, because the reference points into an array that
    // the next load replaces.
    cell.find<ui::Button>("Button_4")->onTap([boss] { openGuildPanel<GuildCopyJiangLiLayer>(boss); });
    cell.find<ui::Button>("Button_11_0")->onTap([this, id = boss.guanKaBossTempID] { attack(id); });
    cell.find<ui::Button>("Button_11")->onTap([this, boss] { askToReset(boss); });
    cell.find<ui::Button>("Button_11_0_1")->onTap([this, boss] { askToOpen(boss); });
}

bool GuildCopyLayer::opensBosses() const {
    // A player whose job is not found counts as a plain member and cannot open a boss.
    return Tool::getJob(members_).value_or(GuildJob::Member) != GuildJob::Member;
}

void GuildCopyLayer::askToOpen(const BossSnap& boss) {
    // Asked at the tap and not when the cell was drawn, since a push may have changed the members
    // in between.
    if (!opensBosses()) {
        TipsWindow::create({.msg = "等待团长或者副团长开启", .style = TipsWindow::Style::Ok});
        return;
    }
    TipsWindow::create(
        {.msg = fmt::format("开启BOSS将花费{}点贡献值, 是否开启", bossRow(boss.guanKaBossTempID).text("cost")),
         .style = TipsWindow::Style::OkCancel,
         .callBackOk = [this, id = boss.guanKaBossTempID] { open(id); },
         .owner = this});
}

/// The same request opens a boss and attacks an open one, and another officer may have been faster.
void GuildCopyLayer::open(int bossTempID) {
    // Looked up when the question is answered, as the record may have changed while the window was
    // up. A boss no longer in the list is still sent to the server.
    const BossSnap* boss = findRecord(list_->array(), &BossSnap::guanKaBossTempID, bossTempID);
    if (boss && boss->isOpenAttack) {
        ShowText::createAndRun("BOSS已经开启");
    } else {
        attack(bossTempID);
    }
}

void GuildCopyLayer::attack(int bossTempID) {
    // Cleared before the request goes out, so that a guild push arriving ahead of the reply is
    // noticed.
    recordCame_ = false;
    NetworkManager::sendPack(
        this, AttackBossRequest{.guanKaBossTempID = bossTempID}, Wait::AtOnce,
        [this, bossTempID](const AttackBossRequest::Reply& reply) { attacked(bossTempID, reply); });
}

void GuildCopyLayer::attacked(int bossTempID, const AttackBossRequest::Reply& reply) {
    // The list may have been replaced while the request was under way. Without a record the reply
    // is dropped.
    BossSnap* boss = findRecord(list_->array(), &BossSnap::guanKaBossTempID, bossTempID);
    if (reply.suc != 1 || !boss) return;
    // Without a battle the request has only opened the boss.
    if (reply.isEnterBattle != 1) {
        boss->isOpenAttack = true;
        // If the guild's record came before the reply, nothing is left to report. Otherwise the
        // cost is kept for the close callback until the next such push clears it.
        if (!recordCame_) lastGongXianPoint_ = bossRow(bossTempID).integer("cost");
        return;
    }
    // From here on neither a hit point push nor a death notice reaches this layer. load subscribes
    // again when the player returns.
    stopListening();
    // A reply without a battle snapshot goes on with an empty one.
    const BattleSnap battle = reply.battleSnap.value_or(BattleSnap{});
    Director::get().pushScene(
        Routes::battleScene(
            {.mode = Constant::FightMode::JUNTUANFUBEN,
             .isrecord = true,
             .recordjson = battle.vobj,
             .battleData = battle,
             .bossName = DataManager::requireItem("MonsterTemp", "tempID", boss->monsterTempID).text("name")}),
        transition::fade(kIntoBattle));
}

void GuildCopyLayer::askToReset(const BossSnap& boss) {
    // Only the number is captured, since the answer comes after this call has returned and the
    // reference may be gone.
    const auto reset = [this, id = boss.guanKaBossTempID] {
        NetworkManager::sendPack(this, ResetBossTimesRequest{.guanKaBossTempID = id},
                                 [this](const ResetBossTimesRequest::Reply& reply) {
                                     if (reply.suc != 1) return;
                                     // Set before load, whose reply runs checkRedPoint and may
                                     // take it back.
                                     isReset_ = true;
                                     ShowText::createAndRun("副本重置成功", 0.5f);
                                     load();
                                 });
    };
    TipsWindow::create(
        {.msg = fmt::format("重置副本次数将花费{}点贡献值, 是否重置", bossRow(boss.guanKaBossTempID).text("resetCost")),
         .style = TipsWindow::Style::OkCancel,
         .callBackOk = reset,
         .owner = this});
}

void GuildCopyLayer::updateHp(const GuildBossHpNotify& push) {
    if (BossSnap* boss = findRecord(list_->array(), &BossSnap::guanKaBossTempID, push.guanKaBossTempID)) {
        boss->curHp = push.curHp;
        const bool wasOpen = boss->isOpenAttack;
        // Hit points also tell the state. With 1000 in total, a push of 1000 marks the boss as
        // open, 400 leaves the state alone, and 0 closes it, which isSlain then reads as slain.
        if (push.curHp == 0) {
            boss->isOpenAttack = false;
        } else if (push.curHp == boss->totalHp) {
            boss->isOpenAttack = true;
        }
        // One button opens it, and another one in the same place attacks.
        if (boss->isOpenAttack != wasOpen) waitForReader(*this);
    }
    // Runs even if the boss was not found; the list is then drawn with unchanged records.
    list_->updateModify();
}

}  // namespace salient
