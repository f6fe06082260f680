/*
 * Fills the troop panel's first tab from a soldier id. The constructor loads the layout, adds the
 * star bar and the skill card to it and binds the taps; update() then writes texts, pictures and
 * red points into those nodes. The soldier id and the template id are kept, because the tap
 * handlers read them only when a tap comes. Taking a card off the line-up is the exception: it
 * asks the page for its selected card.
 */
#include "client/Layer/Troop/PropertyPanel.h"

#include "client/Com/Routes/Equipment.h"
#include "client/Com/SoundEffects.h"
#include "client/Global/CardRows.h"
#include "client/Global/Formation.h"
#include "client/Global/HelpLogic.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/Records.h"
#include "client/Global/RedPointSystem/ShowRedPoint.h"
#include "client/Global/RedPointSystem/TroopRead.h"
#include "client/Global/Troops.h"
#include "client/Layer/Troop/FragmentBar.h"
#include "client/Layer/Troop/NewDetail.h"
#include "client/Layer/Troop/NewTroopMain.h"
#include "client/Layer/Troop/SkillSoldier.h"
#include "client/Layer/Troop/TroopCards.h"
#include "client/Layer/Troop/TroopFigure.h"
#include "client/Widget/Bar/NewStarBar.h"
#include "client/Widget/Card/CardPictures.h"
#include "client/Widget/Guide/GuideHost.h"
#include "client/Widget/Popup/CoverLayerManager.h"
#include "client/Widget/Popup/JumpWindow.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/csh.h"
#include "common/Data/Tool.h"

