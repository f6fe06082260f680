/*
 * Shows one commander and starts what can be done with him: putting him in use, unlocking,
 * promoting, skills and equipment. It keeps his template ID and looks up the entry through data()
 * whenever needed, so update() has to come before any tap. Two fields guard the requests: lock_
 * bars a second one while a question, animation or request is under way, and opening_ holds the
 * commander being unlocked, who may no longer be the one shown. showEquip() fills worn_, from
 * which touchSlot() decides what a tap opens.
 */
#include "client/Layer/Commander/ComMainCenter.h"

#include "base/Error.h"
#include "client/Com/Routes/Equipment.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/RedPointSystem/CommanderRed.h"
#include "client/Global/RedPointSystem/ShowRedPoint.h"
#include "client/Global/Tutorial.h"
#include "client/Layer/Commander/CommanderEquipLayer.h"
#include "client/Layer/Commander/CommanderSkillMain.h"
#include "client/Layer/Commander/CommanderUpLv.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Card/CommanderAvatar.h"
#include "client/Widget/Card/CommanderHead.h"
#include "client/Widget/Colors.h"
#include "client/Widget/Guide/GuideHost.h"
#include "client/Widget/Popup/ConfWindow.h"
#include "client/Widget/Popup/JumpWindow.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/Popup/UpLvSuccess.h"
#include "client/Widget/SkeletonPlayer.h"
#include "client/Widget/csh.h"
#include "common/Data/Tool.h"
#include "engine/UI/LoadingBar.h"

