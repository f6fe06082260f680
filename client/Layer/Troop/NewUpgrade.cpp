/*
 * Shows a card at its present stage beside the same card one stage on, with the price between
 * them, and sends the request to advance. redraw() draws both sides with showStage() and the cost
 * with showPrice(), from the card as it is now. advance() sets saftLock_, which blocks further
 * taps and the redraws that PlayerInfo sets off; unlock() lifts it and redraws. After a success
 * the arrow's animation comes first, then unlock(), then the success display from celebrate().
 */
#include "client/Layer/Troop/NewUpgrade.h"

#include "client/Global/CardRows.h"
#include "client/Global/HelpLogic.h"
#include "client/Global/PlayerInfo.h"
#include "client/Layer/Troop/GrowthPrice.h"
#include "client/Layer/Troop/GrowthSuccess.h"
#include "client/Layer/Troop/TroopCards.h"
#include "client/Layer/Troop/TroopFigure.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Bar/NewStarBar.h"
#include "client/Widget/Card/CardManager.h"
#include "client/Widget/Card/CardPictures.h"
#include "client/Widget/Guide/GuideHost.h"
#include "client/Widget/MainButton.h"
#include "client/Widget/Popup/CoverLayerManager.h"
#include "client/Widget/SkeletonPlayer.h"
#include "client/Widget/csh.h"
#include "common/Data/AdvancePrice.h"
#include "common/Data/DataManager.h"

