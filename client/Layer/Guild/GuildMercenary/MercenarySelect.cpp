/*
 * Offers the player's cards that are not posted yet and hands the chosen one to the callback set
 * through callBack(). The rows are cut once, in the constructor. A tap leads to choose(), which
 * first takes the picker out of its host and then asks for confirmation; only OK runs the
 * callback, while either answer removes the host.
 */
#include "client/Global/PlayerInfo.h"
#include "client/Global/Records.h"
#include "client/Layer/Guild/GuildMercenary/MercenaryMain.h"
#include "client/Widget/Card/CardManager.h"
#include "client/Widget/Popup/TipsWindow.h"

namespace salient {
namespace {

using SoldierRow = std::vector<SoldierSnap>;

constexpr std::size_t kSoldiersPerRow = 4;
constexpr float kSoldierPitch = 114;
constexpr float kSoldierRowHeight = 110;
constexpr int kSoldierRowsThatGrow = 5;
constexpr int kFirstSoldierTag = 100;

}  // namespace

MercenarySelect::MercenarySelect(const std::vector<EmploySnap>& posted)
    : GuildPanel("res/ncsui/vwk_legion_select.json") {
    std::vector<SoldierRow> rows;
    for (const auto& [soldierID, card] : PlayerInfo::state.soldierSnapList) {
        // Matched by the card's own ID, so a second card of the same kind can still be chosen.
        if (findRecord(posted, &EmploySnap::soilderID, soldierID)) continue;
        // Nine cards give rows of 4, 4 and 1.
        if (rows.empty() || rows.back().size() == kSoldiersPerRow) rows.emplace_back();
        rows.back().push_back(card);
    }
    auto* list = panel()->find("bg_list")->emplace<ListView1<SoldierRow>>(
        ListOptions{.size = {470, 346}, .spacing = kSoldierRowHeight});
    const auto build = [](Cell& cell) {
        for (int column = 0; column < static_cast<int>(kSoldiersPerRow); ++column) {
            auto* card = cell.add(std::make_unique<CardManager>(MINICARD_TYPE), 0, kFirstSoldierTag + column);
            // The centres lie at x 61, 175, 289 and 403, the 4 being a shift of the whole row.
            card->setPosition((column + 0.5f) * kSoldierPitch + 4, kSoldierRowHeight / 2);
        }
    };
    const auto fill = [this](Cell& cell, const SoldierRow& row) {
        for (int column = 0; column < static_cast<int>(kSoldiersPerRow); ++column) {
            auto* card = cell.child<CardManager>(kFirstSoldierTag + column);
            card->setVisible(column < std::ssize(row));
            if (column >= std::ssize(row)) continue;
            card->resetData(Constant::TYPETAB::SOLDIER, row[column].soldierID, row[column].level);
            // The ID is copied, so the tap does not depend on the row it came from.
            card->bg()->onTap([this, soldierID = row[column].soldierID] { choose(soldierID); });
        }
    };
    list->setAdapter({.array = std::move(rows), .build = build, .fill = fill});
    // This refills the cells from the rows cut above, so it neither adds nor drops a card.
    PlayerInfo::keepShown(this, [list] { list->updateModify(); });
    int row = 0;
    for (Cell* cell : list->tableView()->cells()) {
        if (++row > kSoldierRowsThatGrow) break;
        for (int column = 0; column < static_cast<int>(kSoldiersPerRow); ++column) {
            // The delay runs from 0.205 s for the first card to 0.795 s for the last one in the
            // fifth row.
            growIn(*cell->child(kFirstSoldierTag + column), 0.05f + row / 8.0f + 0.03f * (column + 1));
        }
    }
}

void MercenarySelect::choose(Id soldierID) {
    auto* host = ancestor<CoverLayerManager>();
    // The picker has gone by the time of the answer; its host goes with that.
    host->removeBg([host = Ref(host), chosen = chosen_, soldierID] {
        // Shared by both answers, so the emptied host is not left on the screen after a cancel. It
        // may already be gone, hence the test.
        const auto leave = [host] {
            if (host) host->removeFromParent();
        };
        TipsWindow::create({.msg = "派出部队至少要在佣兵营守护30分钟，是否确认派出？",
                            .style = TipsWindow::Style::OkCancel,
                            .callBackOk =
                                [=] {
                                    // The callback is empty if callBack() was never called.
                                    if (chosen) chosen(soldierID);
                                    leave();
                                },
                            .callBackCle = leave});
    });
}

}  // namespace salient
