/*
 * Builds the popup in which the player picks pieces from the bag as fodder for one piece of
 * commander equipment. The constructor gathers the candidates, carries over those chosen before,
 * and either fills the list or, with no candidates, turns the confirm button into a way to the
 * robbery scene. Taps on cells change chosen_, and the list is then refreshed to show the marks.
 * The caller hears of the choice only when it is confirmed; closing the popup otherwise leaves the
 * caller's choice as it was.
 */
#include "client/Layer/Commander/CommanderEquipAdd.h"

#include <algorithm>

#include "client/Com/Routes/Robbery.h"
#include "client/Global/OpenControl.h"
#include "client/Global/PlayerInfo.h"
#include "client/Layer/Commander/CommanderEquipTips.h"
#include "client/Widget/Card/CardManager.h"
#include "client/Widget/Popup/CoverLayerManager.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/Transition/Loading.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "common/Stats/CommanderEquipment.h"
#include "engine/Scene/Transitions.h"
#include "engine/UI/Button.h"

namespace salient {
namespace {

constexpr Size kFodderListSize{500, 150};
constexpr float kFodderPitch = 100;

// A piece is told from others by template and slot number together, since the bag may hold several
// of one template. The predicate keeps a reference, so it must not outlive the piece it was made
// from.
auto isPiece(const GoodsSnap& piece) {
    return [&piece](const GoodsSnap& other) {
        return other.goodsTempID == piece.goodsTempID && other.slotNum == piece.slotNum;
    };
}

}  // namespace

void CommanderEquipAdd::open(Owner owner, int equipTempID, const std::vector<GoodsSnap>& chosen, Listener onConfirm) {
    // The listener is wrapped together with its owner, because the popup lives apart from the node
    // that opened it. The inner lambda may capture by reference as it is called at once.
    auto confirm = [owner = std::move(owner), listener = std::move(onConfirm)](std::vector<GoodsSnap> pieces) {
        OwnedCallback{owner, [&] { listener(std::move(pieces)); }}();
    };
    CoverLayerManager::create()->setCurrentBg(
        std::make_unique<CommanderEquipAdd>(equipTempID, chosen, std::move(confirm)));
}

CommanderEquipAdd::CommanderEquipAdd(int equipTempID, const std::vector<GoodsSnap>& chosen, Listener onConfirm)
    : panel_(add(csh::createNormal("res/ncsui/addEquipForLvUpPanel.json"))), equipTempID_(equipTempID) {
    setSize(panel_->size());
    panel_->find<ui::Button>("btn_close")->onTap([this] { CoverLayerManager::close(this); });

    // The earlier choice is matched against the bag as it is now, so a piece that has left the bag
    // since then drops out. chosen_ thus starts in the bag's order, not in the order of choosing.
    std::vector<GoodsSnap> pieces = fodderFor(equipTempID);
    for (const GoodsSnap& piece : pieces) {
        if (std::ranges::any_of(chosen, isPiece(piece))) chosen_.push_back(piece);
    }
    auto* button = panel_->find<ui::Button>("btn_ok");
    panel_->find("lab_none")->setVisible(pieces.empty());
    if (pieces.empty()) {
        button->setText("前往夺宝");
        button->onTap([this] { goRobbing(); });
        // Without candidates no list is built and list_ stays null. touch() and choose() use it
        // unchecked, which holds because only the list's own cells lead to them.
        return;
    }
    button->onTap([this, confirm = std::move(onConfirm)] {
        // Confirming comes before closing, as the handler still needs chosen_ and belongs to the
        // popup that is about to go.
        confirm(chosen_);
        CoverLayerManager::close(this);
    });
    buildList(std::move(pieces));
}

std::vector<GoodsSnap> CommanderEquipAdd::fodderFor(int equipTempID) {
    std::vector<GoodsSnap> pieces;
    for (const BagGoodsSnap& place : PlayerInfo::state.bagGridList) {
        if (place.snap && place.count > 0 && CommanderEquipment::isAlike(equipTempID, place.snap->goodsTempID)) {
            pieces.push_back(*place.snap);
        }
    }
    return pieces;
}

void CommanderEquipAdd::buildList(std::vector<GoodsSnap> pieces) {
    // The lowest levels come first, and pieces of equal level keep the bag's order.
    std::ranges::stable_sort(pieces, {}, &GoodsSnap::level);
    list_ = panel_->find("list")->emplace<ListView1<GoodsSnap>>(ListOptions{.size = kFodderListSize,
                                                                            .spacing = kFodderPitch,
                                                                            .direction = ui::Direction::Horizontal,
                                                                            .closeDrawRunner = true,
                                                                            .closeBorder = true});
    const auto build = cellLayout("res/ncsui/addEquipForLvUpCell.json");
    list_->setAdapter({
        .array = std::move(pieces),
        .build =
            [build](Cell& cell) {
                build(cell);
                auto* card = cell.find("card")->emplace<CardManager>(MINICARD_TYPE);
                card->setName("piece");
                card->showClickTips();
            },
        .fill =
            [this](Cell& cell, const GoodsSnap& piece) {
                auto* card = cell.find<CardManager>("piece");
                card->resetData(Constant::TYPETAB::GOODS, piece.goodsTempID, 1, CardSnap{.level = piece.level});
                card->hideNum();
                cell.find("chosen")->setVisible(std::ranges::any_of(chosen_, isPiece(piece)));
                // The handler takes its own copy of the piece and so does not depend on the
                // reference that fill was given.
                cell.find<ui::Widget>("select")->onTap([this, piece] { touch(piece); });
            },
    });
}

// A tap on a chosen piece takes it back, and this is tried before the limit is checked, so that a
// full choice can still be changed. At kMaxFodder a further piece is ignored. One that belongs to
// a commander is added only after the player has agreed in a second popup, which names him.
void CommanderEquipAdd::touch(const GoodsSnap& piece) {
    if (std::erase_if(chosen_, isPiece(piece)) > 0) return list_->updateModify();
    if (std::ssize(chosen_) == CommanderEquipment::kMaxFodder) return;
    if (const CommanderEntry* wearer = PlayerInfo::getCommanderByLeaderID(piece.leaderID)) {
        CommanderEquipTips::open(this, wearer->name, [this, piece] { choose(piece); });
    } else {
        choose(piece);
    }
}

void CommanderEquipAdd::choose(const GoodsSnap& piece) {
    chosen_.push_back(piece);
    list_->updateModify();
}

void CommanderEquipAdd::goRobbing() const {
    const int openLevel = OpenControl::getOpenData(OpenControl::func::robResource)->integer("openlevel");
    if (PlayerInfo::state.player.level < openLevel) {
        ShowText::createAndRun(fmt::format("夺宝{}级开放！", openLevel));
        return;
    }
    // The robbery scene is opened for the body part of the piece that was to be fed, not for the
    // piece itself.
    const int bodyPart = DataManager::requireItem("EquipTemp", "tempID", equipTempID_).integer("bodypart");
    Director::get().replaceScene(Routes::robberyScene(bodyPart), transition::fade(Loading::kFadeSeconds));
}

}  // namespace salient
