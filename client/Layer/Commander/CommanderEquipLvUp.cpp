/*
 * Lets the player choose fodder for a worn piece, previews the growth, sends the request and plays
 * the meal. Each new choice goes through addEquip(), which redraws slots and preview from piece_
 * and addEquipList_. After a successful reply the animation's "hide" events remove the cards one
 * by one, and the last of them makes finish() apply the growth. While noClick_ is set, taps and
 * updates from outside are ignored, so that both stay as they were when the meal began. Preview
 * and result come from the same calculation, CommanderEquipment::devour().
 */
#include "client/Layer/Commander/CommanderEquipLvUp.h"

#include <algorithm>

#include "client/Global/Commanders.h"
#include "client/Layer/Commander/CommanderEquipAdd.h"
#include "client/Layer/Commander/EquipStats.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Card/CardManager.h"
#include "client/Widget/Loops.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/Popup/TipsWindow.h"
#include "client/Widget/SkeletonPlayer.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "common/Protocol/Goods.h"
#include "engine/UI/LoadingBar.h"

namespace salient {
namespace {

constexpr float kFodderScale = 1.08f;
constexpr float kPreviewBlink = 0.5f;
constexpr float kLevelToastDelay = 1.5f;

void fillCard(CardManager& card, const GoodsSnap& piece) {
    card.resetData(Constant::TYPETAB::GOODS, piece.goodsTempID, 1, CardSnap{.level = piece.level});
    card.hideNum();
}

const Row& equipRow(const GoodsSnap& piece) {
    return DataManager::requireItem("EquipTemp", "tempID", piece.goodsTempID);
}

int qualityOf(const GoodsSnap& piece) {
    return equipRow(piece).integer("goodsQuality");
}

}  // namespace

CommanderEquipLvUp::CommanderEquipLvUp(int equipTempID, int level, int equipExp, int leaderTempID)
    : panel_(add(csh::createNormal("res/ncsui/commanderEquipLvUpPanel.json"))),
      piece_{.goodsTempID = equipTempID, .level = level, .equipExp = equipExp},
      leaderTempID_(leaderTempID) {
    auto* card = panel_->find("card")->emplace<CardManager>(MINICARD_TYPE);
    card->setName("piece");
    card->showClickTips();
    for (const char* part : {"lab_after", "lab_statAfter1", "lab_statAfter2", "bar_after"}) {
        // The blinking is started once and goes on; showPreview() and its helpers only set what
        // these parts contain and, for the labels, whether they are visible.
        panel_->find(part)->run(blinking(kPreviewBlink));
    }
    for (int number = 1; number <= CommanderEquipment::kMaxFodder; ++number) {
        // Slots are numbered from 1 as in the layout, but touchSlot() takes an index into
        // addEquipList_, from 0.
        slot(number)->onTap([this, number] { touchSlot(number - 1); });
    }
    panel_->find<ui::Button>("autoAddBtn")->onTap([this] { autoAdd(); });
    panel_->find<ui::Button>("lvUpBtn")->onTap([this] { levelUp(); });
    showPreview();
}

void CommanderEquipLvUp::addEquip(std::vector<GoodsSnap> fodder) {
    addEquipList_ = std::move(fodder);
    showSlots();
    showPreview();
}

void CommanderEquipLvUp::showSlots() {
    for (int number = 1; number <= CommanderEquipment::kMaxFodder; ++number) {
        // The old card goes first in each slot, or a shorter choice would leave cards behind and a
        // new one would pile a second card on top. The name "fodder" is also what eatNext() looks
        // for.
        slot(number)->removeChild("fodder");
        if (number > std::ssize(addEquipList_)) continue;
        auto* card = slot(number)->emplace<CardManager>(MINICARD_TYPE);
        card->setName("fodder");
        card->setScale(kFodderScale);
        card->setPosition(slot(number)->size().center());
        fillCard(*card, addEquipList_[number - 1]);
    }
}

// A tap on an empty slot opens the chooser with the present choice; one on a filled slot takes
// that piece out. The pieces behind it move up: with three chosen, a tap on the second slot gives
// index 1, and the third piece then lies in the second slot.
void CommanderEquipLvUp::touchSlot(std::size_t index) {
    if (noClick_) return;
    if (index >= addEquipList_.size()) {
        CommanderEquipAdd::open(this, piece_.goodsTempID, addEquipList_,
                                [this](std::vector<GoodsSnap> chosen) { addEquip(std::move(chosen)); });
        return;
    }
    std::vector<GoodsSnap> left = addEquipList_;
    left.erase(left.begin() + static_cast<std::ptrdiff_t>(index));
    addEquip(std::move(left));
}

// This replaces the present choice instead of filling it up. If the bag offers nothing, the choice
// stays and the player is only told so.
void CommanderEquipLvUp::autoAdd() {
    if (noClick_) return;
    std::vector<GoodsSnap> fodder = CommanderEquipAdd::fodderFor(piece_.goodsTempID);
    if (fodder.empty()) {
        ShowText::createAndRun("没有可自动添加的装备");
        return;
    }
    fodder.resize(std::min<std::size_t>(fodder.size(), CommanderEquipment::kMaxFodder));
    std::ranges::stable_sort(fodder, {}, &GoodsSnap::level);
    addEquip(std::move(fodder));
}

// The preview

void CommanderEquipLvUp::showPreview() {
    // devour() is given the present piece and only calculates here: piece_ keeps its level and
    // experience until show() sets them. With no fodder chosen this serves to draw the piece as it
    // is.
    const CommanderEquipment::Growth growth = CommanderEquipment::devour(piece_, addEquipList_);
    const bool rises = growth.level != piece_.level;
    fillCard(*panel_->find<CardManager>("piece"), piece_);
    panel_->find<engine::Label>("lab_level")->setText(fmt::format("等级:{}", piece_.level));
    panel_->find<engine::Label>("lab_after")->setText(std::to_string(growth.level));
    for (const char* part : {"lab_after", "arrow"}) panel_->find(part)->setVisible(rises);
    showStats(growth.level);
    showExperience(growth);
    panel_->find<engine::Label>("lab_price")->setText(std::to_string(growth.price));

    const bool canGrow = piece_.level < CommanderEquipment::kMaxLevel;
    for (const char* button : {"autoAddBtn", "lvUpBtn"}) panel_->find<ui::Button>(button)->setEnabled(canGrow);
    // At the highest level the slots are closed along with the two buttons, so no fodder can be
    // offered any more.
    for (int number = 1; number <= CommanderEquipment::kMaxFodder; ++number) slot(number)->setTouchEnabled(canGrow);
}

void CommanderEquipLvUp::showStats(int levelAfter) {
    const auto rowAt = [this](int level) -> const Row& {
        return DataManager::requireItem("EquipLevelTemp", "tempID", piece_.goodsTempID, "equipLevel", level);
    };
    const Row& now = rowAt(piece_.level);
    // The stats are chosen by the row of the present level, and the value after the growth is read
    // from the same columns of the later row. Both rows must exist in the table.
    const std::vector<EquipStat> stats = shownStats(now);
    for (std::size_t line = 0; line < 2; ++line) {
        Node* group = panel_->find(fmt::format("stat{}", line + 1));
        group->setVisible(line < stats.size());
        if (line >= stats.size()) continue;
        const std::string_view column = stats[line].column;
        auto* after = group->find<engine::Label>(fmt::format("lab_statAfter{}", line + 1));
        group->find<engine::Label>("lab_stat")->setText(fmt::format("{}:{}", stats[line].name, now.text(column)));
        after->setText(rowAt(levelAfter).text(column));
        for (Node* part : {static_cast<Node*>(after), group->find("statArrow")}) {
            part->setVisible(levelAfter != piece_.level);
        }
    }
}

// At the highest level the label reads "max" and no experience is looked up. Below it, with need
// 200, equipExp 50 and 30 gained, the bars get 25 and 40 and the label reads 80/200. With 180
// gained the second bar is given 115, while the label stops at 200/200.
void CommanderEquipLvUp::showExperience(const CommanderEquipment::Growth& growth) {
    auto* now = panel_->find<ui::LoadingBar>("bar_now");
    auto* after = panel_->find<ui::LoadingBar>("bar_after");
    auto* label = panel_->find<engine::Label>("lab_exp");
    if (piece_.level >= CommanderEquipment::kMaxLevel) {
        now->setPercent(100);
        after->setPercent(0);
        label->setText("max");
        return;
    }
    const int need = CommanderEquipment::levelRow(piece_.goodsTempID, piece_.level)->integer("equipLevelExp");
    const int reached = piece_.equipExp + growth.gained;
    now->setPercent(100.0 * piece_.equipExp / need);
    after->setPercent(100.0 * reached / need);
    label->setText(fmt::format("{}/{}", std::min(reached, need), need));
}

// The level-up

void CommanderEquipLvUp::levelUp(bool hasAgreed) {
    if (noClick_) return;
    if (addEquipList_.empty()) {
        ShowText::createAndRun("至少添加一件装备");
        return;
    }
    // max_element needs a list that is not empty, which the check above ensures. Among several
    // pieces of the highest quality the first is the one named in the question.
    const Row& dearest = equipRow(*std::ranges::max_element(addEquipList_, {}, qualityOf));
    if (!hasAgreed && dearest.integer("goodsQuality") > qualityOf(piece_)) {
        TipsWindow::create({.msg = fmt::format("这次升级会消耗品质更高的{}。是否确定升级？", dearest.text("name")),
                            .style = TipsWindow::Style::OkCancel,
                            .callBackOk = [this] { levelUp(true); },
                            .owner = this,
                            .fontSize = 20});
        return;
    }
    const CommanderEntry* wearer = PlayerInfo::getCommanderByID(leaderTempID_);
    LeaderEquipDevourRequest request{.leaderID = wearer->leaderID,
                                     .slotNum = equipRow(piece_).integer("bodypart"),
                                     .equipTempID = piece_.goodsTempID};
    // The two lists run side by side: the entries at the same index describe one piece, by its
    // slot and its template.
    for (const GoodsSnap& food : addEquipList_) {
        request.slotNums.push_back(food.slotNum);
        request.devourIDs.push_back(food.goodsTempID);
    }
    NetworkManager::sendPack(this, request, [this](const LeaderEquipDevourRequest::Reply& reply) {
        // Only an accepted reply starts the meal. After any other the fodder stays in its slots
        // and the player can try again.
        if (!reply.refused && reply.result == 1) playDevouring();
    });
}

void CommanderEquipLvUp::playDevouring() {
    // Set before the animation starts, because the events that follow count on addEquipList_ and
    // the cards matching. It is lifted only when the animation has ended, which may be after
    // finish() has run.
    noClick_ = true;
    auto* meal = panel_->emplace<SkeletonPlayer>("res/ui_animation/zhuangbeishengji_general.json");
    meal->setPosition(panel_->width(), panel_->height() / 2);
    meal->addEventHandler("hide", [this] { eatNext(); });
    // The animation to play is named after the number of pieces, "3" for three. It has to send one
    // "hide" for each of them.
    meal->Play(std::to_string(addEquipList_.size()), false, [this, meal] {
        noClick_ = false;
        meal->removeFromParent();
    });
}

// The first slot that still has a card is the next to be emptied. With three pieces the events
// clear slots 1, 2 and 3, and at the third the number equals the size of the list, which ends the
// meal. The search relies on a card being left.
void CommanderEquipLvUp::eatNext() {
    int number = 1;
    while (!slot(number)->tryChild("fodder")) ++number;
    slot(number)->removeChild("fodder");
    if (number == std::ssize(addEquipList_)) finish();
}

void CommanderEquipLvUp::finish() {
    // piece_ still holds level and experience from before the meal here, so the fodder is counted
    // once. The exchange empties the list in the same step.
    const CommanderEquipment::Growth growth = CommanderEquipment::devour(piece_, std::exchange(addEquipList_, {}));
    if (growth.level != piece_.level) {
        delay(kLevelToastDelay, [] { ShowText::createAndRun("装备升级成功！"); });
    }
    show(growth.level, growth.exp);
}

void CommanderEquipLvUp::update(int level, int equipExp) {
    // What a meal brings shows when it has been eaten. Until there has been one, what is offered stays.
    if (!noClick_ && std::pair(level, equipExp) != std::pair(piece_.level, piece_.equipExp)) show(level, equipExp);
}

// piece_ has to be changed before addEquip(), whose preview is calculated from it. Clearing the
// fodder also empties the slots. onLevel is called even if only the experience has changed, so a
// listener must accept the same level again.
void CommanderEquipLvUp::show(int level, int equipExp) {
    piece_.level = level;
    piece_.equipExp = equipExp;
    addEquip({});
    if (onLevel) onLevel(level);
}

}  // namespace salient
