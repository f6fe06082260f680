/*
 * Lists the arena's leading players in the order the server sends them. The constructor binds the
 * cell filler before asking for the ranking, and a reply replaces the whole array and refreshes
 * the list. `fillLeader` writes one player into a cell and arms its button, which looks up that
 * player's line-up through `viewLineUp`.
 */
#include "client/Layer/Arena/HeroListLayer.h"

#include "client/Global/Lookups.h"
#include "client/Layer/Arena/QualifyingLayer.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Taps.h"
#include "engine/Text/Label.h"
#include "engine/UI/Image.h"

namespace salient {
namespace {

constexpr Color kHeroVeil{0, 0, 0, 200};
constexpr int kHeroMedals = 3;

}  // namespace

HeroListLayer::HeroListLayer() : ArenaWindow("英雄榜", paper(kHeroVeil), kPaperPlate) {
    auto* list = middle()->emplace<ListView1<QualifyingSnap>>(rows());
    list->setAdapter({.build = cellLayout("res/ncsui/PaiWeiListItem.json"), .fill = fillLeader});
    NetworkManager::keepFresh(this, QualifyingTenRankRequest{}, Wait::AtOnce,
                              [list](const QualifyingTenRankRequest::Reply& reply) {
                                  list->array() = reply.qualifyingSnapList;
                                  list->updateModify();
                              });
}

void HeroListLayer::fillLeader(Cell& cell, const QualifyingSnap& leader) {
    const auto write = [&](const char* label, std::string text) {
        cell.find<engine::Label>(label)->setText(std::move(text));
    };
    // The medals go by the place in the list.
    const int place = cell.index() + 1;
    // Places 1 to 3 show a medal instead of the tab, while the number in `Label_10` comes from the
    // player's data.
    const bool hasMedal = place <= kHeroMedals;
    cell.find("left_tab")->setVisible(!hasMedal);
    auto* medal = cell.find<ui::Image>("medal");
    medal->setVisible(hasMedal);
    if (hasMedal) {
        medal->setImage(fmt::format("rank/0{}.png", place));
        medal->find<ui::Image>("figure")->setImage(fmt::format("rank/n{}.png", place));
    }
    write("Label_10", std::to_string(leader.rank));
    write("lab_nickname", leader.name);
    write("lab_lv", std::to_string(leader.level));
    // Multiplying first keeps the integer division useful: 2 wins of 3 give 200 / 3 = 66%. A
    // player without fights shows 0% instead of dividing by zero.
    write("lab_winrate", fmt::format("{}%", leader.totalNumber > 0 ? leader.winNumber * 100 / leader.totalNumber : 0));
    cell.find<ui::Image>("avatar")->setImage(Tool::getAvatartPathByID(leader.headIcon));
    // The tap keeps its own copy of the player, as a later reply replaces the list's array.
    setTap(
        cell.find<ui::Widget>("Button_11"), [leader] { viewLineUp(leader); }, kQuickBounce);
}

}  // namespace salient
