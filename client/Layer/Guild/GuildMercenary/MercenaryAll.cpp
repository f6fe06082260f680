/*
 * Shows the guild's mercenary offers as a grid. Each reply goes to show(), which cuts the flat
 * list into rows, and the list then has its cells filled from those rows. A cell is built with a
 * fixed set of tagged items, which fill finds again by tag.
 */
#include "client/Layer/Guild/GuildMercenary/MercenaryMain.h"
#include "client/Widget/Card/CardManager.h"
#include "client/Widget/Openers.h"
#include "client/Widget/csh.h"
#include "engine/Text/Label.h"
#include "engine/UI/Widget.h"

namespace salient {
namespace {

using engine::Label;

constexpr int kOffersPerRow = 3;
constexpr float kOfferPitch = 220;
constexpr float kOfferRowHeight = 172;
constexpr int kOfferRowsThatGrow = 4;
constexpr int kFirstOfferTag = 100;
constexpr int kGuildsOffers = 0;

// A cell can be filled more than once, so the former card is removed first, or cards would pile up
// in the same place.
void fillOffer(Node& item, const EmploySnap& offer) {
    Node* place = item.find("card");
    place->removeAllChildren();
    auto* card = place->emplace<CardManager>(GOODSCARD_TYPE);
    card->resetData(Constant::TYPETAB::SOLDIER, offer.tempID, offer.level, CardSnap::of(offer));
    item.find<Label>("lab_name")->setText(offer.name);
    // The card may have no data, in which case the name is left blank.
    item.find<Label>("label_role_name")->setText(card->data() ? card->data()->name : "");
    item.find<Label>("label_fight_point")->setText(std::to_string(offer.fightValue));
    // The offer is captured by value, because show() clears the rows it comes from.
    item.find<ui::Widget>("Panel_14")->onTap([offer] {
        Tool::SeeSoldierAndShow(offer.employID, offer.soilderID, true);
    });
}

}  // namespace

MercenaryAll::MercenaryAll() {
    add(csh::createNormal("res/ncsui/vwk_legion_all.json"));
    const auto build = [](Cell& cell) {
        for (int column = 0; column < kOffersPerRow; ++column) {
            Node* item = cell.add(csh::createNormal("res/ncsui/vwk_legion_all_item.json"), 0, kFirstOfferTag + column);
            // Items are placed by their centres: x is 110, 330 and 550, and y is 86.
            item->setPosition((column + 0.5f) * kOfferPitch, kOfferRowHeight / 2);
        }
    };
    const auto fill = [](Cell& cell, const OfferRow& row) {
        for (int column = 0; column < kOffersPerRow; ++column) {
            Node* item = cell.child(kFirstOfferTag + column);
            // A short last row hides the places it has no offer for.
            item->setVisible(column < std::ssize(row));
            if (column < std::ssize(row)) fillOffer(*item, row[column]);
        }
    };
    list_ = find("bg_list")->emplace<ListView1<OfferRow>>(ListOptions{.size = {670, 366}, .spacing = kOfferRowHeight});
    list_->setAdapter({.build = build, .fill = fill});
    followGuild(this, HireListRequest{.type = kGuildsOffers},
                [this](const HireListRequest::Reply& reply) { show(reply.snaps); });
}

void MercenaryAll::show(const std::vector<EmploySnap>& offers) {
    // Read before the array is cleared. Only a reply that finds the list empty plays the entrance,
    // so later updates do not make the grid jump.
    const bool isFirst = list_->array().empty();
    list_->array().clear();
    for (const EmploySnap& offer : offers) {
        // A new row starts when there is none or the last is full: seven offers give rows of 3, 3
        // and 1.
        if (list_->array().empty() || std::ssize(list_->array().back()) == kOffersPerRow) list_->array().emplace_back();
        list_->array().back().push_back(offer);
    }
    list_->updateModify();
    if (!isFirst) return;
    int row = 0;
    for (Cell* cell : list_->tableView()->cells()) {
        if (++row > kOfferRowsThatGrow) break;
        for (int column = 0; column < kOffersPerRow; ++column) {
            // The delay runs from 0.185 s for the first item to 0.58 s for the last one in the
            // fourth row.
            growIn(*cell->child(kFirstOfferTag + column), 0.05f + row / 8.0f + 0.01f * (column + 1));
        }
    }
}

}  // namespace salient
