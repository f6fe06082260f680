/*
 * Shows the equipment or the skills of one troop card and passes taps on them to the screens that
 * deal with them. Only the card's id is kept, and the card is looked up by it each time, so a
 * change shows after the next show() or choose(). Both end in resetLeft(), which closes an open
 * popup, makes one page visible and fills it through showEquip() or showSkill(). `chang_UI_` holds
 * the popup of openActions(), so that the next tap on equipment or the next redraw can close it.
 */
#include "client/Layer/Legacy/Troop/SlotPanel.h"

#include "client/Com/Routes/Equipment.h"
#include "client/Global/CardRows.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/Records.h"
#include "client/Global/RedPointSystem/ShowRedPoint.h"
#include "client/Global/RedPointSystem/TroopRead.h"
#include "client/Layer/Legacy/Troop/EquipActions.h"
#include "client/Layer/Legacy/Troop/StudySkill.h"
#include "client/Layer/Legacy/Troop/TownBack.h"
#include "client/Layer/Troop/EquipPlaces.h"
#include "client/Layer/Troop/SkillSoldier.h"
#include "client/Layer/Troop/TroopCards.h"
#include "client/Widget/Colors.h"
#include "client/Widget/Popup/CoverLayerManager.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "common/Rules/Skill.h"

namespace salient {
namespace {

constexpr std::size_t kSkillSlots = 5;
constexpr int kSlotZ = 1;
/// The place tapped last lies above its neighbours.
constexpr int kTappedSlotZ = 2;
constexpr int kActionsZ = 3;

std::vector<Ref<GoodsCard1>> placeCards(Node& page, std::size_t count, const char* table) {
    std::vector<Ref<GoodsCard1>> cards;
    // The layout counts its places from 1 and the vector from 0. Each card becomes a child of its
    // place, which is why z and position are later taken from the card's parent.
    for (std::size_t place = 1; place <= count; ++place) {
        cards.push_back(
            page.find(fmt::format("place{}", place))
                ->emplace<GoodsCard1>(GoodsCard1Desc{.pos = {}, .tableName = table, .isButton = CardTouch::Own}));
    }
    return cards;
}

/// The first for the active skill, and those for others that the card's stage has unlocked.
std::size_t openSkillPlaces(const CardData& card) {
    const Row& stage = TroopCards::stageRow(card.occupation(), card.serverData.jieDuan);
    // With a `skillGridCount` of 2 the result is 3: places 0, 1 and 2 are open.
    return 1 + static_cast<std::size_t>(stage.integer("skillGridCount"));
}

}  // namespace

SlotPanel::SlotPanel() {
    add(csh::createNormal("res/older_troop/slots.json"));
    equips_ = placeCards(*find("equips"), Constant::kTroopEquipSlots, "EquipTemp");
    skills_ = placeCards(*find("skills"), kSkillSlots, CardTable::kSkill);
    for (int part = 0; part < Constant::kTroopEquipSlots; ++part) {
        equips_[static_cast<std::size_t>(part)]->bigBack()->onTap([=, this] { tapEquip(part); });
    }
    for (std::size_t place = 0; place < kSkillSlots; ++place) {
        skills_[place]->bigBack()->onTap([=, this] { tapSkill(place); });
    }
    find<ui::Button>("btn_equips")->onTap([this] { choose(Tab::Equipment); });
    find<ui::Button>("btn_skills")->onTap([this] { choose(Tab::Skills); });
    find<ui::Button>("btn_compose")->onTap([] { Routes::openEquipCreate(ComposePage::Troop, leadBackToTown); });
    // Comes last, as it needs the layout and the buttons. Both pages stay hidden as long as
    // `cardID_` finds no card.
    choose(Tab::Equipment);
}

void SlotPanel::show(Id soldierID) {
    cardID_ = soldierID;
    resetLeft();
}

void SlotPanel::choose(Tab tab) {
    tab_ = tab;
    for (const auto& [name, ownTab] : {std::pair{"btn_equips", Tab::Equipment}, {"btn_skills", Tab::Skills}}) {
        auto* button = find<ui::Button>(name);
        button->setImage(ownTab == tab ? "budui/btn_02_push.png" : "budui/btn_02.png");
        button->caption().setTextColor(ownTab == tab ? COLOR_BLUE : COLOR_BLACK);
    }
    resetLeft();
}

void SlotPanel::resetLeft() {
    // The popup belongs to a piece of the card shown so far, so it goes before anything is
    // redrawn.
    closeActions();
    const std::optional<CardData> card = DataManager::getDataBySoldierID(cardID_);
    // Without a card both pages are hidden, while the compose button depends on the tab alone.
    find("equips")->setVisible(tab_ == Tab::Equipment && card);
    find("skills")->setVisible(tab_ == Tab::Skills && card);
    find("btn_compose")->setVisible(tab_ == Tab::Equipment);
    if (card) tab_ == Tab::Equipment ? showEquip(*card) : showSkill(*card);
}

void SlotPanel::showEquip(const CardData& card) {
    for (int part = 0; part < Constant::kTroopEquipSlots; ++part) {
        const auto place = static_cast<std::size_t>(part);
        const GoodsSnap* worn = wornOn(part);
        // An empty place gets the id 0 and, as its background, the outline for this occupation and
        // place.
        equips_[place]->resetData({.cardID = worn ? worn->goodsTempID : 0,
                                   .back_img = worn ? "" : EquipPlaces::outlineOf(card.occupation(), place)});
        // Undoes the raising by an earlier tapEquip().
        equips_[place]->parent()->setZ(kSlotZ);
        ShowRedPoint::LogicRed(equips_[place]->bigBack(), TroopRead::checkSlotNum(cardID_, part));
    }
}

void SlotPanel::showSkill(const CardData& card) {
    // All places are cleared first, or skills of the card shown before would remain where this one
    // has none.
    for (const Ref<GoodsCard1>& place : skills_) place->resetData();
    std::size_t nextPassive = 1;
    for (const SkillSnap& skill : card.serverData.skillSnapList) {
        // The active skill goes to place 0 wherever it stands in the list, and the others follow
        // from 1 in their order: passive, active, passive lands in 1, 0, 2. Those beyond the last
        // place are not shown.
        const std::size_t place = isActiveSkill(skill.tempID) ? 0 : nextPassive++;
        if (place < skills_.size()) skills_[place]->resetData({.cardID = skill.tempID});
    }
    for (std::size_t place = openSkillPlaces(card); place < skills_.size(); ++place) {
        // A place that already holds a skill is not locked, even if the stage has not opened it.
        if (!skills_[place]->cardID()) skills_[place]->setLock(true);
    }
}

void SlotPanel::tapEquip(int bodyPart) {
    closeActions();
    // All places are lowered first, so that only the one tapped last is raised.
    for (const Ref<GoodsCard1>& place : equips_) place->parent()->setZ(kSlotZ);
    equips_[static_cast<std::size_t>(bodyPart)]->parent()->setZ(kTappedSlotZ);
    if (const GoodsSnap* worn = wornOn(bodyPart)) {
        Routes::openEquipment(*worn);
    } else {
        Routes::openTakeOnEquipment({.soldierID = cardID_, .bodyPart = bodyPart});
    }
}

void SlotPanel::tapSkill(std::size_t place) {
    // A place without a skill has the id 0.
    if (const int skill = skills_[place]->cardID().tempID()) {
        SkillSoldier::open(skill);
    } else {
        ShowText::createAndRun("还在施工中!");
    }
}

void SlotPanel::openActions(int bodyPart) {
    closeActions();
    const GoodsSnap* worn = wornOn(bodyPart);
    // An empty place has nothing to show or take off, so it gets no popup.
    if (!worn) return;
    auto* popup = find("equips")->add(std::make_unique<EquipActions>(*worn), kActionsZ);
    popup->setPosition(equips_[static_cast<std::size_t>(bodyPart)]->parent()->position());
    chang_UI_ = popup;
}

void SlotPanel::studyFor(std::size_t place) {
    const std::optional<CardData> card = DataManager::getDataBySoldierID(cardID_);
    // at() throws for a place beyond the last. A place that holds a skill is left as it is.
    if (!card || skills_.at(place)->cardID()) return;
    if (place < openSkillPlaces(*card)) {
        auto* host = CoverLayerManager::create();
        host->setCurrentBg(std::make_unique<SkillBooks>(cardID_, [host] { host->removeBg(); }));
        return;
    }
    // Place p opens as soon as `skillGridCount` reaches p, since openSkillPlaces() counts the
    // active one on top. For the closed place 3 this therefore looks up a stage of the same
    // occupation whose count is 3, and names it to the player.
    const Row& unlocking =
        DataManager::requireItem("SoldierJinJieTemp", "occupation", card->occupation(), "skillGridCount", place);
    ShowText::createAndRun(fmt::format("该部队进阶到{}阶后解锁此技能栏!", unlocking.text("jieDuan")));
}

void SlotPanel::closeActions() {
    if (chang_UI_) chang_UI_->removeFromParent();
}

// Null if the card is gone, if it has no record for this part of the body, or if that record holds
// no piece. The pointer leads into the player's own records, so use it at once and don't keep it
// over a change of them.
const GoodsSnap* SlotPanel::wornOn(int bodyPart) const {
    const SoldierSnap* card = PlayerInfo::findCard(cardID_);
    const auto* place = card ? findRecord(card->soldierEquipslotList, &BagGoodsSnap::slotIndex, bodyPart) : nullptr;
    return place && place->snap ? &*place->snap : nullptr;
}

}  // namespace salient
