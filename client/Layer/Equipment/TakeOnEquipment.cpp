/*
 * Lists the equipment that fits one place of a wearer and asks the server to put on the piece that
 * is tapped. A missing soldierID means a commander's place, and this one test decides what is
 * offered, how the request is filled in and which way out the panel names. offersFor collects the
 * pieces, refresh hands them to the list when the player's data changes, and fill draws them and
 * ties takeOn to their buttons. The list has to be built before refresh can run, since refresh
 * writes into it.
 */
#include "client/Layer/Equipment/TakeOnEquipment.h"

#include "client/Com/Routes/Robbery.h"
#include "client/Com/SoundEffects.h"
#include "client/Global/Formation.h"
#include "client/Global/HelpLogic.h"
#include "client/Global/OpenControl.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/RedPointSystem/TroopRead.h"
#include "client/Global/Troops.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Card/CardManager.h"
#include "client/Widget/Guide/GuideHost.h"
#include "client/Widget/Popup/CoverLayerManager.h"
#include "client/Widget/Popup/JumpWindow.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/Transition/Loading.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "common/Protocol/Goods.h"
#include "engine/Scene/Transitions.h"

namespace salient {
namespace {

constexpr ListOptions kOfferList{
    .spacing = 106, .direction = ui::Direction::Horizontal, .closeDrawRunner = true, .closeBorder = true};
constexpr int kOfferCardTag = 10;
constexpr Color kFieldedColor{40, 202, 40};
constexpr Color kReserveColor{255, 143, 9};

Occupation wearerOf(const TakeOnArgs& args) {
    // No soldierID stands for the commander, so the occupation is looked up for troops alone. An
    // ID that yields no occupation gives None, which fits then compares like another wearer.
    if (!args.soldierID) return Occupation::Commander;
    return Tool::getOccupationInSoldierID(args.soldierID).value_or(Occupation::None);
}

/// Whether a place holds equipment for that body part of that wearer.
bool fits(const BagGoodsSnap& place, Occupation wearer, int bodyPart) {
    // An empty place may still be in the list. This test comes first because the lines below read
    // the snap.
    if (place.count == 0 || !place.snap) return false;
    if (Constant::GoodsType{place.snap->goodsType} != Constant::GoodsType::EQUIPMENT) return false;
    const Row* row = DataManager::getEquipByTemp(place.snap->goodsTempID);
    // A piece without a row in the equipment table doesn't fit. Both columns must equal what is
    // asked; a near match on one of them isn't enough.
    return row && Occupation{row->integer("occupationLimit")} == wearer && row->integer("bodypart") == bodyPart;
}

/// The tutorial's hand must not stay where the chooser was, whatever has become of the request.
void moveGuideOn(bool isForCommander, bool isWorn) {
    GuideHost::layer().showHelpLayer();
    if (!isForCommander || guideState.HELP_TROOP_BTNINDEXT != WeakGuide::CommanderEquip) return;
    // The step is reported as passed only when the server has accepted the request and it wasn't
    // passed before. After a refusal or a failure the hand goes away but the step stays open.
    if (isWorn && !HelpLogic::getHelpIsPass(WeakGuide::CommanderEquip)) {
        HelpLogic::sendNewMsg(WeakGuide::CommanderEquip);
    }
    GuideHost::page().hideHelpLayer();
}

void goToRobbery(int bodyPart) {
    // The answer serves twice: as a yes or no, and, when it is no, for the level that the message
    // names.
    const OpenControl::Answer answer = OpenControl::getData(OpenControl::func::robResource);
    if (answer) {
        Director::get().replaceScene(Routes::robberyScene(bodyPart), transition::fade(Loading::kFadeSeconds));
    } else {
        ShowText::createAndRun(fmt::format("夺宝{}级开放！", answer.openlevel.value_or(0)));
    }
}

void showWaysToStarter(Occupation wearer, int bodyPart) {
    // The starter piece is the row for this wearer and body part with 1 in isFristEquip. Where the
    // table has none, the tap does nothing.
    const Row* starter = DataManager::getDataItemByThreeKey("EquipTemp", "occupationLimit", wearer, "bodypart",
                                                            bodyPart, "isFristEquip", 1);
    if (starter) JumpWindow::run(Constant::TYPETAB::GOODS, starter->integer("tempID"));
}

}  // namespace

TakeOnEquipment::TakeOnEquipment(const TakeOnArgs& args)
    : args_(args), root_(add(csh::createNormal("res/ncsui/TakeonEquip.json"))) {
    setSize(root_->size());
    root_->find<ui::Button>("Button_3")->onTap([this] { CoverLayerManager::close(this); });
    buildList();
    wireWayOut();
    PlayerInfo::keepShown(this, [this] { refresh(); });
}

std::vector<TakeOnEquipment::Offer> TakeOnEquipment::offersFor(const TakeOnArgs& args) {
    const Occupation wearer = wearerOf(args);
    std::vector<Offer> offers;
    for (const BagGoodsSnap& place : PlayerInfo::state.bagGridList) {
        if (!fits(place, wearer, args.bodyPart)) continue;
        // This depends on the place and not on the piece, so the bag's offers for one place share
        // the same answer. A commander's place gets no red mark.
        const bool isWanted = args.soldierID && TroopRead::checkSlotNum(args.soldierID, args.bodyPart);
        offers.push_back({.snap = *place.snap, .isShowRed = isWanted});
    }
    // For a commander the bag is the whole choice; what troops wear is searched for troop cards
    // alone.
    if (!args.soldierID) return offers;
    for (const auto& [soldierID, card] : PlayerInfo::state.soldierSnapList) {
        // The card that is being equipped is passed over, or the piece it already wears would be
        // offered to it again.
        if (soldierID == args.soldierID) continue;
        for (const BagGoodsSnap& place : card.soldierEquipslotList) {
            if (!fits(place, wearer, args.bodyPart)) continue;
            offers.push_back({*place.snap, DataManager::getRoleProperty(card.tempID)->text("title")});
        }
    }
    return offers;
}

ui::Button* TakeOnEquipment::helpBtn() const {
    // Null both before the list exists and while it has no first cell, so callers must test the
    // result.
    Cell* first = list_ ? list_->tableView()->cellAt(0) : nullptr;
    return first ? first->find<ui::Button>("btn_equip") : nullptr;
}

void TakeOnEquipment::buildList() {
    Node* well = root_->find("list");
    ListOptions options = kOfferList;
    options.size = well->size();
    list_ = well->emplace<ListView1<Offer>>(options);
    // The card is made once with the cell and put under kOfferCardTag, where fill finds it again.
    // Both must use the same tag.
    const auto build = [](Cell& cell) {
        cellLayout("res/ncsui/TakeonEquip_item.json")(cell);
        auto* card = cell.find("card")->add(std::make_unique<CardManager>(MINICARD_TYPE), {}, kOfferCardTag);
        card->showClickTips();
    };
    list_->setAdapter({.build = build, .fill = [this](Cell& cell, const Offer& offer) { fill(cell, offer); }});
}

void TakeOnEquipment::refresh() {
    // The offers are collected anew and replace the old ones whole, so a piece that has been sold
    // or put on elsewhere drops out.
    list_->array() = offersFor(args_);
    list_->updateModify();
    root_->find("empty")->setVisible(list_->array().empty());
}

void TakeOnEquipment::fill(Cell& cell, const Offer& offer) {
    auto* card = cell.find<CardManager>(kOfferCardTag);
    card->resetData(Constant::TYPETAB::GOODS, offer.snap.goodsTempID, 0, CardSnap::of(offer.snap));
    card->setLevelLabel(std::to_string(offer.snap.level));
    card->hideNum();
    if (args_.soldierID) card->isEquiped = offer.soldierName;

    // Whether a piece is worn is read from its own soldierID. A piece on a card of the saved
    // line-up says so in green, one on a card outside it gets the orange text, and a piece from
    // the bag shows no state.
    const bool isWorn = static_cast<bool>(offer.snap.soldierID);
    auto* state = cell.find<engine::Label>("lab_state");
    state->setVisible(isWorn);
    if (isWorn) {
        const bool isFielded = Formation::isSaved(offer.snap.soldierID);
        state->setText(isFielded ? "已装备" : "未上阵");
        state->setTextColor(isFielded ? kFieldedColor : kReserveColor);
    }
    cell.find("mark")->setVisible(!isWorn && offer.isShowRed);
    // The handler keeps its own copy of the piece, because refresh may replace the list's array,
    // and the offer with it, before the tap comes.
    cell.find<ui::Button>("btn_equip")->onTap([this, piece = offer.snap] { takeOn(piece); });
}

void TakeOnEquipment::takeOn(const GoodsSnap& piece) {
    se::PlayEffect(se::sounds::button_zhuangbei);
    const bool isForCommander = !args_.soldierID;
    // soldierID and leaderID name who shall wear the piece, while tagID names who has it on now,
    // taken from the piece itself.
    const TakeOnEquipRequest request{.slotNum = piece.slotNum,
                                     .equipTempID = piece.goodsTempID,
                                     .soldierID = args_.soldierID,
                                     .leaderID = args_.leaderID,
                                     .locationType = isForCommander ? Location::Leader : Location::Soldier,
                                     .tagID = isForCommander ? piece.leaderID : piece.soldierID};
    // The chooser closes at once, and so takes no second tap. The reply moves the tutorial on without it.
    NetworkManager::sendPack(
        Owner::none(), request, Wait::AtOnce,
        [isForCommander](const ReplyRecord& reply) { moveGuideOn(isForCommander, !reply.refused); },
        [isForCommander] { moveGuideOn(isForCommander, false); });
    // Closing comes last: the piece belongs to the button's handler and args_ to this panel, so
    // neither may be read once the panel can be gone. For the same reason the reply handlers
    // capture just a bool.
    CoverLayerManager::close(this);
}

void TakeOnEquipment::wireWayOut() {
    const bool isForCommander = !args_.soldierID;
    root_->find<engine::Label>("lab_hint")
        ->setText(isForCommander ? "背包无此装备，可通过夺宝抢夺碎片合成" : "暂无装备,可以通过完成剧情关卡来获得");
    auto* go = root_->find<ui::Button>("btn_go");
    go->setText(isForCommander ? "前往夺宝" : "获取");
    // The wearer and body part are copied in, as they stay the same for the panel's whole life.
    go->onTap([wearer = wearerOf(args_), bodyPart = args_.bodyPart] {
        wearer == Occupation::Commander ? goToRobbery(bodyPart) : showWaysToStarter(wearer, bodyPart);
    });
}

void Routes::openTakeOnEquipment(const TakeOnArgs& args, std::function<void(ui::Button*)> shown) {
    auto chooser = std::make_unique<TakeOnEquipment>(args);
    // The pointer is taken before the chooser is moved into the host, which owns it from then on.
    // The callback may receive null, when nothing fits the place.
    const TakeOnEquipment* panel = chooser.get();
    CoverLayerManager::create()->setCurrentBg(std::move(chooser), [panel, shown] {
        if (shown) shown(panel->helpBtn());
    });
}

}  // namespace salient
