/*
 * Keeps a horizontal list of commanders as template IDs and one selected ID, which is 0 until a
 * commander is first selected. Cells look the commander up anew each time they are filled, so a
 * redraw is enough to show changed data. A tap goes through choose(), which turns down commanders
 * who are not open, to select(), which redraws, scrolls if needed and tells the listener; update()
 * ends by telling it too.
 */
#include "client/Layer/Commander/ComMainButtom.h"

#include <algorithm>

#include "base/Error.h"
#include "client/Com/SoundEffects.h"
#include "client/Global/PlayerInfo.h"
#include "client/Layer/Commander/CommanderCard.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/csh.h"
#include "engine/UI/Button.h"

namespace salient {
namespace {

constexpr Size kStripSize{637, 122};
constexpr Vec2 kStripPlace{12, 6};
constexpr float kCardPitch = 127;

const CommanderEntry& entryOf(int leaderTempID) {
    const CommanderEntry* commander = PlayerInfo::getCommanderByID(leaderTempID);
    base::require(commander, "there is no commander {}", leaderTempID);
    return *commander;
}

}  // namespace

ComMainButtom::ComMainButtom() {
    const Node* layout = add(csh::createNormal("res/ncsui/zhihuiguan_main_buttom.json"))->child("bg");
    listView_ = layout->find("img_list_bg")
                    ->emplace<ListView1<int>>(ListOptions{.size = kStripSize,
                                                          .pos = kStripPlace,
                                                          .spacing = kCardPitch,
                                                          .direction = ui::Direction::Horizontal,
                                                          .closeDrawRunner = true,
                                                          .closeBorder = true});
    listView_->setAdapter({
        .build =
            [](Cell& cell) {
                auto* card = cell.emplace<CommanderCard>();
                card->setName("card");
                card->setPosition(cell.size().center());
            },
        .fill =
            [this](Cell& cell, int leaderTempID) {
                auto* card = cell.child<CommanderCard>("card");
                card->update(entryOf(leaderTempID));
                // A cell can be filled again for another commander, so the selection is written
                // both ways, not just when it is on.
                card->setSelected(leaderTempID == selected_);
            },
        .tap = [this](Cell&, int leaderTempID) { choose(leaderTempID); },
    });
    layout->find<ui::Button>("btn_left")->onTap([this] { listView_->setOffsetXIndex(-1); });
    layout->find<ui::Button>("btn_right")->onTap([this] { listView_->setOffsetXIndex(1); });
}

std::vector<int> ComMainButtom::getData() {
    std::vector<int> order;
    std::ptrdiff_t owned = 0;
    for (const CommanderEntry& commander : PlayerInfo::state.commanderList) {
        const bool isOffered = commander.isUnLock || commander.isOpen;
        // `owned` marks the end of the owned ones, and both they and the open ones are inserted
        // there. A open, B owned, C neither, D open, E owned gives B, E, D, A, C: owned ones keep
        // their order, open ones are reversed.
        order.insert(isOffered ? order.begin() + owned : order.end(), commander.leaderTempID);
        if (commander.isUnLock) ++owned;
    }
    return order;
}

void ComMainButtom::update() {
    std::vector<int> order = getData();
    if (selected_ == 0) {
        // The order must not be empty here, and its first ID is read before it is moved away.
        selected_ = order.front();
        listView_->setArray(std::move(order));
    } else {
        listView_->array() = std::move(order);
        listView_->updateModify();
    }
    tellListener();
}

void ComMainButtom::choose(int leaderTempID) {
    se::PlayEffect(se::sounds::button_touch);
    if (!entryOf(leaderTempID).isOpen) {
        ShowText::createAndRun("此指挥官暂未开放!");
        return;
    }
    select(leaderTempID);
}

void ComMainButtom::select(int leaderTempID) {
    selected_ = leaderTempID;
    listView_->updateModify();
    const auto place = std::ranges::find(listView_->array(), leaderTempID) - listView_->array().begin();
    const int index = static_cast<int>(place);
    // No cell at the index means it is out of view; one already shown causes no scrolling.
    if (!listView_->tableView()->cellAt(index)) listView_->tableView()->scrollToItem(index);
    tellListener();
}

void ComMainButtom::tellListener() {
    if (call_back_) call_back_(entryOf(selected_));
}

}  // namespace salient
