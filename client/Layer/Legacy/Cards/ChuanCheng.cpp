/*
 * Runs the window that merges one troop card into another, which gains experience from it.
 * `cardId_` is the card that receives and `leftCardId_` the one that is used up; both are chosen
 * through `pickCard`. A merge goes from `confirmMerge` through a question to `sendMsg`, which
 * notes the target's level in `levelBefore_`. The reply itself shows no result: the server's card
 * updates reach `cardsChanged`, which opens the result window once the target's experience has
 * changed.
 */
#include "client/Layer/Legacy/Cards/ChuanCheng.h"

#include <algorithm>

#include "client/Com/Routes/LegacyTroop.h"
#include "client/Global/Formation.h"
#include "client/Global/PlayerInfo.h"
#include "client/Layer/Legacy/Cards/CardViews.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Card/CardPictures.h"
#include "client/Widget/Older/GoodsCard1.h"
#include "client/Widget/Openers.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/Popup/TipsWindow.h"
#include "client/Widget/csh.h"
#include "common/Protocol/Player.h"

namespace salient {
namespace {

constexpr int kHelpPage = 3;
constexpr float kItemScale = 0.8f;
constexpr int kMergeResultZ = 10;

constexpr const char* kSourceSide = "Image_2_0";
constexpr const char* kTargetSide = "Image_2";
// The parts that describe a card. They are hidden while no source is chosen, when `Image_1` shows
// instead.
constexpr const char* kSourceParts[] = {"Image_40", "Image_41", "Image_43", "Panel_44"};

/// The boxes of the two ways to merge, by `inherType`, and where each has its item.
struct MergeMode {
    int inherType;
    const char* box;
    const char* item;
};
constexpr MergeMode kModes[] = {{1, "Image_2_1", "Panel_20"}, {2, "Image_2_1_2", "Panel_19"}};

const Row& wayToMerge(int inherType) {
    return DataManager::requireItem("kapaichuancheng", "inherType", inherType);
}

std::string nameOfCard(const CardData& card) {
    return card.fusion().text("jieDuanName");
}

// Serves both sides, as their layouts use the same names. The unit is left to the callers, since
// the target's has to be mirrored.
void showSide(Node& side, const CardData& card) {
    const SoldierSnap& snap = card.serverData;
    side.find<ui::Image>("Image_40")->setImage(CardPictures::largeOccupationIcon(card.occupation()));
    side.find<ui::Image>("Image_41")->setImage(CardPictures::nameBar(snap.jieDuan));
    side.find<engine::Label>("Label_42")->setText(nameOfCard(card));
    side.find<ui::Image>("Image_43")->setImage(CardPictures::gradeLetter(card.soldier->integer("starLevel")));
}

}  // namespace

void Routes::openCardMerge(Id soldierID) {
    const auto card = DataManager::getDataBySoldierID(soldierID);
    if (!card) return;
    // The same condition as `canReceive` in `pickTarget`, so a change to one belongs in the other.
    if (card->serverData.exp > 0) {
        ShowText::createAndRun("1级没有获得过经验的部队才能合编获得经验");
    } else {
        runningScene().emplace<ChuanCheng>(*card);
    }
}

ChuanCheng::ChuanCheng(const CardData& target)
    : Window({.back = "bingzhongshengji_dikuang.png", .size = {614, 452}, .closeImg = "cha.png"}) {
    bg()->add(csh::createNormal("res/ccsui/ChuanCheng.json"))->setPosition(bg()->size().center());
    find<ui::Widget>(kSourceSide)->onTap([this] { pickSource(); });
    find<ui::Widget>(kTargetSide)->onTap([this] { pickTarget(); });
    find<ui::Button>("Button_20")->onTap([] { Tool::createHelpLayer(kHelpPage); });
    fillModes();
    // Sets `cardId_`, on which the pickers, the request and the updates all rely. A target is
    // therefore present from the start, while the source begins empty.
    showTarget(target);
    resetLeftUI();
    updateBottomUI();
}

// A change of the bag touches just the item counts. A change of the cards can alter either side,
// and may come without details, hence the optional.
void ChuanCheng::onEnter() {
    listeners_.onAny(
        this, [this] { updateBottomUI(); }, Constant::Event::NET_BAG_UPDATE);
    listeners_.add(
        EventHelper::addListener(this, Constant::Event::NET_CARD_UPDATE,
                                 [this](const std::optional<AttributeChangeNotify>& change) { cardsChanged(change); }));
}

void ChuanCheng::fillModes() {
    for (const MergeMode& mode : kModes) {
        const Row& way = wayToMerge(mode.inherType);
        Node& box = *find(mode.box);
        box.find<engine::Label>("Label_16")->setText(way.text("consume"));
        box.find<engine::Label>("Label_14")->setText(fmt::format("+{}%", way.text("scale")));
        box.find<ui::Button>("Button_5")->onTap([this, type = mode.inherType] { confirmMerge(type); });
        // A `tempID` of 0 means that this way costs no item. Its place stays empty, and
        // `updateBottomUI` writes that none is needed.
        if (const int item = way.integer("tempID")) {
            box.find(mode.item)->emplace<GoodsCard1>(GoodsCard1Desc{.id = item, .pos = {}})->setScale(kItemScale);
        }
    }
}

void ChuanCheng::showTarget(const CardData& target) {
    cardId_ = target.serverData.soldierID;
    Node& side = *find(kTargetSide);
    showSide(side, target);
    UIRole* unit = CardViews::showUnit(*side.find("Panel_44"), target.serverData);
    // Mirrors the target's unit, so that the two sides face opposite ways. `showUnit` has just
    // made it anew, so the flip does not undo an earlier one.
    unit->setScaleX(-unit->scaleX());
}

void ChuanCheng::showSource(const CardData& source) {
    leftCardId_ = source.serverData.soldierID;
    // The name is kept apart from the id because the question in `confirmMerge` quotes it.
    lastSource_ = nameOfCard(source);
    Node& side = *find(kSourceSide);
    showSide(side, source);
    CardViews::showUnit(*side.find("Panel_44"), source.serverData);
    for (const char* part : kSourceParts) side.find(part)->setVisible(true);
    side.find("Image_1")->setVisible(false);
}

// Leaves the old unit in its panel, merely hidden; `showSource` replaces it before showing the
// panel again.
void ChuanCheng::resetLeftUI() {
    leftCardId_ = {};
    Node& side = *find(kSourceSide);
    for (const char* part : kSourceParts) side.find(part)->setVisible(false);
    side.find("Image_1")->setVisible(true);
}

void ChuanCheng::updateBottomUI() {
    for (const MergeMode& mode : kModes) {
        const int item = wayToMerge(mode.inherType).integer("tempID");
        // The player's count against the one that a merge takes: three in the bag read "3/1".
        find(mode.box)
            ->find<engine::Label>("Label_17")
            ->setText(item ? fmt::format("{}/1", PlayerInfo::getBagItemCountByID(item)) : "无需道具");
    }
}

void ChuanCheng::pickSource() {
    // A card at level 1 without experience has nothing to pass on. Level 1 with some experience
    // will do, and so will level 2 with none.
    const auto hasGathered = [](const SoldierSnap& card) { return card.level > 1 || card.exp > 0; };
    pickCard(hasGathered, [this](const CardData& card) {
        // Cards in a saved formation are still listed, with a mark, and are turned down here once
        // picked. The source so far then stays.
        if (Formation::isSaved(card.serverData.soldierID)) {
            ShowText::createAndRun("已上阵部队无法合编，请先下阵");
        } else {
            showSource(card);
        }
    });
}

void ChuanCheng::pickTarget() {
    const auto canReceive = [](const SoldierSnap& card) { return card.exp == 0; };
    pickCard(canReceive, [this](const CardData& card) { showTarget(card); });
}

// Opens a list of the cards that pass `fits` and hands the chosen one to `picked`. The filter runs
// whenever the list asks for a quality, and reads the two chosen ids at that time. Neither chosen
// card is offered, so a card cannot be merged into itself.
void ChuanCheng::pickCard(std::function<bool(const SoldierSnap&)> fits, std::function<void(const CardData&)> picked) {
    CardPicker* list = OlderPanel::openInWindow(Routes::cardPicker(CardPick::One));
    list->setData([this, fits = std::move(fits)](int quality) {
        std::vector<PickableCard> cards;
        for (const auto& [id, card] : PlayerInfo::state.soldierSnapList) {
            const Row* troop = DataManager::getRoleProperty(card.tempID);
            if (id == cardId_ || id == leftCardId_ || !troop || !fits(card)) continue;
            // Quality 0 stands for no filter; another value must equal the troop's `starLevel`.
            if (quality == 0 || troop->integer("starLevel") == quality) cards.push_back({id, Formation::isSaved(id)});
        }
        return cards;
    });
    list->setCallBack(this, [list, picked = std::move(picked)](const std::vector<Id>& ids) {
        list->close();
        // The list gives just ids, at least one of them. The card is looked up again, and a card
        // that has gone in the meantime is not passed on.
        if (const auto card = DataManager::getDataBySoldierID(ids.front())) picked(*card);
    });
}

void ChuanCheng::confirmMerge(int inherType) {
    if (lastSource_.empty()) {
        ShowText::createAndRun("请放入合编部队");
        return;
    }
    TipsWindow::create({.msg = fmt::format("合编的部队({})将会消失，其装备将会邮件返还，是否确定合编？", lastSource_),
                        .style = TipsWindow::Style::OkCancel,
                        .callBackOk = [this, inherType] { sendMsg(inherType); },
                        .owner = this});
}

// Checks both cards once more, because an update may have taken either away while the question was
// open.
void ChuanCheng::sendMsg(int inherType) {
    const SoldierSnap* target = PlayerInfo::findCard(cardId_);
    if (!leftCardId_ || !target) {
        ShowText::createAndRun("请选择一张卡牌");
        return;
    }
    // Noted before sending, since the updates overwrite the target's level. With a value here, the
    // window is waiting for a merge to finish.
    levelBefore_ = target->level;
    NetworkManager::sendPack(
        this, ExpInherRequest{.soldierID = cardId_, .soldierIDs = {leftCardId_}, .inherType = inherType},
        [this](const auto& reply) {
            // A refused merge brings no result, so the wait ends. Otherwise a later gain of
            // experience would be taken for this merge.
            if (reply.refused) levelBefore_.reset();
        },
        [this] {
            levelBefore_.reset();
            // Without a reply it is unknown whether the merge went through, so the source is
            // checked against the player's cards.
            dropLostSource();
        });
}

// Clears a used-up source first, even if the target cannot be found, then redraws the target, and
// finally looks for the end of a merge.
void ChuanCheng::cardsChanged(const std::optional<AttributeChangeNotify>& change) {
    dropLostSource();
    const auto target = DataManager::getDataBySoldierID(cardId_);
    if (!target) return;
    showSide(*find(kTargetSide), *target);
    // The experience is the last of a merge's pushes.
    const bool hasGained = change && change->owner == AttributeOwner::Soldier && change->xhpType == Attribute::Exp &&
                           change->soldierID == cardId_;
    // `exchange` empties `levelBefore_` as it reads it, so one merge opens one result window.
    // Experience gained in another way finds it empty and opens none.
    if (hasGained && levelBefore_) createOKLayer(*std::exchange(levelBefore_, std::nullopt), target->serverData);
}

void ChuanCheng::dropLostSource() {
    if (leftCardId_ && !PlayerInfo::findCard(leftCardId_)) resetLeftUI();
}

// Sets the target before the merge beside the target after it. Going from level 1 to 8 shows the
// rows of levels 1 and 8 for the same `tempID`.
void ChuanCheng::createOKLayer(int levelBefore, const SoldierSnap& target) {
    const int tempID = target.tempID;
    Node& panel = *CardViews::showResult(*this, kMergeResultZ, "res/ccsui/ChuanChengOk.json")->find("Image_1");
    panel.find<engine::Label>("Image_3/Label_42")
        ->setText(DataManager::getSoldierJieDuanFusion(tempID, 1)->text("jieDuanName"));

    // Each line of the layout holds both values under two label names, so one pass fills the old
    // column and the next the new one. `SoldierLevelProperty` needs a row for either level.
    const auto show = [&](int level, const char* levelLabel, const char* valueLabel) {
        panel.find<engine::Label>(levelLabel)->setText(fmt::format("LV  {}", level));
        const Row& stats = DataManager::requireItem("SoldierLevelProperty", "soldierTempID", tempID, "level", level);
        constexpr std::pair<const char*, const char*> kLines[] = {{"Image_15", "hpMax"},
                                                                  {"Image_15_0", "physicAttack"},
                                                                  {"Image_15_1", "physicDefense"},
                                                                  {"Image_15_2", "attackSpeed"}};
        for (const auto& [line, column] : kLines) {
            panel.find(line)->find<engine::Label>(valueLabel)->setText(stats.text(column));
        }
    };
    show(levelBefore, "Label_4", "Label_16_0");
    show(target.level, "Label_4_0", "Label_16_1");
}

}  // namespace salient