namespace salient {
namespace {

constexpr Vec2 kPanelFigure{106, 20};
constexpr Vec2 kStarsPlace{95, -10};
constexpr int kStarsTag = 11;
constexpr Vec2 kSkillPlace{45, 31};
constexpr int kSkillTag = 10;
constexpr Vec2 kPlaceRedPoint{35, 35};
constexpr float kEquipmentOpens = 0.3f;

Action flashing() {
    // One round lasts 0.5 + 0.2 + 0.5 + 0.1 = 1.3 seconds, of which the node is fully hidden for
    // 0.2 and fully shown for 0.1.
    return act::forever(act::sequence({act::fadeOut(0.5f), act::delay(0.2f), act::fadeIn(0.5f), act::delay(0.1f)}));
}

}  // namespace

PropertyPanel::PropertyPanel() {
    add(csh::createNormal("res/ncsui/MainPanel.json"));
    // Has to follow the layout, which holds the nodes of the places, and to come before the loop
    // that asks for their cards.
    places_.emplace(*this);
    for (int part = 0; part < Constant::kTroopEquipSlots; ++part) {
        // The part is captured by value, so each widget keeps its own number from 0 to
        // kTroopEquipSlots - 1.
        places_->card(part)->bg()->onTap([this, part] { tapPlace(part); });
    }
    stars_ = find("Image_59")->add(std::make_unique<NewStarBar>(NewStarBar::Family::Large), 1, kStarsTag);
    stars_->setPosition(kStarsPlace);
    skill_ = find("skill_bg")->add(std::make_unique<CardManager>(GOODSCARD_TYPE), {}, kSkillTag);
    skill_->setPosition(kSkillPlace);
    skill_->bg()->onTap([this] { openSkill(); });
    flash_ = find("flash");
    // The animation runs from here on without end; showFragments() only switches the node's
    // visibility.
    flash_->run(flashing());

    find<ui::Button>("btn_down")->onTap([this] { downCard(); });
    // The page is looked up at the tap, since the panel has no ancestors yet while it is being
    // constructed.
    find<ui::Button>("btn_change")->onTap([this] { ancestor<NewTroopMain>()->changeLineUp(); });
    find<ui::Button>("btn_detail")->onTap([this] { callDetail(); });
    find<ui::Button>("btnInfo")->onTap([this] { JumpWindow::run(Constant::TYPETAB::SUIPIAN, tempID_); });
}

void PropertyPanel::update(Id soldierID) {
    id_ = soldierID;
    const std::optional<CardData> card = DataManager::getDataBySoldierID(soldierID);
    if (!card) return;
    // A reference into the local card, so it must not be kept beyond this call.
    const SoldierSnap& snap = card->serverData;
    tempID_ = snap.tempID;

    // Keeps the running figure when troop and stage are unchanged, so a mere refresh does not
    // restart its animation.
    showTroopFigure(*find("panel3"), snap, kPanelFigure);
    stars_->updateStar(snap.star);
    find<ui::Image>("img_icon")->setImage(CardPictures::occupationIcon(card->occupation()));
    find<engine::Label>("lab_txt")->setText(card->fusion().text("jieDuanName"));
    find<engine::Label>("lab_level")->setText(TroopCards::levelOfCap(*card));
    find<engine::Label>("lab_exp")->setText(TroopCards::expOf(snap));
    showStats(*card);
    showSkill(*card);
    showEquipment(*card);
    showFragments(*card);
}

void PropertyPanel::showStats(const CardData& card) {
    const SoldierProperty stats = Tool::soldierProperty(card.serverData.soldierID);
    // Each attribute has two labels, such as "lab_attack" for the white part and "lab_attack_up"
    // for the green one. A green part of 0 empties the second label instead of writing "+0".
    const auto show = [this](const std::string& label, double white, double green) {
        find<engine::Label>(label)->setText(Tool::attributeText(white));
        find<engine::Label>(label + "_up")->setText(green == 0 ? "" : "+" + Tool::attributeText(green));
    };
    // The fight value comes ready from the server's snapshot, while the four attributes below are
    // worked out by Tool::soldierProperty().
    find<engine::Label>("lab_fight")->setText(std::to_string(card.serverData.fightValue));
    show("lab_attack", stats.white.physicAttack, stats.green.physicAttack);
    show("lab_defence", stats.white.physicDefense, stats.green.physicDefense);
    show("lab_live", stats.white.hpMax, stats.green.hpMax);
    show("lab_speed", stats.white.attackSpeed, stats.green.attackSpeed);
}

void PropertyPanel::showSkill(const CardData& card) {
    const Row* skill = TroopCards::activeSkill(card.serverData);
    find<engine::Label>("skill_name")->setText(skill ? skill->text("name") : "");
    // Without an active skill the name is blank and the card shows its empty form; the lines below
    // need the row.
    if (!skill) return skill_->showAdd("");
    skill_->resetData(Constant::TYPETAB::SKILL, skill->integer("tempID"), 1);
    skill_->hideNum();
    skill_->hideOccupation();
    skill_->showLevel();
    skill_->setLevelLabel(skill->text("level"));
}

void PropertyPanel::showEquipment(const CardData& card) {
    places_->show(card.occupation(), card.serverData);
    for (int part = 0; part < Constant::kTroopEquipSlots; ++part) {
        using namespace TroopRead;
        // One mark stands for three reasons, and any of them is enough. The call is also made with
        // false, so that a mark no longer due is updated too.
        ShowRedPoint::LogicRed(places_->card(part),
                               checkSlotNum(id_, part) || checkEquipJinjie(id_, part) || checkEquipLv(id_, part),
                               kPlaceRedPoint);
    }
}

void PropertyPanel::showFragments(const CardData& card) {
    // The qualified name is needed: inside the class, the member of the same name hides the free
    // function, which also tells whether to flash.
    flash_->setVisible(salient::showFragments(*this, tempID_, card.serverData.star));
}

void PropertyPanel::tapPlace(int bodyPart) {
    const SoldierSnap* card = PlayerInfo::findCard(id_);
    if (!card) return;
    const BagGoodsSnap* worn = findRecord(card->soldierEquipslotList, &BagGoodsSnap::slotIndex, bodyPart);
    // An empty place opens the choice of equipment to put on. Its button goes to the guide as the
    // target, which the cue EquipmentPutOn cannot do without.
    if (!worn || !worn->snap) {
        return Routes::openTakeOnEquipment({.soldierID = id_, .bodyPart = bodyPart}, [](ui::Button* takeOn) {
            GuideHost::layer().showHelpLayer(nullptr, takeOn);
        });
    }
    se::PlayEffect(se::sounds::button_zhuangbei);
    EquipmentPopup* popup = Routes::openEquipment(*worn->snap);
    if (!popup) return;
    // The wait is started on the popup itself, as the callback uses its plain pointer.
    popup->delay(kEquipmentOpens, [popup] {
        // TroopLayer::showLocalHelpLayer() stores the number of the guide it follows here. Only
        // the equipment advance guide leads to the advance tab; otherwise the level tab is the
        // target.
        const bool advances = guideState.HELP_TROOP_BTNINDEXT == WeakGuide::EquipAdvance;
        ui::Button* tab = advances ? popup->advanceTab() : popup->levelTab();
        GuideHost::layer().showHelpLayer(nullptr, tab);
        GuideHost::layer().showLocalHelpLayer(Cue::EquipAdvanceTab, tab);
    });
}

void PropertyPanel::openSkill() const {
    // An id of 0 means that the card holds no skill to open.
    if (skill_->id() != 0) SkillSoldier::open(skill_->id());
}

void PropertyPanel::downCard() {
    auto* page = ancestor<NewTroopMain>();
    const Id selected = page->selectedCard();
    if (!selected) {
        ShowText::createAndRun("未选中卡牌");
    } else if (Formation::workingList().size() <= 1) {
        // The line-up may not become empty: with one card the tap only gives this message, with
        // two it goes through.
        ShowText::createAndRun("上阵数量至少为1");
    } else {
        // The selected id is captured by value, so the strip loses the card that was asked for,
        // even if the selection changes before the callback runs.
        Formation::downFormation(page, selected, [page, selected] { page->strip()->removeCard(selected); });
    }
}

void PropertyPanel::callDetail() const {
    NewDetail::open()->update(id_);
}

}  // namespace salient
