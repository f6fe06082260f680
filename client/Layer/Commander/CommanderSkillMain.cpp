/*
 * Runs the skill page: it draws the skills, the text and line-up condition of the selected one,
 * and sends the requests that spend points or take them back. What it shows of the skills comes
 * from the snapshot in `controller_`, which `refresh` replaces as a whole. A tap goes through
 * `select`, which sets `touchIndext_` before anything is redrawn, since `nomSkillData` reads by
 * that index. While a point is being added, `isAdding_` holds refreshes back so that the new pip
 * can flash first; `settle` ends that state and catches up.
 */
#include "client/Layer/Commander/CommanderSkillMain.h"

#include "client/Com/SoundEffects.h"
#include "client/Global/HelpLogic.h"
#include "client/Global/PlayerInfo.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/BaseRichText.h"
#include "client/Widget/Card/CardManager.h"
#include "client/Widget/Card/CommanderHead.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Guide/GuideHost.h"
#include "client/Widget/Popup/ConfWindow.h"
#include "client/Widget/Popup/JumpWindow.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/csh.h"

namespace salient {
namespace {

constexpr int kTopLevel = 5;
constexpr float kSkillPitch = 55;
constexpr Size kSkillListSize{300, 220};
constexpr float kTroopPitch = 110;
constexpr Size kTroopStripSize{440, 96};
constexpr int kNoTroop = 100;  ///< Ids up to this one leave their place blank.

constexpr float kTextFadeSeconds = 0.4f;
constexpr float kFlashInSeconds = 1.5f;
constexpr float kFlashOutSeconds = 0.2f;
// Covers the whole flash, 1.5 s in and 0.2 s out. If it were shorter, `settle` would redraw the
// list in the middle of it.
constexpr float kPointShownSeconds = 1.7f;
constexpr float kBriefToast = 0.5f;
constexpr float kHintAfterWindow = 0.2f;

constexpr Color kDescriptionInk = Color::rgb(0x3a2a16);
constexpr Color kConditionBlue{2, 186, 240};
constexpr float kConditionFontSize = 22;

// Camps count from 1: 1 gives 德国 and 5 gives 英国, while 0 or 6 gives an empty name.
std::string_view campName(int camp) {
    constexpr std::string_view kNames[] = {"德国", "苏联", "美国", "中国", "英国"};
    return camp >= 1 && camp <= std::ssize(kNames) ? kNames[camp - 1] : std::string_view();
}

/// Draws the eye to a text that has changed.
void fadeInAgain(Node& text) {
    // An earlier fade may still be running on this text and would work against the new one.
    text.stopAllActions();
    text.setOpacity(0);
    text.run(act::fadeIn(kTextFadeSeconds));
}

/// Puts a rich text into a box of the layout, in place of the last one.
Node* writeInto(Node& box, std::string_view text, std::string_view values, RichTextOptions options) {
    box.removeAllChildren();
    options.size = box.size();
    options.pos = box.size().center();
    return box.add(BaseRichText::create(text, values, options));
}

}  // namespace

CommanderSkillMain::CommanderSkillMain(int leaderTempID) : leaderTempID_(leaderTempID), controller_(leaderTempID) {
    swallowTouches();
    setBackground("res/not_package/zhihuiguanzhuye/bg.png");
    showBack([this] { removeFromParent(); });
    showFunctionBar();

    layout_ = add(csh::createNormal("res/ncsui/zhihuiguanSkill_Main.json"));
    bottom_ = add(csh::createNormal("res/ncsui/zhihuiguanSkill_Bottom.json"));
    for (Node* part : {layout_.get(), bottom_.get()}) UIScale::place(part);
    layout_->find("head")->emplace<CommanderHead>()->show(leaderTempID);
    layout_->find("overlay")->add(csh::createNormal("res/ncsui/zhihuiguanSkill_TouXiang.json"));

    layout_->find<ui::Button>("btn_next")->onTap([this] { toggleNext(); });
    layout_->find<ui::Button>("btn_reset")->onTap([this] { askForReset(); });
    // The list and the strip come before `showSkill`, which reaches `troops_` when the condition
    // names troops and no camp.
    buildList();
    buildCondition();
    showSkill();
    // A refresh during an addition would fill the new pip before its flash. It is skipped here,
    // and `settle` makes up for it.
    PlayerInfo::keepShown(this, [this] {
        if (!isAdding_) refresh();
    });
}

void CommanderSkillMain::onEnter() {
    // A frame later, when everything has its place.
    delay(0, [this] { showHint(Cue::ChooseCommanderSkill, "bg"); });
}

void CommanderSkillMain::buildList() {
    skills_ = layout_->find("list")->emplace<ListView1<SkillView>>(
        ListOptions{.size = kSkillListSize, .spacing = kSkillPitch, .closeDrawRunner = true, .closeBorder = true});
    skills_->setTouchEnableds(false);
    skills_->setAdapter({
        .build = cellLayout("res/ncsui/zhihuiguanSkill_ListItem.json"),
        .fill = [this](Cell& cell, const SkillView& skill) { fillSkill(cell, skill); },
    });
}

void CommanderSkillMain::buildCondition() {
    troops_ = bottom_->find("troops")->emplace<ListView1<int>>(ListOptions{.size = kTroopStripSize,
                                                                           .spacing = kTroopPitch,
                                                                           .direction = ui::Direction::Horizontal,
                                                                           .closeDrawRunner = true,
                                                                           .closeBorder = true});
    troops_->setAdapter({
        .build =
            [](Cell& cell) {
                auto* card = cell.emplace<CardManager>(GOODSCARD_TYPE);
                card->setName("card");
                card->setPosition(cell.size().center());
                auto* cover = card->emplace<ui::Image>("card/buduizhehei.png", card->bg()->size());
                cover->setName("cover");
            },
        .fill =
            [this](Cell& cell, int troop) {
                auto* card = cell.child<CardManager>("card");
                // An ID of 100 hides the card but keeps its place, 101 shows it. The visibility is
                // set on every fill, as a cell may get another troop later.
                card->setVisible(troop > kNoTroop);
                if (troop <= kNoTroop) return;
                card->resetData(Constant::TYPETAB::SOLDIER, troop, 1);
                const bool isFielded = std::ranges::count(controller_.formation(), troop, &LineUpTroop::id) > 0;
                // The cover lies on troops that the saved line-up lacks.
                card->child("cover")->setVisible(!isFielded);
            },
        .tap =
            [](Cell&, int troop) {
                // The cell of a blank place can still be tapped, so the limit is tested here too.
                if (troop > kNoTroop) JumpWindow::run(Constant::TYPETAB::SOLDIER, troop);
            },
    });
    bottom_->find<ui::Button>("btn_left")->onTap([this] { troops_->setOffsetXIndex(-1); });
    bottom_->find<ui::Button>("btn_right")->onTap([this] { troops_->setOffsetXIndex(1); });
}

// Sets both outcomes of every mark, because `updateModify` fills cells that already carry an
// earlier state.
void CommanderSkillMain::fillSkill(Cell& cell, const SkillView& skill) {
    const int level = skill.level();
    cell.find<engine::Label>("lab_name")->setText(skill.row->text("name"));
    cell.find<ui::Image>("img_icon")->setImage("skillico_s/" + skill.row->text("img"));
    // Level 3 shows pips 1 to 3 and hides 4 and 5.
    for (int pip = 1; pip <= kTopLevel; ++pip) cell.find(fmt::format("pip{}", pip))->setVisible(pip <= level);
    // Grey marks a skill without a level, red one that has a level but whose condition fails; the
    // two never show together. The lock label goes with either.
    cell.find("coverGrey")->setVisible(level == 0);
    cell.find("coverRed")->setVisible(level > 0 && !skill.isMet);
    cell.find("lab_lock")->setVisible(level == 0 || !skill.isMet);
    cell.find("select")->setVisible(cell.index() == touchIndext_);
    cell.find<ui::Widget>("bg")->onTap([this, index = cell.index()] {
        se::PlayEffect(se::sounds::button_touch);
        select(index);
        showHint(Cue::AddSkillPoint, "btn_add");
    });

    auto* plus = cell.find<ui::Button>("btn_add");
    // For a commander not owned the button is dim but still takes the touch below the top level;
    // `askForPoint` then returns at once.
    plus->setBright(controller_.isUnLock() && level < kTopLevel);
    plus->onTap([this, index = cell.index()] { askForPoint(index); });
    plus->setTouchEnabled(level < kTopLevel);
}

void CommanderSkillMain::select(int index) {
    touchIndext_ = index;
    // Fills the cells again, so the selection mark leaves the old one and appears on the new one.
    skills_->updateModify();
    showSkill();
}

/// Shows the commander as he is now. The selected skill's text stays as it is until that skill has changed.
void CommanderSkillMain::refresh() {
    controller_ = CommanderSkillController(leaderTempID_);
    // The list keeps an array of its own, so a new snapshot has to be handed over before the
    // redraw.
    skills_->array() = controller_.skillData();
    skills_->updateModify();
    // Rows are compared by address. A gained level means another row and a new text, while a
    // change in the line-up alone redraws only the condition and leaves an opened next level on
    // show.
    nomSkillData().row == shownRow_ ? showCondition() : showSkill();
    layout_->find<engine::Label>("lab_power")->setText(std::to_string(PlayerInfo::state.fightValue));
    layout_->find<engine::Label>("lab_points")->setText(std::to_string(controller_.skillPoint()));
    // With no level in any skill there is nothing to take back.
    layout_->find<ui::Button>("btn_reset")->setEnabled(controller_.isUnLock() && controller_.clearPoint() > 0);
}

// Always goes back to the present level, so selecting a skill also closes the view of the next
// one.
void CommanderSkillMain::showSkill() {
    shownRow_ = nomSkillData().row;
    isInNext_ = false;
    auto* toggle = layout_->find<ui::Button>("btn_next");
    toggle->setBright(nomSkillData().next != nullptr);
    toggle->setImage("button/btn_chakandengji.png");
    layout_->find<engine::Label>("lab_title")->setText(nomSkillData().row->text("name"));
    showLevel(*nomSkillData().row);
    showCondition();
}

// Serves the present and the next level alike. The `number` column goes along as the values for
// the description.
void CommanderSkillMain::showLevel(const Row& row) {
    Node* box = layout_->find("desc");
    fadeInAgain(
        *writeInto(*box, row.text("skillDesc"), row.text("number"), {.defColor = kDescriptionInk, .fontSize = 19}));
    const auto write = [&](std::string_view label, std::string text) {
        layout_->find<engine::Label>(label)->setText(std::move(text));
        fadeInAgain(*layout_->find(label));
    };
    write("lab_cost", "消耗指挥点:" + row.text("usePointsCount"));
    write("lab_level", "等级:" + row.text("level"));
}

void CommanderSkillMain::toggleNext() {
    const SkillView& skill = nomSkillData();
    // The button is only dimmed at the top level, so a tap can still arrive without a next row.
    if (!skill.next) return;
    // The second tap goes back through `showSkill`, which clears `isInNext_` and restores the
    // button's image. `shownRow_` keeps the present level all the while.
    if (isInNext_) return showSkill();
    isInNext_ = true;
    showLevel(*skill.next);
    layout_->find<ui::Button>("btn_next")->setImage("button/btn_chakandengji_shang.png");
}

// A condition is either a number of units from a camp, written as a sentence, or a set of troops,
// shown as cards. Only one of the two boxes is visible.
void CommanderSkillMain::showCondition() {
    const SkillView& skill = nomSkillData();
    const SkillCondition& condition = skill.condition;
    bottom_->find("inactive")->setVisible(!skill.isMet);
    bottom_->find("text")->setVisible(condition.camp.has_value());
    bottom_->find("strip")->setVisible(!condition.camp);
    if (!condition.camp) return showTroops(condition.templates);
    // Camp 2 with a count of 3 puts 3 and 苏联 into the sentence, with red while the condition is
    // not met. The number fielded now is passed apart, as the value.
    const std::string text = fmt::format("上阵<{}>/{}个{}单位激活此技能", skill.isMet ? "blue" : "red", condition.count,
                                         campName(*condition.camp));
    writeInto(*bottom_->find("lab_text"), text, std::to_string(condition.countIn(controller_.formation())),
              {.defColor = kConditionBlue, .fontSize = kConditionFontSize});
}

void CommanderSkillMain::showTroops(const std::vector<int>& troops) {
    // A redraw of the same skill leaves the strip where it was scrolled to.
    if (troops_->array() == troops) return troops_->updateModify();
    troops_->setArray(troops);
}

void CommanderSkillMain::flashPip(int level) {
    const Cell* cell = skills_->tableView()->cellAt(touchIndext_);
    // Without a cell for the selected skill the flash is left out, and the rest of the addition
    // goes on.
    if (!cell) return;
    Node* flash = cell->find("flash");
    flash->setPosition(cell->find(fmt::format("pip{}", level))->position());
    // Made transparent before it becomes visible, so it does not appear at full strength for a
    // moment.
    flash->setOpacity(0);
    flash->setVisible(true);
    flash->run(act::sequence({act::fadeIn(kFlashInSeconds), act::fadeOut(kFlashOutSeconds), act::hide()}));
}

void CommanderSkillMain::askForPoint(int index) {
    if (!controller_.isUnLock()) return;
    // Selecting comes first, because the window below and the later request both read the selected
    // skill.
    select(index);
    if (controller_.skillPoint() < 1) {
        ShowText::createAndRun("技能点不足", kBriefToast);
        return;
    }
    auto content = csh::createNormal("res/ncsui/zhihuiguanSkill_wdsk.json");
    const Row& row = *nomSkillData().row;
    content->find<ui::Image>("img_icon")->setImage("skillico_s/" + row.text("img"));
    content->find<engine::Label>("lab_name")->setText(row.text("name"));
    const auto* window = ConfWindow::create(
        this, {.content = std::move(content), .title = "您确认要升级该技能么?", .callYes = [this] { addPoint(); }});
    delay(kHintAfterWindow, [this, yes = Ref(window->yesButton())] {
        // The window may be gone by the end of the delay, so the button is tested before a hint
        // points at it.
        if (yes) showHint(Cue::ConfirmSkillPoint, {}, yes.get());
    });
}

void CommanderSkillMain::addPoint() {
    const CommanderEntry* commander = PlayerInfo::getCommanderByID(leaderTempID_);
    // The record may have changed by the time the reply is here.
    const auto answered = [this, level = nomSkillData().level()](const SkillAddPointRequest::Reply& reply) {
        // A refusal has no flash to wait for, so the page settles at once.
        if (reply.refused || reply.isSuccess != 1) return settle();
        // `level` was taken before the request went out: a skill at level 2 flashes pip 3,
        // whatever the record says by now.
        flashPip(level + 1);
        // Renewed early for the label of remaining points; the list itself waits for `settle`.
        controller_ = CommanderSkillController(leaderTempID_);
        layout_->find<engine::Label>("lab_points")->setText(std::to_string(controller_.skillPoint()));
        delay(kPointShownSeconds, [this] { settle(); });
        GuideHost::page().hideHelpLayer();
        HelpLogic::sendNewMsg(WeakGuide::CommanderSkill);
    };
    const SkillAddPointRequest request{.leaderID = commander->leaderID, .skillID = nomSkillData().skillID};
    // Set before sending, so a change of the record that comes ahead of the reply is held back
    // too.
    isAdding_ = true;
    // Every way out has to reach `settle`. Otherwise `isAdding_` stays set and the page no longer
    // refreshes.
    NetworkManager::sendPack(this, request, answered, [this] { settle(); });
}

void CommanderSkillMain::settle() {
    // Cleared before the redraw, which is called directly because the skipped refreshes are not
    // repeated.
    isAdding_ = false;
    refresh();
}

void CommanderSkillMain::askForReset() {
    auto content = csh::createNormal("res/ncsui/zhihuiguanSkill_wdcz.json");
    content->find<engine::Label>("lab_price")
        ->setText(fmt::format("X{}", CommanderSkillController::cleanSkillPointCost()));
    ConfWindow::create(this, {.content = std::move(content), .title = " ", .callYes = [this] { resetPoints(); }});
}

void CommanderSkillMain::resetPoints() {
    const ClearLeaderSkillRequest request{.leaderID = PlayerInfo::getCommanderByID(leaderTempID_)->leaderID};
    // The reply only brings up the message; the new points and levels are drawn by `refresh` when
    // the record changes.
    NetworkManager::sendPack(this, request, [this](const ClearLeaderSkillRequest::Reply& reply) {
        if (!reply.refused && reply.isSuccess == 1) ShowText::createAndRun("洗点成功", kBriefToast);
    });
}

void CommanderSkillMain::showHint(Cue cue, std::string_view part, Node* target) {
    // Cells count from 0, so this is the second skill. Without it, and with no target given, the
    // page receives null and ends its hint.
    const Cell* second = skills_->tableView()->cellAt(1);
    if (!target && second) target = second->find(part);
    GuideHost::page().showLocalHelpLayer(cue, target);
}

}  // namespace salient
