/*
 * Fills a popup with the details of one troop card, in two modes. An id names a card of the
 * player's, which refresh() looks up again whenever PlayerInfo calls back; a record gives a fixed
 * picture, which refresh() leaves alone. Both modes meet in show(), which sets the figure, labels,
 * stars and equipment and then has fillSheet() rebuild the scrolling part. The two growth buttons
 * replace this popup within its host through leadTo().
 */
#include "client/Layer/Troop/NewDetail.h"

#include "client/Com/Routes/Troop.h"
#include "client/Global/GroupSkills.h"
#include "client/Global/PlayerInfo.h"
#include "client/Layer/Troop/FragmentBar.h"
#include "client/Layer/Troop/NewUpStar.h"
#include "client/Layer/Troop/NewUpgrade.h"
#include "client/Layer/Troop/TroopCards.h"
#include "client/Layer/Troop/TroopFigure.h"
#include "client/Widget/Bar/NewStarBar.h"
#include "client/Widget/Card/CardPictures.h"
#include "client/Widget/Card/RangePictures.h"
#include "client/Widget/Card/SkillBlock.h"
#include "client/Widget/Card/TroopSheet.h"
#include "client/Widget/Popup/CoverLayerManager.h"
#include "client/Widget/csh.h"

namespace salient {
namespace {

constexpr Vec2 kFigurePlace{106, 40};
constexpr float kCounterHeight = 34;
constexpr float kRangeHeight = 88;
// Goes with kPatternScale: the pattern is scaled before it is placed with this height, so a change
// to one calls for a look at the other.
constexpr float kPatternHeight = 104;
constexpr float kPatternScale = 0.85f;
constexpr float kSkillHeight = 90;

std::unique_ptr<Node> counterLine(Occupation occupation) {
    std::unique_ptr<Node> line = csh::createNormal("res/ncsui/TroopCounter.json");
    line->find<engine::Label>("name")->setText(TroopCards::beatenArm(occupation));
    return line;
}

}  // namespace

NewDetail* NewDetail::open() {
    auto* host = CoverLayerManager::create();
    host->setOutTouchEnabled(false);
    return host->setCurrentBg(std::make_unique<NewDetail>());
}

void Routes::openForeignCard(const SoldierSnap& card) {
    NewDetail::open()->update(card);
}

NewDetail::NewDetail() {
    // The layout has to be added first, because the find() calls below look for its nodes.
    setSize(add(csh::createNormal("res/ncsui/Property.json"))->size());
    places_.emplace(*this);
    for (int part = 0; part < Constant::kTroopEquipSlots; ++part) places_->card(part)->showClickTips();
    Node* area = find("panel_right");
    sheet_ = area->emplace<TroopSheet>(area->size());
    sheet_->setAnchor({});
    stars_ = find("stars")->emplace<NewStarBar>(NewStarBar::Family::Large);

    find<ui::Button>("btn_close")->onTap([this] { CoverLayerManager::close(this); });
    find<ui::Button>("btn_upStar")->onTap([this] { leadTo<NewUpStar>(); });
    find<ui::Button>("btn_upJieDuan")->onTap([this] { leadTo<NewUpgrade>(); });
    PlayerInfo::keepShown(this, [this] { refresh(); });
}

// Swaps this popup for another in the same host and gives that one the same card. The callback
// holds copies of the host and the id, and not this, so it does not depend on the popup that is
// being removed.
template <class Popup>
void NewDetail::leadTo() {
    auto* host = ancestor<CoverLayerManager>();
    host->removeBg([host, id = id_] { host->setCurrentBg(std::make_unique<Popup>())->update(id); });
}

void NewDetail::update(Id soldierID) {
    id_ = soldierID;
    isOwn_ = true;
    find("btn_panel")->setVisible(true);
    refresh();
}

void NewDetail::refresh() {
    // isOwn_ starts as false, so a call before the first update() shows nothing. An id that yields
    // no card leaves the last picture standing.
    const auto card = isOwn_ ? DataManager::getDataBySoldierID(id_) : std::nullopt;
    if (card) show(*card);
}

void NewDetail::update(const SoldierSnap& card) {
    id_ = card.soldierID;
    isOwn_ = false;
    find("btn_panel")->setVisible(false);
    // The lookup gets a span over this one record as its list of cards, so the card need not be
    // among the player's. The span refers to the caller's record and is needed only during the
    // call.
    if (const auto data = DataManager::getDataBySoldierID(card.soldierID, std::span(&card, 1))) show(*data);
}

void NewDetail::show(const CardData& card) {
    const SoldierSnap& snap = card.serverData;
    find<engine::Label>("lab_txt")->setText(card.fusion().text("jieDuanName"));
    find<engine::Label>("lab_level")->setText(TroopCards::levelOfCap(card));
    find<engine::Label>("lab_exp")->setText(TroopCards::expOf(snap));
    find<ui::Image>("img_icon")->setImage(CardPictures::occupationIcon(card.occupation()));
    showTroopFigure(*find("img_bg"), snap, kFigurePlace);
    stars_->updateStar(snap.star);

    // Another player's equipment is not shown.
    const SoldierSnap* own = PlayerInfo::findCard(snap.soldierID);
    places_->show(card.occupation(), own ? *own : SoldierSnap{});
    showFragments(*this, snap.tempID, snap.star);
    fillSheet(card);
}

void NewDetail::fillSheet(const CardData& card) {
    const SoldierSnap& snap = card.serverData;
    // A card under the id kNobodys has no owner whose growth could count, so its attributes come
    // from its template and star alone; other cards are computed from their whole record.
    const SoldierProperty stats =
        snap.soldierID == kNobodys ? Tool::soldierProperty(snap.tempID, snap.star) : Tool::soldierProperty(snap);
    // Remembers how far the player has scrolled from the start, because the refill may change the
    // start offset. If the start was -300 and the offset -250, scrolled is 50; with a new start of
    // -340 the sheet ends up at -290.
    const Vec2 scrolled = sheet_->offset() - sheet_->startOffset();
    sheet_->clear();
    sheet_->place(counterLine(card.occupation()), kCounterHeight);
    sheet_->heading("基本属性");
    sheet_->attribute("血量", stats.white.hpMax, stats.green.hpMax);
    sheet_->attribute("攻击", stats.white.physicAttack, stats.green.physicAttack);
    sheet_->attribute("防御", stats.white.physicDefense, stats.green.physicDefense);
    sheet_->attribute("速度", stats.white.attackSpeed, stats.green.attackSpeed);
    sheet_->fieldAttributes(card);

    sheet_->heading("战棋攻击范围");
    sheet_->place(RangePictures::onMap(*card.soldier), kRangeHeight);
    sheet_->heading("战斗攻击范围");
    auto pattern = RangePictures::inBattle(AttackMode{card.soldier->integer("actionWay")});
    pattern->setScale(kPatternScale);
    sheet_->place(std::move(pattern), kPatternHeight);

    if (const Row* skill = TroopCards::activeSkill(snap)) {
        auto block = std::make_unique<SkillBlock>();
        block->showSkill(*skill);
        sheet_->place(std::move(block), kSkillHeight);
    }
    sheet_->heading("组合技能");
    // Rows must match both the card's template and its present star, so a card that gains a star
    // gets its blocks from other rows. Without a match the heading stands alone.
    for (const Row* row : DataManager::getDataTableByTowKeys("GroupSkillTemp", "benefitSoldier", snap.tempID,
                                                             "starSoldier", snap.star)) {
        auto block = std::make_unique<SkillBlock>();
        block->showCombination(*row);
        sheet_->place(std::move(block), kSkillHeight);
    }
    sheet_->setOffset(sheet_->startOffset() + scrolled);
}

}  // namespace salient
