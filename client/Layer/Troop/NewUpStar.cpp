/*
 * Shows what the next star of a card costs and brings, and sends the request for it. update() sets
 * the card, and redraw() reads it afresh and fills the price, attributes, skill and combination
 * parts, each of which has its own look for the top star. raise() sets isRaising_, which holds
 * back the redraws that PlayerInfo sets off, until settle() clears it and redraws. starLv_
 * therefore stays at the old star while the request and its animation run, and the animation's
 * name is built on that.
 */
#include "client/Layer/Troop/NewUpStar.h"

#include "client/Global/CardRows.h"
#include "client/Global/HelpLogic.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/Troops.h"
#include "client/Layer/Troop/GrowthPrice.h"
#include "client/Layer/Troop/GrowthSuccess.h"
#include "client/Layer/Troop/TroopCards.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/BaseRichText.h"
#include "client/Widget/Card/Benefits.h"
#include "client/Widget/Card/CardPictures.h"
#include "client/Widget/Guide/GuideHost.h"
#include "client/Widget/MainButton.h"
#include "client/Widget/Popup/CoverLayerManager.h"
#include "client/Widget/SkeletonPlayer.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "common/Data/Tool.h"

namespace salient {
namespace {

constexpr MainButton::CaptionColors kButtonColors{{85, 130, 13}, {122, 122, 122}};
constexpr float kSkillTextSize = 13;

void setShown(Node& parent, std::initializer_list<const char*> names, bool visible) {
    for (const char* name : names) parent.find(name)->setVisible(visible);
}

}  // namespace

NewUpStar::NewUpStar() {
    setSize(add(csh::createNormal("res/ncsui/upArmyRank.json"))->size());
    find("bg")->setVisible(false);
    find<ui::Button>("closeBtn")->onTap([this] { CoverLayerManager::close(this); });
    upBtn_ = find<ui::Button>("upBtn");
    upBtn_->onTap([this] { raise(); });
    stars_ = find("rankBg/stars")->emplace<SkeletonPlayer>("res/ui_animation/star_level.json");
    // The layout's text node serves as a place marker: the rich text is added under the same
    // parent, centred on the marker's bounds and with its size.
    const Node* place = find("skillPanel/text");
    skillText_ = place->parent()->add(BaseRichText::create(
        "", "",
        {.pos = place->bounds().center(), .size = place->size(), .defColor = COLOR_WHITE, .fontSize = kSkillTextSize}));
    PlayerInfo::keepShown(this, [this] {
        if (!isRaising_) redraw();
    });
}

void NewUpStar::update(Id soldierID) {
    id_ = soldierID;
    find("bg")->setVisible(true);
    redraw();
}

void NewUpStar::redraw() {
    const std::optional<CardData> card = DataManager::getDataBySoldierID(id_);
    // Without a card the popup stays as it was drawn last, starLv_ included.
    if (!card) return;
    starLv_ = card->serverData.star;
    const bool isTop = starLv_ >= Constant::kMaxStar;
    // showPrice() must stand first in the condition: it also draws the price panel, and behind a
    // false !isTop it would be skipped, leaving the top star without its label.
    enableButton(showPrice(*card, isTop) && !isTop);
    showAttributes(*card, isTop);
    showSkill(*card, isTop);
    showCombination(*card, isTop);
}

bool NewUpStar::showPrice(const CardData& card, bool isTop) {
    Node& panel = *find("needPanel");
    panel.find("maxLabel")->setVisible(isTop);
    setShown(panel,
             {"costTitleLabel", "costIcon", "curCostLabel", "needCostLabel", "splitTitleLabel", "splitIcon",
              "curSplitLabel", "needSplit"},
             !isTop);
    if (isTop) return false;

    // The price of a promotion stands in the row of the star the card has now, while the gains
    // below are looked up under the next one: from star 3 to 4, the price is in row 3 and the
    // bonus in row 4.
    const Row& row = TroopCards::starRow(starLv_);
    const GrowthPrice price = GrowthPrice::of(row);
    panel.find<ui::Image>("costIcon")->setImage(price.icon);
    showHeld(*panel.find<engine::Label>("curCostLabel"), *panel.find<engine::Label>("needCostLabel"), price.held,
             price.price);
    const int fragments = PlayerInfo::getSoldierSplitCount(card.serverData.tempID);
    const int needed = row.integer("chipNumber");
    showHeld(*panel.find<engine::Label>("curSplitLabel"), *panel.find<engine::Label>("needSplit"), fragments, needed);
    // Both the currency and the fragments must suffice. With 20 fragments needed, 20 are enough
    // and 19 leave the button disabled.
    return price.isMet() && fragments >= needed;
}

void NewUpStar::enableButton(bool enabled) {
    MainButton::setUsable(*upBtn_, upBtn_->caption(), enabled, kButtonColors);
}

void NewUpStar::showAttributes(const CardData& card, bool isTop) {
    Node& panel = *find("propertyPanel");
    panel.find("maxSprite")->setVisible(isTop);
    stars_->setVisible(!isTop);
    const std::string idle = fmt::format("star{}_idle", starLv_);
    // Starts the loop only if another animation is set, since redraw() runs often and would
    // otherwise keep throwing it back to its beginning. After a promotion to star 4 the last
    // animation is star4, not star4_idle, so the new loop starts here.
    if (!isTop && stars_->animation() != idle) stars_->Play(idle, true);

    const MainStats now = Tool::soldierProperty(id_).total();
    // At the top star the bonus is all zeros, and show() hides each bonus label whose value is 0.
    // Below it, an attribute that the next star does not raise loses its label in the same way.
    const MainStats added = isTop ? MainStats{} : starBonus(card.occupation(), starLv_ + 1);
    const auto show = [&](const char* name, double value, double bonus) {
        Node& line = *panel.find(name);
        line.find<engine::Label>("label2")->setText(Tool::attributeText(value));
        auto* label = line.find<engine::Label>("label3");
        label->setText("+" + Tool::attributeText(bonus));
        label->setVisible(bonus != 0);
    };
    show("attackBg", now.physicAttack, added.physicAttack);
    show("hpBg", now.hpMax, added.hpMax);
    show("defenseBg", now.physicDefense, added.physicDefense);
    show("speedBg", now.attackSpeed, added.attackSpeed);
}

void NewUpStar::showSkill(const CardData& card, bool isTop) {
    // Describes the skill as it will be after the promotion: a card at star 2 shows the row for
    // star 3. At the top star there is no next row to ask for, so the present one is shown. The
    // row is required, so the table needs one for each star that can be asked for.
    const Row& known = DataManager::requireItem("StarLevelSkillIDsTemp", "tempID", card.serverData.tempID, "starLevel",
                                                isTop ? starLv_ : starLv_ + 1);
    const Row& skill = DataManager::requireItem("SkillTemp", "tempID", known.text("starLevelSkillIDs"));
    Node& panel = *find("skillPanel");
    skillText_->setString(skill.text("skillDesc"), skill.text("number"));
    panel.find<ui::Image>("fg")->setImage(fmt::format("{}{}", CardPictures::kSkillFolder, skill.text("img")));
    panel.find<engine::Label>("namelabel")->setText(skill.text("name"));
    panel.find<engine::Label>("lvLabel1")->setText(fmt::format("lv {}", starLv_));
    panel.find("lvLabel2")->setVisible(!isTop);
    panel.find<engine::Label>("starBg/label")->setText(std::to_string(starLv_));
}

void NewUpStar::showCombination(const CardData& card, bool isTop) {
    // Finds the combination skill that the very next star unlocks. Null has two causes, the top
    // star or a star that unlocks nothing, and the label below tells them apart.
    const Row* skill = isTop ? nullptr
                             : DataManager::getDataItemByTwoKey("GroupSkillTemp", "benefitSoldier",
                                                                card.serverData.tempID, "unlockStar", starLv_ + 1);
    Node& panel = *find("commanderSkillPanel");
    setShown(
        panel,
        {"childBg", "lockSprite", "unLockTipsSprite1", "unLockTipsSprite2", "unLockTipsSprite3", "unLockTitleLabel"},
        skill != nullptr);
    auto* noSkill = panel.find<engine::Label>("noUnLockTipsLabel");
    noSkill->setVisible(!skill);
    noSkill->setText(isTop ? "组合技能已全部解锁" : "下一军衔没有新的组合技能");
    // Everything below needs the row; the nodes it would fill are mostly hidden by now.
    if (!skill) return;
    panel.find<ui::Image>("unLockTipsSprite2")->setImage(fmt::format("title/number{}.png", starLv_ + 1));
    showBenefits(panel, *skill);
    panel.find<ui::Image>("fg")->setImage(fmt::format("{}{}.png", CardPictures::kSkillFolder, skill->text("img")));
    panel.find<engine::Label>("namelabel")->setText(skill->text("skillName"));
}

// The flag goes first and the redraw follows, which catches up on changes held back meanwhile and
// sets the button again. A refused reply, a failed request and the end of the animation all have
// to come through here, or the popup would stay frozen with its button disabled.
void NewUpStar::settle() {
    isRaising_ = false;
    redraw();
}

void NewUpStar::raise() {
    // Until the popup is redrawn it shows the price of this star, not of the next.
    isRaising_ = true;
    enableButton(false);
    HelpLogic::sendNewMsg(WeakGuide::StarUp);
    NetworkManager::sendPack(
        this, UpStarRequest{.soldierID = id_},
        [this](const UpStarRequest::Reply& reply) {
            if (reply.isSuc != 1) return settle();
            // starLv_ is still the old star here, so a card going from 3 to 4 plays star4. A
            // redraw before this point would make the name one too high.
            stars_->Play(fmt::format("star{}", starLv_ + 1), false, [this] {
                // Settling first puts the new star into the popup before the success display
                // opens. The card is read again for that display, as it has changed since the tap.
                settle();
                if (const std::optional<CardData> card = DataManager::getDataBySoldierID(id_)) showStarSuccess(*card);
            });
        },
        [this] { settle(); });
    // Runs as soon as the request is sent, without waiting for the reply.
    GuideHost::layer().hideHelpLayer();
}

}  // namespace salient
