/*
 * Runs a panel with two faces, a two-column list of offers and a set of text pages for the VIP
 * levels, with a progress bar that belongs to both. Two separate requests feed it: one brings the
 * offers and builds the list when they first arrive, the other brings the level and the sum paid.
 * Either may be answered first, so code that touches the list must allow for its absence. `state_`
 * says which face is up, and `changeData` makes the nodes agree with it.
 */
#include "client/Layer/Vip/VipLayer.h"

#include <algorithm>

#include "client/Com/Config.h"
#include "client/Com/Routes/Vip.h"
#include "client/Global/PlayerInfo.h"
#include "client/Layer/Vip/RechargeManager.h"
#include "client/Widget/Card/CardParts.h"
#include "client/Widget/Factories.h"
#include "client/Widget/List/PointCount.h"
#include "client/Widget/Popup/CoverLayerManager.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "common/Data/PayOffers.h"
#include "engine/Skeleton/Skeleton.h"
#include "engine/UI/LoadingBar.h"
#include "engine/UI/PageView.h"

namespace salient {
namespace {

// Also the number of pages and of dots, so the table must hold a row for each level from 1 up to
// this.
constexpr int kHighestLevel = 12;
constexpr int kGlitterZ = 3;

constexpr Size kListSize{610, 232};
constexpr Vec2 kListPlace{35, 28};
constexpr Vec2 kScrollBarPlace{25, 28};
constexpr float kRowHeight = 110;
constexpr float kCellPitch = 340;

constexpr Size kPageSize{500, 200};
constexpr Vec2 kPagePlace{90, 46};
constexpr float kPageTextSize = 15;
constexpr Color kPageTextColor = Color::rgb(0x3a2a16);
constexpr float kDotPitch = 25;
constexpr Vec2 kDotsPlace{202, 38};

constexpr float kGap = 2;

const Row& rowOf(int level) {
    return DataManager::requireItem("VipTemp", "vip", level);
}

std::string levelImage(int level) {
    return fmt::format("number/vip_{}.png", level);
}

// The `doubleDesc` text is used only while `show` is not 1 and the text is not empty; in all other
// cases `extraDesc` stands in.
const std::string& textOf(const PaySnap& offer) {
    return offer.show == 1 || offer.doubleDesc.empty() ? offer.extraDesc : offer.doubleDesc;
}

void tapOffer(const PaySnap& offer) {
    // With charging switched off a tap ends in a message, and no order is asked for.
    if (Config::charge) {
        RechargeManager::inputMoney(offer);
    } else {
        ShowText::createAndRun("暂未开放");
    }
}

}  // namespace

void Routes::openVip() {
    auto* host = CoverLayerManager::create();
    host->setOutTouchEnabled(false);
    auto panel = std::make_unique<VipLayer>();
    // The reference is taken before the panel is moved into its host. It is tested when the
    // callback runs, since the panel may have been closed by then.
    const auto shown = [layer = Ref(panel.get())] {
        if (layer) layer->netRequest(Wait::AtOnce);
    };
    host->setCurrentBg(std::move(panel), shown);
}

VipLayer::VipLayer() {
    setAnchor(Anchor::Center);
    CardParts::adoptLayout(*this, "res/ncsui/vipNode.json");
    bg_ = child("bg");
    auto* glitter = add(std::make_unique<engine::Skeleton>("res/ui_animation/charge.json"), kGlitterZ);
    glitter->setPosition(size().center());
    glitter->setAnimation("animation", true);
    buildPages();

    find<ui::Button>("detailBg/button")->onTap([this] {
        // The mode is flipped here because `changeData` only shows the mode it is given and does
        // not store it.
        state_ = state_ == Mode::Offers ? Mode::Privileges : Mode::Offers;
        changeData(state_);
    });
    find<ui::Button>("closeBtn")->onTap([this] { CoverLayerManager::close(this); });
    // Has to follow `buildPages`, as it uses the page view and the dots made there.
    changeData(state_);
}

void VipLayer::buildPages() {
    vipPageView_ = bg_->emplace<ui::PageView>(kPageSize);
    vipPageView_->setPosition(kPagePlace);
    // Pages are added in order of level, so the page at index 0 holds level 1 and the one at index
    // 11 holds level 12.
    for (int level = 1; level <= kHighestLevel; ++level) {
        auto page = std::make_unique<Node>();
        page->setSize(kPageSize);
        page->add(Label::create({.text = rowOf(level).text("words"),
                                 .fontSize = kPageTextSize,
                                 .color = kPageTextColor,
                                 .pos = {0, kPageSize.height},
                                 .ap = AnchorPoint::LeftTop}));
        vipPageView_->addPage(std::move(page));
    }
    // The page view counts from 0 while `turned` takes a level, hence the step of one.
    vipPageView_->onTurn([this](int page) { turned(page + 1); });
    countSprite_ = bg_->emplace<PointCount>(
        PointCountOptions{.curPoint = vipLevel_, .maxPoint = kHighestLevel, .magin = kDotPitch});
    countSprite_->setPosition(kDotsPlace);
}

void VipLayer::turned(int page) {
    countSprite_->setCurPoint(page);
    bg_->find<engine::Label>("vipTitle")->setText(fmt::format("VIP{}等级特权", page));
}

// The privilege pages begin at level 1, so a player of level 0 is shown that page, and a level
// above the highest would show the last.
int VipLayer::firstPage() const {
    return std::clamp(vipLevel_, 1, kHighestLevel);
}

void VipLayer::onEnter() {
    listeners_.onAny(
        this,
        [this] {
            resetVipData(PlayerInfo::state.player.vipLevel, PlayerInfo::state.player.sumCharge);
            // What the first purchase adds is on offer only once. The event also follows a new connection.
            netRequest(Wait::None);
        },
        Constant::Event::NET_VIP_UPDATE);
    // Asked on each entry; until the reply comes the panel keeps the level it has. A refused reply
    // changes nothing.
    getDataFromServer();
}

void VipLayer::getDataFromServer() {
    NetworkManager::sendPack(this, VipInforRequest{}, Wait::None, [this](const VipInforRequest::Reply& reply) {
        if (!reply.refused) resetVipData(reply.vipLevel, reply.payTotal);
    });
}

// Brings the bar, the level numbers and the line about the missing sum up to date. Both the
// server's reply and the update event end here.
void VipLayer::resetVipData(int vipLevel, int payTotal) {
    // The new level is stored before `changeData` runs, because that picks its page from
    // `vipLevel_`.
    const bool isNews = std::exchange(vipLevel_, vipLevel) != vipLevel;
    payTotal = std::max(payTotal, 0);
    // Else the player goes on reading where he is.
    if (isNews && state_ == Mode::Privileges) changeData(state_);
    // Capped so that the highest level looks up its own row instead of one past the end.
    const int next = std::min(vipLevel + 1, kHighestLevel);
    const int base = rowOf(vipLevel).integer("payGold");
    const int target = rowOf(next).integer("payGold");
    const bool isHighest = vipLevel >= kHighestLevel;

    const Node& detail = *find("detailBg");
    detail.find<ui::Image>("leftNumber")->setImage(levelImage(vipLevel));
    detail.find<ui::Image>("rightNumber")->setImage(levelImage(next));
    detail.find<engine::Label>("barLabel")->setText(fmt::format("{}/{}", isHighest ? target : payTotal, target));
    // At the highest level there is nothing to divide by.
    detail.find<ui::LoadingBar>("barFg")->setPercent(isHighest ? 100 : 100.0 * (payTotal - base) / (target - base));

    auto* lacking = detail.find<engine::Label>("label1");
    lacking->setText(fmt::format("再充值{}", target - payTotal));
    Node* gem = detail.find("gemIcon");
    // The gem and the second label are lined up after the text, whose width changes with the
    // number, so the text has to be set first.
    gem->setX(lacking->bounds().right() + kGap + gem->width() / 2);
    detail.find("label2")->setX(gem->bounds().right() + kGap);
    for (const char* name : {"label1", "gemIcon", "label2", "rightVipIcon", "rightNumber"}) {
        detail.find(name)->setVisible(!isHighest);
    }
}

void VipLayer::changeData(Mode mode) {
    const bool showsOffers = mode == Mode::Offers;
    // The list is missing until the offers have come; `updateCZList` then sets its visibility from
    // `state_`.
    if (itemView_) itemView_->setVisible(showsOffers);
    bg_->find("centerSprite")->setVisible(showsOffers);
    for (const char* name : {"vipTitle", "topLine", "bottomLine"}) bg_->find(name)->setVisible(!showsOffers);
    vipPageView_->setVisible(!showsOffers);
    countSprite_->setVisible(!showsOffers);
    find<engine::Label>("detailBg/button/titleLabel")->setText(showsOffers ? "特权" : "充值");
    if (showsOffers) return;
    vipPageView_->turnTo(firstPage() - 1, 0);
    // Sets the title and the dots directly, without relying on the page view to report the turn.
    turned(firstPage());
}

void VipLayer::netRequest(Wait wait) {
    NetworkManager::sendPack(this, PayListRequest{}, wait, [this](const PayListRequest::Reply& reply) {
        // A reply without a list means the offers of the local table; a list that is present but
        // empty is shown as empty.
        if (reply.paySnaps) return updateCZList(*reply.paySnaps);
        std::vector<PaySnap> offers;
        for (const Row* row : DataManager::getTempData("PayList")) offers.push_back(payOffer(*row));
        updateCZList(offers);
    });
}

void VipLayer::updateCZList(const std::vector<PaySnap>& offers) {
    // Rounded up, so five offers make three rows and the last one's right half stays empty.
    std::vector<Pair> pairs((offers.size() + 1) / 2);
    for (std::size_t i = 0; i < offers.size(); ++i) pairs[i / 2][i % 2] = offers[i];

    // Later offers only replace the data of the existing list, so its cells and tap handlers are
    // set up once.
    if (itemView_) {
        itemView_->array() = std::move(pairs);
        return itemView_->updateModify();
    }
    itemView_ = bg_->emplace<ListView1<Pair>>(ListOptions{
        .size = kListSize, .pos = kListPlace, .spacing = kRowHeight, .drawRunnerPra = {.pos = kScrollBarPlace}});
    const auto build = [this](Cell& row) {
        for (int side = 0; side < 2; ++side) {
            Node* cell = row.add(csh::createNormal("res/ncsui/vipCell.json"), 0, side);
            cell->setPosition(static_cast<float>(side) * kCellPitch, 0);
            // Read while the cell is fresh from the layout, before `updateData` can put an offer's
            // own picture there.
            usualPicture_ = cell->find<ui::Image>("picture")->image();
            CardParts::listenForTap(*cell->find("bg"), CardParts::Axis::Vertical, [this, &row, side](const Touch&) {
                // The offer is looked up at the moment of the tap, because the row may have been
                // filled with another pair since it was built. An empty half does nothing.
                if (const std::optional<PaySnap> offer = itemView_->itemOf(row)[side]) tapOffer(*offer);
            });
        }
    };
    itemView_->setAdapter({.array = std::move(pairs), .build = build, .fill = [this](Cell& row, const Pair& pair) {
                               updateData(row, pair);
                           }});
    // The offers may arrive while the player is reading the privileges, and the new list must not
    // cover them.
    itemView_->setVisible(state_ == Mode::Offers);
}

void VipLayer::updateData(Cell& row, const Pair& pair) {
    for (int side = 0; side < 2; ++side) {
        Node* cell = row.child(side);
        cell->setVisible(pair[side].has_value());
        if (!pair[side]) continue;
        const PaySnap& offer = *pair[side];
        cell->find<ui::Image>("buyBtnBg/buyBtn/Image_11")->setImage("number/" + offer.priceImg);
        // Set in both cases, since a refilled cell may still carry the picture of its former
        // offer.
        cell->find<ui::Image>("picture")->setImage(offer.img.empty() ? usualPicture_ : "number/" + offer.img);
        cell->find("commanderSprite")->setVisible(offer.isRecommend == 1);
        cell->find("limitLabel")->setVisible(false);
        cell->find<engine::Label>("describe")->setText(textOf(offer));
        cell->find<engine::Label>("titleNameLabel")->setText(offer.description);
    }
}

}  // namespace salient