namespace salient {
namespace {

constexpr Vec2 kButtonRedPoint{152, 50};
constexpr Vec2 kSlotRedPoint{78, 78};
constexpr float kQuestionSize = 20;
constexpr float kSwing = 5;
constexpr float kSwingSeconds = 1;
constexpr float kNewcomerScale = 0.7f;
/// How deep below his place the band of his name begins, which he stands behind.
constexpr float kNewcomerDepth = 14;
/// How far above the middle of the screen the toast clears his head.
constexpr float kAboveNewcomer = 184;

void celebrate(const CommanderEntry& newcomer) {
    auto picture = std::make_unique<Node>();
    auto* avatar = picture->emplace<CommanderAvatar>(AvatarDesc{.id = newcomer.leaderTempID, .scale = kNewcomerScale});
    avatar->setPosition(-avatar->frameSize().width / 2, -kNewcomerDepth);

    auto* panel = UpLvSuccess::open({newcomer.leaderTempID, newcomer.jieDuan});
    panel->addImgNode(std::move(picture));
    panel->setName(newcomer.name);
    panel->setTitle("");
}

}  // namespace

ComMainCenter::ComMainCenter() : layout_(add(csh::createNormal("res/ncsui/zhihuiguan_main.json"))) {
    layout_->find("head")->emplace<CommanderHead>()->setName("commander");
    layout_->find<ui::Button>("btn_fight")->onTap([this] { putInUse(); });
    layout_->find<ui::Widget>("unlock")->onTap([this] { touchLock(); });
    btn_uplv()->onTap([this] { openPromotion(); });
    btn_skill()->onTap(
        [this] { parent()->add(std::make_unique<CommanderSkillMain>(leaderTempID_), CommanderSkillMain::kZ); });
    // Slots count from 1 in the layout but from 0 in worn_ and in slotNum, so button 1 belongs to
    // index 0.
    for (int slot = 1; slot <= Constant::kCommanderEquipSlots; ++slot) {
        equp(slot)->onTap([this, slot] { touchSlot(slot); });
    }
}

const CommanderEntry& ComMainCenter::data() const {
    const CommanderEntry* commander = PlayerInfo::getCommanderByID(leaderTempID_);
    base::require(commander, "the panel shows no commander");
    return *commander;
}

void ComMainCenter::update(const CommanderEntry& commander) {
    // Comes first, as the steps below read the commander through it.
    leaderTempID_ = commander.leaderTempID;
    layout_->find<CommanderHead>("commander")->show(leaderTempID_);
    showRank();
    showOwnership();
    ShowRedPoint::LogicRed(btn_uplv(), CommanderRed::isUpgradeRed(leaderTempID_), kButtonRedPoint);
    ShowRedPoint::LogicRed(btn_skill(), CommanderRed::isPointRed(leaderTempID_), kButtonRedPoint);
    showEquip();
}

void ComMainCenter::showRank() {
    const CommanderRow& rank = data().row;
    const auto write = [this](std::string_view label, std::string text) {
        layout_->find<engine::Label>(label)->setText(std::move(text));
    };
    write("lab_rank", "军衔：" + rank.text("pingJieName"));
    write("lab_attack", rank.text("physicAttackPer"));
    write("lab_defence", rank.text("physicDefensePer"));
    write("lab_hp", rank.text("hpMaxPer"));
    write("lab_speed", rank.text("attackSpeedPer"));
    write("lab_power", std::to_string(PlayerInfo::state.fightValue));
    write("lab_honor", Tool::numberFormat(PlayerInfo::state.player.honor));

    if (!medal_) medal_ = layout_->find("medal")->emplace<engine::Skeleton>("res/ui_animation/medal.json");
    const std::string animation = "medal" + rank.text("img");
    // An animation that already plays is left alone, so a redraw does not start it over.
    if (medal_->animation() != animation) medal_->setAnimation(animation, true);
}

void ComMainCenter::showOwnership() {
    const CommanderEntry& commander = data();
    const bool isLocked = !commander.isUnLock;
    // A commander is locked, owned, or owned and in use. The button is for the second case alone;
    // the lock, medals and track are for the first.
    layout_->find("btn_fight")->setVisible(commander.isUnLock && !commander.isFight);
    for (const char* part : {"unlock", "img_medal", "track"}) layout_->find(part)->setVisible(isLocked);
    if (!isLocked) return;

    const int medals = PlayerInfo::getBagItemCountByID(Constant::kCommanderMedalID);
    // The double comes first to avoid whole-number division: 15 medals of 60 give 25.
    const double percent = 100.0 * medals / commander.needsCount;
    for (const char* bar : {"bar_medals", "bar_lock"}) layout_->find<ui::LoadingBar>(bar)->setPercent(percent);
    layout_->find<engine::Label>("lab_medals")->setText(fmt::format("{}/{}", medals, commander.needsCount));
    showLock(medals >= commander.needsCount);
}

/// The lock bobs while medals are lacking, and shivers once they suffice.
void ComMainCenter::showLock(bool isReady) {
    Node* image = layout_->find("img_lock");
    // Made when it is first needed and kept from then on; touchLock() takes its visibility as the
    // sign that the medals suffice.
    if (isReady && !readyLock_) {
        readyLock_ = image->parent()->emplace<SkeletonPlayer>("res/ui_animation/general_lock.json");
        readyLock_->Play("idle", true);
    }
    // Hidden for the commander being unlocked, whose one-time animation plays in its place; a
    // redraw would otherwise bring it back.
    if (readyLock_) readyLock_->setVisible(isReady && opening_ != leaderTempID_);
    image->setVisible(!isReady);
    // A second bob on top of the first would add up. Each round moves 5 up and 5 down, so the lock
    // ends where it began.
    if (isReady || image->hasActions()) return;
    image->run(act::forever(
        act::sequence({act::moveBy(kSwingSeconds, {0, kSwing}), act::moveBy(kSwingSeconds, {0, -kSwing})})));
}

void ComMainCenter::showEquip() {
    const CommanderEntry& commander = data();
    // Emptied first, so that pieces taken off since the last redraw are gone.
    worn_ = {};
    for (const BagGoodsSnap& place : commander.equipSnapList) {
        // Places without a piece and slot numbers past the end are passed over.
        if (place.snap && place.snap->slotNum < std::ssize(worn_)) worn_.at(place.snap->slotNum) = place.snap;
    }
    for (int slot = 1; slot <= std::ssize(worn_); ++slot) {
        ui::Button* button = equp(slot);
        auto* icon = button->find<ui::Image>("icon");
        const std::optional<GoodsSnap>& piece = worn_[slot - 1];
        icon->setVisible(piece.has_value());
        if (piece) {
            icon->setImage(fmt::format("itemico_s/{}.png", piece->goodsTempID));
            icon->find<engine::Label>("lab_level")->setText(std::to_string(piece->level));
        }
        ShowRedPoint::LogicRed(button, CommanderRed::isEquipRedBySlotNum(leaderTempID_, slot), kSlotRedPoint);
    }
}

void ComMainCenter::putInUse() {
    // Sets the lock and reads its old value in one step, so a second tap sends nothing. Both the
    // answer and the failure callback must release it, or this button and the unlocking would stay
    // dead.
    if (std::exchange(lock_, true)) return;
    const auto answered = [this](const ExchangeLeaderRequest::Reply& reply) {
        lock_ = false;
        if (reply.refused || !reply.leaderID) return;
        PlayerInfo::updateInUseCommander(*reply.leaderID);
        ShowText::createAndRun("上阵成功!");
    };
    NetworkManager::sendPack(this, ExchangeLeaderRequest{.leaderID = data().leaderID}, Wait::AtOnce, answered,
                             [this] { lock_ = false; });
}

void ComMainCenter::touchLock() {
    if (lock_) return;
    // No shivering lock in view means too few medals, so the tap opens the window for the medal
    // instead.
    if (!readyLock_ || !readyLock_->isVisible()) {
        JumpWindow::run(Constant::TYPETAB::GOODS, Constant::kCommanderMedalID);
        return;
    }
    // Held from the question on, so that further taps cannot open a second one.
    lock_ = true;
    auto question = std::make_unique<engine::Label>("是否使用勋章解锁此指挥官？", kQuestionSize);
    question->setTextColor(COLOR_BLACK);
    question->setAnchor(Anchor::Center);
    // The ID is copied, as another commander may be selected before the answer. `callNo` releases
    // the lock unless an unlock is already under way.
    ConfWindow::create(this, {.content = std::move(question),
                              .title = " ",
                              .callYes = [this, id = leaderTempID_] { playUnlock(id); },
                              .callNo = [this] { lock_ = opening_.has_value(); }});
}

/// The request follows the animation. Both are for this commander, whoever is selected by then.
void ComMainCenter::playUnlock(int leaderTempID) {
    opening_ = leaderTempID;
    readyLock_->setVisible(false);
    auto* lock = readyLock_->parent()->emplace<SkeletonPlayer>("res/ui_animation/general_lock.json");
    // The request is put off by delay(0), so it is not sent from inside the animation's own
    // callback.
    lock->Play("unlock", false, [this, lock, leaderTempID] {
        lock->removeFromParent();
        delay(0, [this, leaderTempID] { unlock(leaderTempID); });
    });
}

void ComMainCenter::unlock(int leaderTempID) {
    // Shared by answer and failure, so a refusal also frees the panel. opening_ is cleared before
    // the redraw, because showLock() keeps the lock hidden while it names the shown commander. The
    // redraw is for whoever is selected now.
    const auto finish = [this] {
        lock_ = false;
        opening_.reset();
        showOwnership();
    };
    const auto answered = [finish, leaderTempID](const DuiHuanLeaderRequest::Reply& reply) {
        finish();
        if (reply.refused || reply.isSuccess != 1) return;
        ShowText::createAndRun("解锁成功!")->setY(kAboveNewcomer);
        CommanderRed::updateEquipInfo();
        if (const CommanderEntry* newcomer = PlayerInfo::getCommanderByID(leaderTempID)) celebrate(*newcomer);
    };
    NetworkManager::sendPack(this, DuiHuanLeaderRequest{.tempID = leaderTempID}, answered, finish);
}

void ComMainCenter::openPromotion() {
    if (!data().isUnLock) {
        ShowText::createAndRun("指挥官未解锁");
        return;
    }
    auto* host = CoverLayerManager::create();
    host->setOutTouchEnabled(false);
    auto popup = std::make_unique<CommanderUpLv>();
    // The raw pointer has to be taken before the popup is moved into the host. The ID is copied,
    // so the popup keeps to the commander it was opened for.
    const auto fill = [shown = popup.get(), id = leaderTempID_] {
        shown->update(id);
        GuideHost::page().showLocalHelpLayer(Cue::PromoteCommander, shown->btn_up());
    };
    host->setCurrentBg(std::move(popup), fill);
}

void ComMainCenter::touchSlot(int slot) {
    const CommanderEntry& commander = data();
    if (!commander.isUnLock) {
        ShowText::createAndRun("未解锁的指挥官不可穿戴装备！");
    } else if (const auto& piece = worn_.at(slot - 1)) {
        CommanderEquipLayer::open({.equipTempID = piece->goodsTempID,
                                   .level = piece->level,
                                   .equipExp = piece->equipExp,
                                   .leaderTempID = leaderTempID_});
        GuideHost::page().hideHelpLayer();
    } else {
        // An empty slot. The body part counts from 0 like slotNum, so button 1 asks for part 0.
        const TakeOnArgs place{.leaderID = commander.leaderID, .bodyPart = slot - 1};
        Routes::openTakeOnEquipment(
            place, [](ui::Button* takeOn) { GuideHost::page().showLocalHelpLayer(Cue::WearCommanderEquip, takeOn); });
    }
}

}  // namespace salient
