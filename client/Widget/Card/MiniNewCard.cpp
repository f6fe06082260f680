/*
 * Draws a small card from a `CardRecord` into the layout of its kind. `updateRecord` stores type
 * and id, `updateUI` stores the record, and texts, icon and stars are then drawn from these
 * members. The visibility of the parts doubles as state: `drawTexts` passes over a hidden level,
 * occupation, count or fight value, so a slot emptied by `showAdd` needs `hideAdd` before it is
 * filled. Once switched on, a tap listener opens the detail popup for the stored id.
 */
#include "client/Widget/Card/MiniNewCard.h"

#include <algorithm>

#include "base/Error.h"
#include "client/Widget/Bar/NewStarBar.h"
#include "client/Widget/Card/CardParts.h"
#include "client/Widget/Card/CardPictures.h"
#include "client/Widget/Card/GoodsDetail.h"
#include "engine/Text/Label.h"

namespace salient {
namespace {

using Constant::TYPETAB;

struct Look {
    std::string_view layout;
    std::string_view emptyFrame;
    std::string_view plainFrame;
    std::string_view silverFrame;
    std::string_view goldFrame;
    Vec2 starBarPosition;
};

constexpr Look kMiniLook{"res/ncsui/MiniCard.json", "card/huidi.png",   "card/kuang02.png",
                         "card/kuang04.png",        "card/kuang07.png", {46, 17}};
constexpr Look kGoodsLook{"res/ncsui/GoodsCard.json", "card/huidi2.png",   "card/kuang.png",
                          "card/kuang004.png",        "card/kuang007.png", {42, 6}};

constexpr int kStarBarZ = 2;
constexpr int kStarBarTag = 100;
/// From this star on a card has a silver frame and shines.
constexpr int kShiningStar = 4;

/// How large an icon is against the height of its window. Portraits are larger than it, and hang from its top.
constexpr float kIconShare = 0.92f;
constexpr float kTroopShare = 1.15f;
constexpr float kCommanderShare = 1.55f;

const Look& lookOf(CardKind kind) {
    base::require(kind == MINICARD_TYPE || kind == GOODSCARD_TYPE, "未定义卡牌类型，或卡牌类型不正确");
    return kind == MINICARD_TYPE ? kMiniLook : kGoodsLook;
}

}  // namespace

MiniNewCard::MiniNewCard(CardKind kind) : kind_(kind) {
    CardParts::adoptLayout(*this, lookOf(kind).layout);
    setCascadeOpacity(true);
    setCascadeColor(true);
    bg_ = child<ui::Image>("Image_1");
    ground_ = find<ui::Image>("panel_cut/Image_2");
    starBar_ = bg_->add(std::make_unique<NewStarBar>(), kStarBarZ, kStarBarTag);
    starBar_->setName(std::string(kStars));
    starBar_->setPosition(lookOf(kind).starBarPosition);
}

void MiniNewCard::setShown(std::string_view part, bool shown) {
    // A part that the card lacks is passed over, such as the shine before `drawStar` has made it.
    if (Node* node = bg_->tryChild(part)) node->setVisible(shown);
}

void MiniNewCard::setAllShown(bool shown) {
    for (const std::string_view part : {kLevel, kOccupation, kFight, kCount, kStars, kName, kLight})
        setShown(part, shown);
}

bool MiniNewCard::shows(std::string_view part) const {
    const Node* node = bg_->tryChild(part);
    return node && node->isVisible();
}

void MiniNewCard::showClick() {
    // The highlight hangs on the card itself, not on the body, so `showAll` and `hideAll` do not
    // reach it.
    child("Image_10")->setVisible(true);
}

void MiniNewCard::hideClick() {
    child("Image_10")->setVisible(false);
}

void MiniNewCard::IsShowYellowBack(bool shown) {
    child("Image_11")->setVisible(shown);
}

void MiniNewCard::setLevelLabel(std::string text) {
    bg_->find<engine::Label>("Label_4")->setText(std::move(text));
}

void MiniNewCard::showAdd(std::string_view picture) {
    id_ = 0;
    data_.reset();
    hideAll();
    ground_->setVisible(false);
    bg_->setImage(lookOf(kind_).emptyFrame);
    auto* sign = bg_->child<ui::Image>("Image_9");
    sign->setImage(picture);
    // With an empty name the sign stays hidden, and `isAdd` is false although the slot is empty.
    sign->setVisible(!picture.empty());
}

void MiniNewCard::hideAdd() {
    showAll();
    ground_->setVisible(true);
    bg_->setImage(lookOf(kind_).plainFrame);
    bg_->child("Image_9")->setVisible(false);
}

bool MiniNewCard::isAdd() const {
    return shows("Image_9");
}

void MiniNewCard::updateRecord(TYPETAB type, int id, CardRecord record) {
    type_ = type;
    id_ = id;
    updateUI(std::move(record));
}

void MiniNewCard::updateUI(CardRecord record) {
    data_ = std::move(record);
    drawTexts();
    drawIcon();
    drawStar();
}

// A hidden part keeps its old contents, and showing it later does not refresh them. The name is
// the exception: it is written even while hidden.
void MiniNewCard::drawTexts() {
    if (auto* name = bg_->tryChild<engine::Label>(kName)) name->setText(data_->name);
    if (shows(kLevel)) {
        const bool isFragment = type_ == TYPETAB::SUIPIAN;
        bg_->child<ui::Image>(kLevel)->setImage(isFragment ? "icon/suipian.png" : "icon/dengjixingxing.png");
        bg_->find("Label_4")->setVisible(!isFragment);
        setLevelLabel(data_->level);
    }
    if (shows(kOccupation))
        bg_->find<ui::Image>("Image_7")->setImage(CardPictures::occupationMark(data_->occupation()));
    if (shows(kCount)) bg_->find<engine::Label>("Label_32")->setText(std::to_string(data_->count));
    if (shows(kFight)) {
        bg_->find<engine::Label>("Label_18")->setText(data_->fight ? std::to_string(*data_->fight) : "");
        bg_->child<ui::Image>(kFight)->setImage(data_->fight ? "card/fight_plate.png" : "");
    }
}

void MiniNewCard::drawIcon() {
    ground_->setImage(data_->backName);
    auto* icon = ground_->child<ui::Image>("Image_19");
    const Size window = ground_->size();
    if (CardLookup::isGoods(type_) || type_ == TYPETAB::SKILL) {
        // A skill's picture is square and brings its own ground, which covers the card's.
        const bool isSkill = type_ == TYPETAB::SKILL;
        // A window of 80 by 60 gives goods a box of 73.6 by 55.2 and a skill one of 80 by 80,
        // which reaches 10 points past the top and the bottom.
        CardParts::fitIcon(*icon, data_->iconName, isSkill ? Size{window.width, window.width} : window * kIconShare);
        icon->setY(window.height / 2);
        return;
    }
    // In a window of 80 by 60 a troop gets a side of min(80, 69) = 69 and a commander one of 93.
    // Their centres lie at 25.5 and 13.5, so both top edges meet the window's at 60 and the excess
    // hangs below.
    const float height = type_ == TYPETAB::ZHIHUIGUAN ? window.height * kCommanderShare
                                                      : std::min(window.width, window.height * kTroopShare);
    CardParts::fitIcon(*icon, data_->iconName, {height, height});
    icon->setY(window.height - height / 2);
}

void MiniNewCard::drawStar() {
    const int star = std::min(data_->star, Constant::kMaxStar);
    // Unlike the texts, the star bar and the shine have their visibility set anew here, so an
    // earlier `hideStar` or `hideLight` does not last.
    starBar_->setVisible(star > 0 && type_ != TYPETAB::SUIPIAN);
    if (starBar_->isVisible()) starBar_->updateStar(star);

    const bool shines = star >= kShiningStar;
    if (shines && !light_) {
        light_ = bg_->add(std::make_unique<engine::Skeleton>("res/ui_animation/sweep_light.json"), -1);
        light_->setName(std::string(kLight));
        light_->setPosition(bg_->size().center());
        // It is drawn for the square card.
        light_->setScaleY(bg_->height() / bg_->width());
    }
    setShown(kLight, shines);
    // The animation is named by the star number, such as "4", and restarts only when that changes,
    // so a redraw does not make it jump. `shines` is asked first because `light_` is null until
    // the card has shone once.
    if (const std::string light = std::to_string(star); shines && light_->animation() != light) {
        light_->setAnimation(light, true);
    }

    const Look& look = lookOf(kind_);
    // Star 0 keeps the frame that is there, which after `hideAdd` is the plain one.
    if (star != 0)
        bg_->setImage(star == Constant::kMaxStar ? look.goldFrame : shines ? look.silverFrame : look.plainFrame);
}

void MiniNewCard::showClickTips(bool enabled) {
    // The earlier listener goes first, so that switching on twice does not open two popups.
    // `localNode_` is read when the tap comes, so it may be set later, and the point where the
    // touch began decides.
    tap_.cancel();
    if (!enabled) return;
    tap_ = CardParts::listenForTap(*bg_, CardParts::Axis::Vertical, [this](const Touch& touch) {
        if (!localNode_ || localNode_->hitTest(touch.start)) openDetail();
    });
}

void MiniNewCard::openDetail() const {
    if (id_ != 0) GoodsDetail::open(id_, type_, isEquiped, GoodsDetail::beside(worldPosition(), bg_->size()));
}

}  // namespace salient
