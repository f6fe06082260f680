/*
 * Turns a type with an id, or one soldier, into a drawn card. The soldier overload of resetData
 * finds a template id and passes through the other overload, which looks up a record, hides the
 * parts that the type has no use for and hands the record to the base class. A failed lookup ends
 * as an empty slot. The factories in Tool build, fill and place a card in one go.
 */
#include "client/Widget/Card/CardManager.h"

#include "client/Global/PlayerInfo.h"

namespace salient {

using Constant::TYPETAB;

CardManager::CardManager(CardKind kind) : MiniNewCard(kind) {
    showAdd();
}

void CardManager::resetData(TYPETAB type, int id, std::optional<int> count, std::optional<CardSnap> snap) {
    soldierID_ = {};
    if (id == 0) return showAdd();

    if (!snap) snap = CardLookup::isTroop(type) ? CardSnap{.level = 1, .jieDuan = 1} : CardSnap{};
    const int tempID = snap->tempID.value_or(id);
    auto record = getData(type, tempID, count, *snap);
    if (!record) return showAdd("");
    hideAdd();
    updateCard(type, tempID, std::move(*record));
}

void CardManager::resetData(TYPETAB type, Id soldierID, std::optional<int> count, std::optional<CardSnap> snap) {
    // A snap from the caller wins, and the player's own cards are then not searched.
    if (const SoldierSnap* owned = snap ? nullptr : PlayerInfo::findCard(soldierID)) snap = CardSnap::of(*owned);
    if (soldierID && snap && snap->tempID) {
        resetData(type, *snap->tempID, count, snap);
    } else {
        showAdd(soldierID ? "" : kAddPicture);
    }
    // Set last, because the overload above clears soldierID_ on entry; a slot left without data
    // keeps no id.
    soldierID_ = data() ? soldierID : Id{};
}

void CardManager::updateCard(TYPETAB type, int id, CardRecord record) {
    hidePartsFor(type, record);
    updateRecord(type, id, std::move(record));
}

void CardManager::hidePartsFor(TYPETAB type, const CardRecord& record) {
    if (type == TYPETAB::SKILL || type == TYPETAB::NPCCARD) return;
    if (type == TYPETAB::SOLDIER) return hideNum();

    hideAttack();
    if (type == TYPETAB::ZHIHUIGUAN) return;
    const bool isEquipment = type == TYPETAB::GOODS &&
                             Constant::GoodsType{record.row->integer("goodsType")} == Constant::GoodsType::EQUIPMENT;
    // Equipment keeps its occupation unless the wearer is a commander; goodsType is read for GOODS
    // rows only.
    if (!isEquipment || record.occupation() == Occupation::Commander) hideOccupation();
    if (type != TYPETAB::SUIPIAN && (!isEquipment || record.level.empty())) hideLevel();
}

namespace Tool {
namespace {

std::unique_ptr<CardManager> createCard(CardKind kind, TYPETAB type, const CardRequest& request) {
    auto card = std::make_unique<CardManager>(kind);
    card->resetData(type, request.id, request.num);
    card->setPosition(request.pos);
    return card;
}

TYPETAB currenciesAsGoods(TYPETAB type) {
    // Relies on the numeric order of TYPETAB: whatever sorts before SOLDIER becomes GOODS.
    return type < TYPETAB::SOLDIER ? TYPETAB::GOODS : type;
}

}  // namespace

std::unique_ptr<CardManager> createMiniCard(const CardRequest& request) {
    return createCard(MINICARD_TYPE, currenciesAsGoods(request.tybe), request);
}

std::unique_ptr<CardManager> createGoodsCard(const CardRequest& request) {
    return createCard(GOODSCARD_TYPE, currenciesAsGoods(request.tybe), request);
}

std::unique_ptr<CardManager> createMaxMiniCard(const CardRequest& request) {
    return createCard(MINICARD_TYPE, request.tybe, request);
}

}  // namespace Tool
}  // namespace salient
