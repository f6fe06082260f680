/*
 * Lets the player choose troops from a grid, shows the choice in a strip below, and sends the
 * line-up when the player confirms. The grid's taps change the global `Formation` through
 * `formationCard_`, and `refresh` then redraws the fight value and whichever list is open. The
 * mercenaries' tab feeds on server replies, which may also dismiss a mercenary already chosen.
 * Confirming pays for the mercenary first, if there is one, then records the hire, closes the
 * screen and saves; the close button reverts the edits instead.
 */
#include "client/Layer/LineUp/ReadyFigthLayer.h"

#include <algorithm>
#include <array>

#include "client/Com/EventHelper.h"
#include "client/Global/Formation.h"
#include "client/Global/RedPointSystem/TroopRead.h"
#include "client/Global/Troops.h"
#include "client/Layer/LineUp/TroopCell.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Guide/GuideHost.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/Popup/TipsWindow.h"
#include "client/Widget/csh.h"
#include "common/Rules/GuildRules.h"
#include "common/Rules/StageArmy.h"
#include "engine/Text/Label.h"

namespace salient {
namespace {

constexpr int kZ = 2000;
constexpr Color kDeepDim{0, 0, 0, 200};
constexpr Vec2 kPanelOffset{30, 28};
constexpr Vec2 kStripPosition{480, -25};
constexpr float kOpeningDelay = 0.1F;
constexpr float kClosingSeconds = 0.2F;
constexpr float kBriefToast = 0.5F;

constexpr int kPerRow = 3;
constexpr float kColumnPitch = 190;
constexpr float kCardRowPitch = 105;
constexpr float kMercenaryRowPitch = 125;
constexpr int kRowsThatPopIn = 3;

constexpr float kTabX = -390;
constexpr float kChosenTabX = -400;

/// The `type` of a hire list that holds what the player may hire now.
constexpr int kHireable = 1;

/// The campaign's stage map, a guide host with a tag of its own.
constexpr int kStageMapTag = 10010;

// `tag` finds the tab's button in the panel. `occupation` is empty for all troops and also for the
// mercenaries, whose tab never reaches `listCards`.
struct TabInfo {
    int tag;
    const char* caption;
    std::optional<Occupation> occupation{};
};

/// In the order of `Tab`.
constexpr auto kTabs = std::to_array<TabInfo>({{8929, "全\n部"},
                                               {8935, "坦\n克", Occupation::Tank},
                                               {8938, "步\n兵", Occupation::Infantry},
                                               {8941, "火\n炮", Occupation::Artillery},
                                               {8944, "佣\n兵"}});

template <class Item>
std::vector<std::vector<Item>> rowsOf(const std::vector<Item>& items) {
    std::vector<std::vector<Item>> rows;
    for (const Item& item : items) {
        if (rows.empty() || std::ssize(rows.back()) == kPerRow) rows.emplace_back();
        rows.back().push_back(item);
    }
    return rows;
}

/// Replaces what `area` holds by a list with three `View`s to a row. `fill` gets a view and its item.
template <class View, class Item, class Fill>
ListView1<std::vector<Item>>* showGrid(Node& area, float rowPitch, const std::vector<Item>& items, Fill fill) {
    // Clears away the other tab's list too, so that at most one grid remains for `refresh` to
    // update.
    area.removeAllChildren();
    const ListOptions options{
        .size = area.size(), .spacing = rowPitch, .drawRunnerPra = {.pos = Vec2{area.width(), 0}}};
    auto* list = area.emplace<ListView1<std::vector<Item>>>(options);
    list->setAdapter({.array = rowsOf(items),
                      .build =
                          [rowPitch](Cell& row) {
                              for (int column = 0; column < kPerRow; ++column) {
                                  // The column serves as the view's tag, by which `fill` and
                                  // `getHelpBtn` find it. The centres lie at 95, 285 and 475.
                                  row.add(std::make_unique<View>(), 0, column)
                                      ->setPosition((static_cast<float>(column) + 0.5F) * kColumnPitch, rowPitch / 2);
                              }
                          },
                      .fill =
                          [fill](Cell& row, const std::vector<Item>& shown) {
                              for (int column = 0; column < kPerRow; ++column) {
                                  View& view = *row.child<View>(column);
                                  // Set both ways, because a row that was short may be filled
                                  // later with three items, and the other way round.
                                  view.setVisible(column < std::ssize(shown));
                                  if (view.isVisible()) fill(view, shown[column]);
                              }
                          }});
    return list;
}

// Lets the cards grow from nothing one after another. The first starts after 0.05 + 0.125 + 0.03 =
// 0.205 seconds, the last of row 3 after 0.05 + 0.375 + 0.09 = 0.515. A row without a cell is
// skipped.
void popInFirstRows(const ui::TableView& table) {
    for (int row = 1; row <= kRowsThatPopIn; ++row) {
        const Cell* cell = table.cellAt(row - 1);
        for (int column = 1; cell && column <= kPerRow; ++column) {
            Node* card = cell->child(column - 1);
            card->setScale(0);
            card->run(
                act::sequence({act::delay(0.05F + static_cast<float>(row) / 8 + static_cast<float>(column) * 0.03F),
                               act::scaleTo(0.4F, 1).eased(Ease::BackOut)}));
        }
    }
}

// Looks among the scene's direct children only, which is where `openTroopSelection` puts the
// screen.
ReadyFigthLayer* openSelection() {
    for (Node* child : runningScene().children()) {
        if (auto* selection = dynamic_cast<ReadyFigthLayer*>(child)) return selection;
    }
    return nullptr;
}

}  // namespace

ReadyFigthLayer::ReadyFigthLayer(Owner owner, TroopSelectionArgs args)
    : Veil(kDeepDim), owner_(std::move(owner)), args_(std::move(args)) {
    // `Formation` outlives this screen, so a hire left from before is cleared first.
    Formation::hire(std::nullopt);
    buildPanel();
    delay(kOpeningDelay, [this] {
        // The lower part must stand before a tab is chosen: the handling of offers reads
        // `formationCard_`, and `refresh` writes into `lowerPart_`.
        buildLowerPart();
        chooseTab(Tab::All);
    });
}

// Gives the first card of that occupation among the rows that have a cell at present. It is null
// while the mercenaries are listed, and also when the matching card lies in a row without a cell.
Node* ReadyFigthLayer::getHelpBtn(Occupation occupation) const {
    if (!cardList_) return nullptr;
    for (const Cell* row : cardList_->tableView()->cells()) {
        const std::vector<Id>& ids = cardList_->array()[row->index()];
        for (int column = 0; column < std::ssize(ids); ++column) {
            if (Tool::getOccupationInSoldierID(ids[column]) == occupation) return row->child(column);
        }
    }
    return nullptr;
}

bool ReadyFigthLayer::isBossBattle() const {
    // A selection opened without a mode does not count as one.
    return args_.mode && isBattleWithoutMap(*args_.mode);
}

void ReadyFigthLayer::buildPanel() {
    panel_ = add(csh::createNormal("res/ncsui/BuZhengNew.json"));
    panel_->setPosition(VisibleRect::center() + kPanelOffset);
    panel_->find<ui::Button>("btn_close")->onTap([this] {
        // The edits are reverted before the owner hears of the closing, so its callback already
        // sees the old line-up.
        close([closed = OwnedCallback{owner_, args_.closeCallBack}] {
            Formation::revert();
            closed();
        });
    });
    if (!isBossBattle()) {
        auto* title = panel_->find<engine::Label>("title/lab_title");
        title->setFontSize(20);
        title->setText("选择精锐部队，进行侦察任务");
    }
    for (std::size_t index = 0; index < kTabs.size(); ++index) {
        const auto tab = static_cast<Tab>(index);
        auto* button = panel_->find<ui::Button>(kTabs[index].tag);
        button->child<engine::Label>("img_on")->setText(kTabs[index].caption);
        button->child<engine::Label>("img_off")->setText(kTabs[index].caption);
        button->setVisible(tab != Tab::Mercenary || !savesOnly());
        button->onTap([this, tab] {
            // The tabs can be tapped during the opening delay, when the strip does not exist yet;
            // such taps are ignored.
            if (formationCard_) chooseTab(tab);
        });
    }
    drawTabs();
}

void ReadyFigthLayer::buildLowerPart() {
    lowerPart_ = add(csh::createNormal("res/ncsui/BuZhengBottom.json"));
    UIScale::place(lowerPart_.get(), {UIScale::posCenter.x, 0});
    lowerPart_->find("power")->add(csh::createNormal("res/ncsui/Zhandouli.json"));

    formationCard_ = lowerPart_->emplace<FormationControlThree>(FormationControlThree::Mode::PreBattle);
    formationCard_->setPosition(kStripPosition);
    formationCard_->setRemoveCallBack([this](Id soldierID, const auto& remove) { takeOut(soldierID, remove); });
    if (!isBossBattle() && !savesOnly()) formationCard_->markReserves();

    auto* button = lowerPart_->find<ui::Button>("fightBtn");
    if (savesOnly()) button->setText("保存");
    button->onTap([this] { fight(); });
    fightBtn_ = button;
    // Comes after the power label is in place, because `refresh` writes into it.
    PlayerInfo::keepShown(this, [this] { refresh(); });
}

void ReadyFigthLayer::chooseTab(Tab tab) {
    // `tab_` is empty at first, so the opening choice of `Tab::All` gets past this.
    if (tab_ == tab) return;
    tab_ = tab;
    // Leaving the mercenaries ends their subscription; coming back starts a new one.
    offers_.cancel();
    drawTabs();
    if (tab != Tab::Mercenary) return listCards(kTabs[static_cast<std::size_t>(tab)].occupation);

    offers_ = NetworkManager::keepFresh(this, HireListRequest{.type = kHireable}, Wait::AtOnce,
                                        std::bind_front(&ReadyFigthLayer::takeOffers, this));
}

void ReadyFigthLayer::drawTabs() {
    for (std::size_t index = 0; index < kTabs.size(); ++index) {
        // Before the first choice `tab_` is empty and equals no tab, so all of them are drawn as
        // not chosen.
        const bool isChosen = tab_ == static_cast<Tab>(index);
        Node* button = panel_->find(kTabs[index].tag);
        button->child("Image_4")->setVisible(isChosen);
        button->child("img_on")->setVisible(isChosen);
        button->child("img_off")->setVisible(!isChosen);
        button->setZ(isChosen ? 1 : 0);
        button->setX(isChosen ? kChosenTabX : kTabX);
    }
}

void ReadyFigthLayer::listCards(std::optional<Occupation> occupation) {
    std::vector<Id> ids;
    for (const auto& [id, card] : PlayerInfo::state.soldierSnapList) {
        if (!occupation || Tool::getOccupationInTempID(card.tempID) == occupation) ids.push_back(id);
    }
    // Strongest first. The sort is stable, so cards of equal fight value keep their order from
    // `soldierSnapList`. Each id comes from that list, so there is a card to read.
    std::ranges::stable_sort(ids, std::greater{}, [](Id id) { return PlayerInfo::findCard(id)->fightValue; });
    cardList_ = showGrid<TroopCell>(*panel_->find("Panel_21"), kCardRowPitch, ids, [this](TroopCell& cell, Id id) {
        // Asked anew at each fill, so `updateModify` is enough to move the marks after a change.
        cell.showOwnCard(id, Formation::isFielded(id));
        cell.onTap([this, id] { toggleCard(id); });
    });
}

// Runs for the subscription and also for the single request after a refused hire. A refused reply
// leaves the mercenary and the list untouched.
void ReadyFigthLayer::takeOffers(const HireListRequest::Reply& reply) {
    if (reply.refused) return;
    const EmploySnap* hired = formationCard_->mercenary();
    if (hired && std::ranges::count(reply.snaps, hired->employID, &EmploySnap::employID) == 0) {
        formationCard_->removeCard(hired->soldierID, true);
        refresh();
    }
    // The reply to a single request may come when another tab is open, and drawing it then would
    // replace the player's own cards.
    if (tab_ == Tab::Mercenary) listMercenaries(reply.snaps);
}

void ReadyFigthLayer::listMercenaries(const std::vector<EmploySnap>& offers) {
    // A list that is already open gets new rows in place, so the cards pop in just when the tab is
    // opened.
    if (mercenaryList_) {
        mercenaryList_->array() = rowsOf(offers);
        return mercenaryList_->updateModify();
    }
    const auto fill = [this](YongBingCard& card, const EmploySnap& offer) {
        const EmploySnap* hired = formationCard_->mercenary();
        card.resetData(offer, hired && hired->soldierID == offer.soldierID);
        // The offer is copied, since the list's array is replaced when fresh offers arrive.
        card.onTap([this, offer] { hire(offer); });
    };
    mercenaryList_ = showGrid<YongBingCard>(*panel_->find("Panel_21"), kMercenaryRowPitch, offers, fill);
    popInFirstRows(*mercenaryList_->tableView());
}

void ReadyFigthLayer::refresh() {
    lowerPart_->find<engine::Label>("power/Label_3")->setText(std::to_string(Formation::fightValue()));
    if (cardList_) cardList_->updateModify();
    if (mercenaryList_) mercenaryList_->updateModify();
}

void ReadyFigthLayer::toggleCard(Id soldierID) {
    TroopRead::clickCard(soldierID);
    // No refresh here: `takeOut`, which the strip has as its remove callback, may still turn the
    // removal down and refreshes after one that goes through.
    if (Formation::isFielded(soldierID)) return formationCard_->removeCardTap(soldierID, true);

    formationCard_->addCard(soldierID);
    refresh();
    GuideHost::of(runningScene().tryChild(kStageMapTag)).showHelpLayer();
    GuideHost::layer().showHelpLayer();
}

void ReadyFigthLayer::takeOut(Id soldierID, const std::function<void()>& remove) {
    // The last fielded card may not leave: with one in the working list the player just gets a
    // message. A card that is not fielded passes whatever the count.
    if (Formation::isFielded(soldierID) && Formation::workingList().size() <= 1) {
        ShowText::createAndRun("至少上阵一张卡牌", kBriefToast);
        return;
    }
    // `refresh` reads the formation, so the removal has to come first.
    remove();
    refresh();
}

void ReadyFigthLayer::hire(const EmploySnap& offer) {
    if (formationCard_->mercenary()) {
        ShowText::createAndRun("只能雇佣一个佣兵", kBriefToast);
    } else if (formationCard_->addMercenary(offer)) {
        refresh();
    }
}

void ReadyFigthLayer::fight() {
    const EmploySnap* hired = formationCard_->mercenary();
    if (!hired) return saveAndClose(std::nullopt);

    TipsWindow::create(
        {.msg = fmt::format("雇佣来自【{0}】的部队,需要支付佣金{1}金币 .\n你今天将不能再雇佣【{0}】的其他部队",
                            hired->name, hirePrice(*hired)),
         .style = TipsWindow::Style::OkCancel,
         .callBackOk = [this, employID = hired->employID] { payMercenary(employID); },
         .owner = this,
         .size = {450, 320}});
}

void ReadyFigthLayer::payMercenary(Id employID) {
    // After a refusal, which the server explains, the player may dismiss the mercenary and go on without, unless he has
    // gone already.
    NetworkManager::sendPack(this, GuYongHireRequest{.employID = employID}, [=, this](const SoldierReply& reply) {
        // Only a reply with a snapshot counts as a hire. Its unit takes a serial that is free now,
        // which `saveAndClose` chooses again after the save.
        if (reply.snap) return saveAndClose(HiredUnit{*reply.snap, employID, Formation::freeSerial()});
        // Asks for the offers again, so that `takeOffers` can dismiss the mercenary if he is
        // missing from them.
        NetworkManager::sendPack(this, HireListRequest{.type = kHireable}, Wait::AtOnce,
                                 std::bind_front(&ReadyFigthLayer::takeOffers, this));
    });
}

void ReadyFigthLayer::saveAndClose(std::optional<HiredUnit> hired) {
    // The hire is recorded before the save is sent, and `placeHired` later moves it. With no
    // mercenary this stores an empty hire.
    Formation::hire(std::move(hired));
    close([done = OwnedCallback{owner_, args_.callBack}] {
        const auto saved = [done] {
            // The save may have given his slot to one of the player's own cards.
            Formation::placeHired(Formation::freeSerial());
            done();
        };
        // The screen is already gone when this is sent, so it cannot own the reply. The caller's
        // callback is bound to the caller's own owner instead.
        Formation::sendFilterFormation(Owner::none(), saved);
    });
}

void ReadyFigthLayer::close(std::function<void()> last) {
    // A second call while the panel is shrinking does nothing, so neither a save nor a revert can
    // follow the first.
    if (!beginClosing()) return;
    panel_->run(act::sequence({act::scaleTo(kClosingSeconds, 0), act::call([this, last = std::move(last)] {
                                   // The screen is removed before `last` runs, so `last` must not
                                   // use it. Both callers capture nothing but the caller's
                                   // callback.
                                   removeFromParent();
                                   last();
                               })}));
}

void Routes::openTroopSelection(Owner owner, TroopSelectionArgs args) {
    runningScene().add(std::make_unique<ReadyFigthLayer>(std::move(owner), std::move(args)), kZ);
}

Node* Routes::troopSelectionCell(Occupation occupation) {
    // Null when no selection is open, as well as when it shows no such card.
    const ReadyFigthLayer* selection = openSelection();
    return selection ? selection->getHelpBtn(occupation) : nullptr;
}

Node* Routes::troopSelectionButton() {
    const ReadyFigthLayer* selection = openSelection();
    return selection ? selection->getHelpBtn2() : nullptr;
}

}  // namespace salient