namespace salient {
namespace {

// The last stage. The right-hand side is clamped to it, and reaching it disables the button.
constexpr int kTopStage = 7;
constexpr MainButton::CaptionColors kConfirmColors{{83, 131, 11}, {111, 111, 111}};
constexpr Vec2 kStagePlace{106, 30};
constexpr int kStageStarsTag = 11;

}  // namespace

NewUpgrade::NewUpgrade() {
    setSize(add(csh::createNormal("res/ncsui/UpStar.json"))->size());
    find("root")->setVisible(false);
    find<ui::Button>("btn_close")->onTap([this] { CoverLayerManager::close(this); });
    confirm_ = find<ui::Button>("btn_confirm");
    confirm_->onTap([this] { advance(); });
    arrow_ = find("Panel_5")->emplace<SkeletonPlayer>("res/ui_animation/jinjie.json");
    arrow_->Play("arrow", true);
    // Sides are numbered from 1 in the layout's node names but from 0 in materials_, hence the
    // side - 1 below.
    for (int side : {1, 2}) {
        Node* holder = find(fmt::format("img_{}/stars", side));
        holder->add(std::make_unique<NewStarBar>(NewStarBar::Family::Large), {}, kStageStarsTag);
        CardManager* card = find(fmt::format("bg_3/bg{}/card", side))->emplace<CardManager>(GOODSCARD_TYPE);
        card->showClickTips();
        materials_[static_cast<std::size_t>(side - 1)] = card;
    }
    PlayerInfo::keepShown(this, [this] {
        if (!saftLock_) redraw();
    });
}

void NewUpgrade::update(Id soldierID) {
    id_ = soldierID;
    find("root")->setVisible(true);
    redraw();
}

void NewUpgrade::redraw() {
    const std::optional<CardData> card = DataManager::getDataBySoldierID(id_);
    if (!card) return;
    const int stage = card->serverData.jieDuan;
    const bool isTop = stage >= kTopStage;
    // At stage 6 the sides show 6 and 7. At stage 7 both show 7, and no row for a stage 8 is ever
    // asked for.
    const int next = std::min(stage + 1, kTopStage);
    showStage(1, *card, stage, isTop);
    showStage(2, *card, next, isTop);
    // The price is taken from the row of the stage to be reached, so going from 2 to 3 reads row
    // 3.
    showPrice(TroopCards::stageRow(card->occupation(), next), isTop);

    // Only the top stage disables the button. Missing money or materials show in the price labels,
    // and a request that is turned down ends in unlock().
    MainButton::setUsable(*confirm_, confirm_->caption(), !isTop, kConfirmColors);
    arrow_->setVisible(!isTop);
    find("bg_2/figure")->setVisible(!isTop);
    find("max")->setVisible(isTop);
}

void NewUpgrade::showStage(int side, const CardData& card, int jieDuan, bool isTop) {
    // Works on a copy with the stage replaced, so that the figure can be drawn at a stage the card
    // has not reached. Level and star stay those of the real card.
    SoldierSnap shown = card.serverData;
    shown.jieDuan = jieDuan;
    showTroopFigure(*find(fmt::format("bg_{}/figure", side)), shown, kStagePlace);
    find<engine::Label>(fmt::format("panel_{}/lab_txt", side))
        ->setText(DataManager::getSoldierJieDuanFusion(shown.tempID, jieDuan)->text("jieDuanName"));
    find<ui::Image>(fmt::format("panel_{}/img_icon_1", side))
        ->setImage(CardPictures::occupationIcon(card.occupation()));
    // Below the top, the level stands against the cap of this side's stage, so the two sides
    // differ in the second number; at the top there is just the level.
    find<engine::Label>(fmt::format("img_{}/lab_level", side))
        ->setText(isTop ? std::to_string(shown.level)
                        : fmt::format("{}/{}", shown.level, TroopCards::levelCap(card.occupation(), jieDuan)));
    find(fmt::format("img_{}/stars", side))->child<NewStarBar>(kStageStarsTag)->updateStar(shown.star);
}

void NewUpgrade::showPrice(const Row& stage, bool isTop) {
    const GrowthPrice price = GrowthPrice::of(stage);
    auto* currency = find<ui::Image>("bg_3/Image_33");
    currency->setImage(price.icon);
    currency->setVisible(!isTop);
    auto* money = find<engine::Label>("Label_35");
    showHeld(*money, price.held, price.price);
    money->setVisible(!isTop);
    find("bg_3/done")->setVisible(isTop);

    const std::vector<Material> needed = Tool::advanceMaterials(stage);
    for (std::size_t i = 0; i < materials_.size(); ++i) {
        Node* slot = find(fmt::format("bg_3/bg{}", i + 1));
        // A stage may need fewer materials than there are slots. With one material, slot 0 is
        // shown and slot 1 hidden, and the continue below keeps needed[1] from being read.
        slot->setVisible(i < needed.size());
        if (!slot->isVisible()) continue;
        materials_[i]->resetData(Constant::TYPETAB::GOODS, needed[i].id, needed[i].num);
        // The card's own number is hidden because lab_num shows the amount held against the amount
        // needed.
        materials_[i]->hideNum();
        auto* count = slot->find<engine::Label>("lab_num");
        showHeld(*count, PlayerInfo::getBagItemCountByID(needed[i].id), needed[i].num);
        count->setVisible(!isTop);
    }
}

void NewUpgrade::unlock() {
    // The lock opens before the redraw, which brings in what was held back. A refused reply, a
    // failed request and the end of the animation all lead here; a path that missed it would leave
    // the button without effect.
    saftLock_ = false;
    redraw();
}

void NewUpgrade::advance() {
    // Takes the lock and tests its old value in one step, so a second tap before the answer sends
    // no second request.
    if (std::exchange(saftLock_, true)) return;
    NetworkManager::sendPack(
        this, RunJinJieRequest{.soldierID = id_},
        [this](const RunJinJieRequest::Reply& reply) {
            if (reply.isSuccess != 1) return unlock();
            // Plays once and then returns to the looping arrow. The lock holds until the end, so
            // the sides change only after the animation.
            arrow_->Play("levelup", false, [this] {
                arrow_->Play("arrow", true);
                unlock();
                celebrate();
            });
        },
        [this] { unlock(); });
    HelpLogic::sendNewMsg(WeakGuide::Advance);
    GuideHost::layer().hideHelpLayer();
}

// Expects to run after the advance: the stage read here is the new one, and stage - 1 is the one
// just left. At stage 4 the labels show the level against the caps of stages 3 and 4.
void NewUpgrade::celebrate() {
    const std::optional<CardData> card = DataManager::getDataBySoldierID(id_);
    if (!card) return;
    const int stage = card->serverData.jieDuan;
    // The stage is raised to at least 1 for the lookup, so for a card now at stage 1 the former
    // stage 0 takes the cap of stage 1.
    const auto levelOf = [&](int jieDuan) {
        return fmt::format("{}/{}", card->serverData.level,
                           TroopCards::levelCap(card->occupation(), std::max(jieDuan, 1)));
    };
    std::unique_ptr<Node> caps = csh::createNormal("res/ncsui/up_jieduan_panel.json");
    caps->find<engine::Label>("Label_8")->setText(levelOf(stage - 1));
    caps->find<engine::Label>("Label_9")->setText(levelOf(stage));
    showGrowthSuccess(*card, "进阶成功", std::move(caps));
}

}  // namespace salient
