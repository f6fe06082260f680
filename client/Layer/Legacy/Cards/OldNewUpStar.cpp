/*
 * Shows what the next star gives a card and asks the server for it. A host calls update with a
 * card's ID; only the ID is kept, and each redraw reads the card anew, so it picks up changed
 * data. The confirm button sends the request, a successful reply opens the success layer, and the
 * popup redraws after that layer is removed. A lock keeps a second request from going out while
 * one is under way.
 */
#include "client/Layer/Legacy/Cards/OldNewUpStar.h"

#include <algorithm>
#include <cmath>

#include "client/Global/CardRows.h"
#include "client/Global/HelpLogic.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/Troops.h"
#include "client/Layer/Legacy/Cards/UpStarList.h"
#include "client/Layer/Troop/GrowthPrice.h"
#include "client/Layer/Troop/GrowthSuccess.h"
#include "client/Layer/Troop/TroopCards.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Bar/NewStarBar.h"
#include "client/Widget/Popup/CoverLayerManager.h"
#include "client/Widget/csh.h"
#include "common/Data/Tool.h"

namespace salient {
namespace {

constexpr ListOptions kSkillList{.size = {390, 350}, .spacing = 175};
constexpr int kSkillListTag = 100;
constexpr int kStarBarTag = 10;
constexpr int kStarBarZ = 1;
constexpr float kStarBarScale = 1.8f;
constexpr float kRedrawAfterSuccess = 0.2f;

// Pairs each skill row of this star with the row at the same place among those of the next star,
// so both groups must stand in the same order in the table. With four rows now and three at the
// next star, the fourth gets null and shows no gain.
std::vector<UpStarRow> skillsOf(int tempID, int star) {
    const auto rowsAt = [tempID](int level) {
        return DataManager::getDataTableByTowKeys("GroupSkillTemp", "benefitSoldier", tempID, "starSoldier", level);
    };
    const Rows next = rowsAt(star + 1);
    std::vector<UpStarRow> rows;
    for (std::size_t place = 0; const Row* skill : rowsAt(star)) {
        rows.push_back({GroupSkillEntry(*skill), place < next.size() ? next[place] : nullptr});
        ++place;
    }
    // Sorting has to wait until the pairs are made, since they rest on the table's order. Skills
    // with the same unlock star keep that order.
    std::ranges::stable_sort(rows, {}, [](const UpStarRow& row) { return row.skill.row->integer("unlockStar"); });
    return rows;
}

}  // namespace

OldNewUpStar::OldNewUpStar() {
    setSize(add(csh::createNormal("res/ncsui/UpStar1.json"))->size());
    // Hidden until update names a card, as there is nothing to show before that.
    find("panel")->setVisible(false);
    find<ui::Button>("btn_close")->onTap([this] { CoverLayerManager::close(this); });
    confirm_ = find<ui::Button>("btn_confirm");
    confirm_->onTap([this] { raise(); });
    Node* ground = find("Image_58");
    auto* stars = ground->add(std::make_unique<NewStarBar>(), kStarBarZ, kStarBarTag);
    stars->setPosition(ground->size().center());
    stars->setScale(kStarBarScale);
    skills_ = find("panel1")->add(std::make_unique<UpStarList>(kSkillList), 0, kSkillListTag);
}

void OldNewUpStar::update(Id soldierID) {
    id_ = soldierID;
    find("panel")->setVisible(true);
    redraw();
}

void OldNewUpStar::redraw() {
    const auto card = DataManager::getDataBySoldierID(id_);
    // If the card is gone, what was last drawn stays.
    if (!card) return;
    find("Image_58")->child<NewStarBar>(kStarBarTag)->updateStar(card->serverData.star);
    showProperty(*card);
    split(*card);
    leftList(*card);
}

void OldNewUpStar::showProperty(const CardData& card) {
    const int star = card.serverData.star;
    const Row& now = TroopCards::starRow(star);
    // At the top star this is the same row as now, so every gain comes to 0 and its label is
    // hidden.
    const Row& next = TroopCards::starRow(std::min(star + 1, Constant::kMaxStar));
    const MainStats total = Tool::soldierProperty(card.serverData).total();
    const auto show = [&](const char* name, double value, const char* stat, const char* ratio) {
        // The gain is taken from the base value of the level, not from the total shown beside it,
        // and is rounded up. A base of 250 with ratios of 10 now and 15 next gives 250 * 5 / 100 =
        // 12.5, shown as 13.
        const double added = std::ceil(card.level->number(stat) * (next.number(ratio) - now.number(ratio)) / 100);
        find(name)->find<engine::Label>("Label_16")->setText(Tool::attributeText(value));
        auto* label = find(name)->find<engine::Label>("Label_17");
        label->setText(fmt::format("(+{})", Tool::attributeText(added)));
        label->setVisible(added != 0);
    };
    show("Image_13", total.physicAttack, "physicAttack", "attackStarRatio");
    show("Image_13_0", total.physicDefense, "physicDefense", "defenseStarRatio");
    show("Image_13_1", total.hpMax, "hpMax", "hpStarRatio");
    show("Image_13_2", total.attackSpeed, "attackSpeed", "speedStarRatio");

    const GrowthPrice price = GrowthPrice::of(now);
    find<ui::Image>("Image_39")->setImage(price.icon);
    showHeld(*find<engine::Label>("Label_40"), price.held, price.price);
}

void OldNewUpStar::split(const CardData& card) {
    // At the top star panel4 takes the place of panel3, and the confirm button goes, so no further
    // raise can be sent from it.
    const bool isTop = card.serverData.star >= Constant::kMaxStar;
    find("panel4")->setVisible(isTop);
    find("panel3")->setVisible(!isTop);
    confirm_->setVisible(!isTop);
    showHeld(*find<engine::Label>("lab_count"), PlayerInfo::getSoldierSplitCount(card.serverData.tempID),
             TroopCards::starRow(card.serverData.star).integer("chipNumber"));
}

void OldNewUpStar::leftList(const CardData& card) {
    skills_->update(skillsOf(card.serverData.tempID, card.serverData.star));
}

void OldNewUpStar::raise() {
    // The exchange sets the lock and returns its earlier value, so a press during a request ends
    // here.
    if (std::exchange(saftLock_, true)) return;
    HelpLogic::sendNewMsg(WeakGuide::StarUp);
    NetworkManager::sendPack(
        this, UpStarRequest{.soldierID = id_},
        [this](const UpStarRequest::Reply& reply) {
            // The lock opens on any reply, even one that refuses the raise; otherwise the button
            // would stay dead.
            saftLock_ = false;
            if (reply.isSuc == 1) jinjieOkLayer();
        },
        [this] { saftLock_ = false; });
}

void OldNewUpStar::jinjieOkLayer() {
    const auto card = DataManager::getDataBySoldierID(id_);
    if (!card) return;
    // The redraw waits for the success layer to be removed, and then a moment longer, before it
    // reads the card again.
    showStarSuccess(*card)->removeCallBack(this, [this] { delay(kRedrawAfterSuccess, [this] { redraw(); }); });
}

}  // namespace salient
