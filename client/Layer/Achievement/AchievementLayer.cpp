/*
 * Shows the achievements over the running scene and lets the player claim rewards, wear a title or
 * hide it. The constructor lays out the panel, but the lists stay empty until `refresh`, which
 * rebuilds the categories from the records in `PlayerInfo::state`, fills both lists and hands the
 * claimed titles to the picker. Picking a category only switches to entries that are already
 * built. Claiming and wearing go to the server; neither reply edits the lists, which change when
 * `refresh` runs again. `onEnter` and `onExit` hide and restore the scene's own top bar.
 */
#include "client/Layer/Achievement/AchievementLayer.h"

#include "client/Com/CacheManager.h"
#include "client/Com/Routes/Achievements.h"
#include "client/Com/Routes/Rank.h"
#include "client/Com/SoundEffects.h"
#include "client/Global/OpenControl.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/RedPointSystem/ShowRedPoint.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Openers.h"
#include "client/Widget/Overlay.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/Transition/Loading.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "common/Data/Tool.h"
#include "engine/UI/Button.h"
#include "engine/UI/LoadingBar.h"

namespace salient {
namespace {

using engine::Label;
using State = Achievement::State;

constexpr std::string_view kSheet = "res/package/chengjiu_1.plist";
constexpr int kHelpWords = 39;
// How long the screen stands before it is first filled and its back button starts to work.
constexpr float kOpeningSeconds = 0.3f;
constexpr Vec2 kCategoryRedDot{171, 40};

std::string_view claimCaption(State state) {
    switch (state) {
        case State::Claimable: return "领取";
        case State::Claimed: return "已领奖";
        default: return "未完成";
    }
}

/// `reward` holds the fields of an award; that of anything but a currency names its picture in the second.
std::string_view rewardPicture(const std::vector<std::string>& reward) {
    // The award needs at least two fields here and three in `showRewards`, since `at` throws on a
    // shorter one.
    switch (static_cast<Constant::TYPETAB>(Tool::toInt(reward.at(0)))) {
        case Constant::TYPETAB::GOOLD: return "icon/zuanshi_xiao.png";
        case Constant::TYPETAB::MONEY: return "icon/jibi_xiao.png";
        default: return reward.at(1);
    }
}

// Fills the reward part of a cell. `reward` is split at its commas: the first two fields choose
// the picture, the third is the amount. The second reward is written even when it is empty, so
// that a cell filled earlier for another achievement keeps neither its text nor its picture.
void showRewards(Cell& cell, const Achievement& achievement) {
    const std::vector<std::string> first = Tool::stringSplit(achievement.row->text("reward"), ',');
    cell.find<ui::Image>("cell_rewardImg")->setImage(rewardPicture(first));
    cell.find<Label>("cell_rewardcnt1")->setText(Tool::numberFormat(Tool::toInt(first.at(2))));
    const std::string second = achievement.secondReward();
    cell.find("Image_18")->setVisible(!second.empty());
    cell.find<Label>("cell_rewardcnt2")->setText(second);
    cell.find<Label>("cell_rewardcnt3")->setText(achievement.row->text("rewardPoints"));
}

// Asks `OpenControl` first and leaves the current scene only if the ranking is open to the player.
void openRanking() {
    if (!OpenControl::getData(OpenControl::func::rank, OpenControl::Tip::Show)) return;
    Loading::goTo(Routes::achievementRankScene);
}

}  // namespace

// The sheet is loaded before any layout is built, and `onExit` removes it again.
AchievementLayer::AchievementLayer() {
    CacheManager::addSpriteFrames(kSheet);
    swallowTouches();
    setBackground("tongyong/beijingtu_1.jpg");
    panel_ = add(csh::createNormal("res/ncsui/ChengJiuUI.json"));
    UIScale::place(panel_.get());
    buildLists();
    wireButtons();

    // Above the top bar, so that the open drop-down takes every touch.
    titles_ = add(std::make_unique<TitlePicker>(), OverlayZ::kPopup);
    // The picker is a child of the layer and not of the panel, so it inherits neither scale nor
    // place. Both are copied from the panel, which `UIScale::place` must have fitted to the screen
    // by then.
    titles_->setScale(panel_->scaleX());
    titles_->setPosition(toLocal(panel_->find("Image_17")->worldPosition()));

    // The back button stands where the tap that opened the screen may come down again.
    showBack();
    delay(kOpeningSeconds, [this] {
        // Nothing else calls `refresh`, so the first filling and all later ones depend on this
        // subscription.
        PlayerInfo::keepShown(this, [this] { refresh(); });
        showBack([this] { removeFromParent(); });
    });
}

// The bar is kept from here on, so that `onExit` shows the very node that was hidden. A scene
// without one leaves the reference empty, and both methods then skip it.
void AchievementLayer::onEnter() {
    coveredBar_ = runningScene().tryChild(kHeadBarTag);
    if (coveredBar_) coveredBar_->setVisible(false);
}

void AchievementLayer::onExit() {
    if (coveredBar_) coveredBar_->setVisible(true);
    CacheManager::removeSpriteFramesFromFile(kSheet);
}

// Sets up both lists without any data. A category's cell index doubles as its index in the
// category array, which is what `selectedCategory_` holds.
void AchievementLayer::buildLists() {
    categories_ = panel_->find("ly_leftListBg")
                      ->emplace<ListView1<AchievementCategory>>(
                          ListOptions{.size = {184, 343}, .pos = {10, 10}, .spacing = 52, .closeDrawRunner = true});
    categories_->setAdapter({
        .build = cellLayout("res/ncsui/ChengJiu_leftBtn.json"),
        .fill = [this](Cell& cell, const AchievementCategory& category) { fillCategory(cell, category); },
        .tap = [this](Cell& cell, const AchievementCategory&) { showCategory(cell.index()); },
    });
    achievements_ =
        panel_->find("ly_rightListBg")
            ->emplace<ListView1<Achievement>>(ListOptions{.size = {630, 345}, .pos = {12, 10}, .spacing = 97});
    achievements_->setAdapter({
        .build = cellLayout("res/ncsui/ChengJiu_rightCell.json"),
        .fill = [this](Cell& cell, const Achievement& achievement) { fillAchievement(cell, achievement); },
    });
}

void AchievementLayer::wireButtons() {
    panel_->find<ui::Button>("btn_help")->onTap([] { Tool::createHelpLayer(kHelpWords); });
    panel_->find<ui::Button>("btn_rank")->onTap(openRanking);
    // With nothing selected this passes 0, the number that hides a title, but `wearTitle` stops
    // before sending it because it checks the selection first.
    panel_->find<ui::Button>("btn_start")->onTap([this] { wearTitle(titles_->selected().value_or(0)); });
    panel_->find<ui::Button>("btn_hide")->onTap([this] { wearTitle(0); });
}

// Rebuilds everything from the player's records, so that counts, red dots, entries and titles
// agree. The selected category is kept. It must stay a valid index, or `at` throws.
void AchievementLayer::refresh() {
    categories_->array() = achievementCategories(PlayerInfo::state.attainmentSnaps);
    categories_->updateModify();
    // Refers into the list's own array, so that array must not be replaced before the last use of
    // `shown` below.
    const std::vector<Achievement>& shown = categories_->array().at(selectedCategory_).entries;
    achievements_->array() = shown;
    achievements_->updateModify();

    int points = 0;
    std::vector<Achievement> titles;
    // The first category is the overview, which holds just the claimed achievements. Its sum is
    // therefore the points earned: two claimed rows worth 10 and 20 give 30. A title is likewise
    // offered only once its achievement is claimed.
    for (const Achievement& claimed : categories_->array().front().entries) {
        points += claimed.row->integer("rewardPoints");
        if (!claimed.title().empty()) titles.push_back(claimed);
    }
    panel_->find<Label>("Label_16")->setText(std::to_string(points));
    panel_->find("lab_none")->setVisible(shown.empty());
    titles_->setTitles(std::move(titles), PlayerInfo::state.titleID);
}

void AchievementLayer::showCategory(int index) {
    se::PlayEffect(se::sounds::button_touch);
    selectedCategory_ = index;
    // The index has to be set before this, because `fillCategory` compares each cell with it to
    // place the highlight.
    categories_->updateModify();
    achievements_->setArray(categories_->array().at(index).entries);
    panel_->find("lab_none")->setVisible(achievements_->getCount() == 0);
}

void AchievementLayer::fillCategory(Cell& cell, const AchievementCategory& category) const {
    cell.find<Label>("lb_name")->setText(category.name);
    cell.find<Label>("lb_cnt")->setText(fmt::format("{}/{}", category.claimed, category.total));
    cell.find("img_bg")->setVisible(cell.index() == selectedCategory_);
    ShowRedPoint::LogicRed(cell.find("bg"), category.hasClaimable(), kCategoryRedDot);
}

void AchievementLayer::fillAchievement(Cell& cell, const Achievement& achievement) {
    const Row& row = *achievement.row;
    cell.find<Label>("cell_cjName")->setText(row.text("title"));
    cell.find<Label>("cell_curCondiction")->setText(row.text("describe"));
    cell.find<ui::Image>("cell_curIcon")->setImage(fmt::format("res/achievement/{}.png", row.text("icons")));
    cell.find<ui::LoadingBar>("ProgressBar_16")->setPercent(achievement.percent());
    cell.find<Label>("cell_progress")->setText(fmt::format("{}/{}", achievement.progress, achievement.target));
    showRewards(cell, achievement);

    const bool isClaimable = achievement.state == State::Claimable;
    auto* button = cell.find<ui::Button>("btn_getReward");
    // Keeps the number and not a reference to the achievement, because `refresh` replaces the
    // array that holds it while the cell's button may still be there.
    button->onTap([this, tempID = achievement.tempID()] { claim(tempID); });
    // The handler is set in every state, so this switch alone keeps an open or claimed achievement
    // from being sent. The cover below shows the same condition.
    button->setTouchEnabled(isClaimable);
    button->find("panel_cover")->setVisible(!isClaimable);
    button->find<Label>("cell_getRewardlb")->setText(std::string(claimCaption(achievement.state)));
}

// Sends one claim at a time. The exchange sets the flag and returns its former value, so a second
// tap during a pending request does nothing. Both the reply and the failure callback must clear
// the flag, or no further claim could be made while the screen is open.
void AchievementLayer::claim(int tempID) {
    if (std::exchange(isClaiming_, true)) return;
    const auto answered = [this](const AttainmentRewardRequest::Reply& reply) {
        isClaiming_ = false;
        if (reply.isSuccess == 1) ShowText::createAndRun("领取成功");
    };
    NetworkManager::sendPack(this, AttainmentRewardRequest{.tempID = tempID}, answered,
                             [this] { isClaiming_ = false; });
}

// Wears the title of the given achievement, or hides the worn one for 0. Either needs a selected
// title.
void AchievementLayer::wearTitle(int tempID) {
    if (!titles_->selected()) {
        ShowText::createAndRun("未选择称号");
        return;
    }
    // The request has no owner, so its callback must not use `this`. It captures the picker
    // instead and tests it before use.
    NetworkManager::sendPack(Owner::none(), ChoiceTitleRequest{.tempID = tempID}, Wait::AtOnce,
                             [tempID, titles = titles_](const ChoiceTitleRequest::Reply& reply) {
                                 if (reply.isSuccess != 1) return;
                                 PlayerInfo::noteTitle(tempID);
                                 // Only hiding empties the picker; after a title is put on, it
                                 // stays selected.
                                 if (tempID == 0 && titles) titles->clearSelection();
                                 ShowText::createAndRun(tempID == 0 ? "隐藏成功" : "启用成功");
                             });
}

void Routes::openAchievements() {
    runningScene().add(std::make_unique<AchievementLayer>(), OverlayZ::kUnderTopBar);
}

}  // namespace salient
