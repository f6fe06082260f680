/*
 * Shows the outcome of a battle and leads on from it. A victory with a floor after it goes to
 * update, and everything else to updateLose, whose button returns to the hub. The next button
 * fetches the pass and opens either the reward or the choice for the coming floor. The reward
 * takes the place of the first panel, and its own button comes back to the same method with
 * `skipReward` set.
 */
#include "client/Layer/Daily/WuXianEndLayer.h"

#include "client/Effect/EffectManager.h"
#include "client/Global/BattleOptions.h"
#include "client/Layer/Daily/WuXianPopLayer.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/SkeletonPlayer.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "engine/Text/Label.h"
#include "engine/UI/Button.h"

namespace salient {
namespace {

constexpr Color kVeil{0, 0, 0, 178};
constexpr int kPanelZ = 1;

// What stands for the distance to a kind of floor that the challenge does not have.
constexpr int kNoBonusFloors = 999;
constexpr int kNoRewardFloors = 888;

constexpr float kFadeSeconds = 0.3f;
constexpr float kStarsDelay = 0.5f;
constexpr float kGainDelay = 1;
constexpr float kGainSeconds = 1;
// Equals kGainDelay + kFadeSeconds + kGainSeconds, 1 + 0.3 + 1, so the total changes just as the
// gain begins to fade out. Change them together.
constexpr float kSumDelay = 2.3f;

constexpr int kNoNewRank = 0;
constexpr int kNotRanked = -1;

std::optional<int> floorsUntil(const Rows& special, int floor, int ifThereAreNone) {
    if (special.empty()) return ifThereAreNone;
    for (const Row* row : special) {
        if (row->integer("tempID") >= floor) return row->integer("tempID") - floor;
    }
    return std::nullopt;
}

// No distance hides both labels, 0 shows the line with the text `now` and hides the count, and a
// larger distance shows both.
void showDistance(Node& panel, const char* line, const char* count, std::optional<int> floors, const char* now) {
    panel.find(line)->setVisible(floors.has_value());
    panel.find(count)->setVisible(floors.value_or(0) > 0);
    // An empty optional does not equal 0, so the text changes only when the next floor is special
    // itself.
    if (floors == 0) panel.find<engine::Label>(line)->setText(now);
    panel.find<engine::Label>(count)->setText(std::to_string(floors.value_or(0)));
}

void fadeInAfter(Node* node, float seconds) {
    node->run(act::sequence({act::delay(seconds), act::fadeIn(kFadeSeconds)}));
}

}  // namespace

std::unique_ptr<Node> Routes::endlessResult(const WuxianInfo& run) {
    return std::make_unique<WuXianEndLayer>(run);
}

WuXianEndLayer::WuXianEndLayer(const WuxianInfo& info) : Veil(kVeil) {
    auto* figure = emplace<SkeletonPlayer>(info.isWin ? "res/ui_animation/chuangguan_victory.json"
                                                      : "res/ui_animation/chuangguan_failed.json");
    figure->setPosition(VisibleRect::center());
    figure->Play(info.isWin ? "victory" : "failed");
    if (info.isWin) figure->addAnimation("idle", true);

    // Winning the last floor finds no row for the next one, so it is treated as the end of the
    // run.
    const bool goesOn = info.isWin && DataManager::getDataItem("WuXianTiaoZhanTemp", "tempID", info.level + 1);
    panel_ = add(csh::create(goesOn ? "res/ccsui/wxtz_end_success_1.json" : "res/ccsui/wxtz_end_fail.json"), kPanelZ);
    goesOn ? update(info) : updateLose(info);
}

WuXianEndLayer::Distances WuXianEndLayer::getCountData(int floorWon) {
    const Rows& bonusFloors = DataManager::getDataInsertTable("WuXianTiaoZhanTemp", "guanKaEvent", 1);
    return {floorsUntil(bonusFloors, floorWon + 1, kNoBonusFloors),
            floorsUntil(DataManager::getWuxianRewardGuan(), floorWon + 1, kNoRewardFloors)};
}

void WuXianEndLayer::update(const WuxianInfo& info) {
    const Distances distances = getCountData(info.level);
    showDistance(*panel_, "Label_3_0", "guan_1", distances.bonus, "本关可以获属性加成!");
    showDistance(*panel_, "Label_3", "guan_2", distances.reward, "本关可以获结算奖励!");
    showStars(info);
    auto* next = panel_->find<ui::Button>("Button_26_0");
    next->onTap([this] { onNextButtonClicked(false); });
    fadeInAfter(next, kSumDelay);
}

// Starts with the stars from before the battle, shows the gain beside them, then changes to the
// total: 12 stars with a fightStar of 3 and type 2 show 12, "+3" and "x2", then 18.
void WuXianEndLayer::showStars(const WuxianInfo& info) {
    auto* stars = panel_->find<engine::Label>("Label_3_1");
    stars->setText(std::to_string(info.star));
    panel_->find<engine::Label>("Label_3_1_2")->setText(fmt::format("+{}", info.fightStar));
    panel_->find<engine::Label>("Label_3_1_2_3")->setText(fmt::format("x{}", info.type));
    fadeInAfter(panel_->find("Image_29_0"), kStarsDelay);
    fadeInAfter(stars, kStarsDelay);
    for (const char* part : {"Label_3_1_2", "Label_3_1_2_3", "Image_29_0_1", "Image_16"}) {
        panel_->find(part)->run(act::sequence(
            {act::delay(kGainDelay), act::fadeIn(kFadeSeconds), act::delay(kGainSeconds), act::fadeOut(kFadeSeconds)}));
    }
    // The sum is worked out now, so the callback does not need `info` later. The label is tested
    // because showReward takes the panel away.
    delay(kSumDelay, [stars = Ref(stars), sum = info.star + info.fightStar * info.type] {
        if (stars) EffectManager::changeTextAction(stars.get(), std::to_string(sum));
    });
}

void WuXianEndLayer::updateLose(const WuxianInfo& info) {
    const int rank = info.paiming;
    // A victory on the last floor ends here too, and its stars still have to be added. A defeat
    // adds none.
    const int stars = info.star + (info.isWin ? info.fightStar * info.type : 0);
    const bool isRanked = rank != kNoNewRank && rank != kNotRanked;
    // The battle may have been the run's first, which costs an attempt.
    NetworkManager::keepFresh(this, GetUnlimitedPassRequest{}, Wait::None,
                              [attempts = panel_->find<engine::Label>("guan_2")](const WuXianLogic::PassState& pass) {
                                  // The plain pointer relies on this panel staying in place:
                                  // showReward, which swaps panels, is reached only from a victory
                                  // that goes on.
                                  attempts->setText(std::to_string(pass.left));
                              });
    panel_->find<engine::Label>("guan_1_1")->setText(std::to_string(stars));
    panel_->find<engine::Label>("guan_1")->setText(std::to_string(rank));
    // Either the rank or the sentence is visible. A rank of 5 is shown as a number, while 0 and -1
    // each select a sentence.
    panel_->find("guan_1")->setVisible(isRanked);
    panel_->find("Label_3_1_2")->setVisible(isRanked);
    panel_->find("Label_3_1")->setVisible(!isRanked);
    panel_->find<engine::Label>("Label_3_1")->setText(rank == kNotRanked ? "无法计入排名" : "不更新排名");
    panel_->find<ui::Button>("Button_26_0")->onTap([] { WuXianLogic::toTaskLayer(); });
}

void WuXianEndLayer::onNextButtonClicked(bool skipReward) {
    Tool::setInitGameSpeed();
    WuXianLogic::getPass(this, [this, skipReward](const WuXianLogic::PassState& pass) {
        // hasReward looks only at the floor, not at whether the reward was taken. Coming from the
        // reward panel without `skipReward` would therefore ask for the same reward again.
        if (!skipReward && WuXianLogic::hasReward(pass)) return createJiangLiLayer(WuXianLogic::floorOf(pass));
        auto choice = std::make_unique<WuXianPopLayer>(pass);
        choice->setCanClose(false);
        runningScene().add(std::move(choice), OverlayZ::kPopup);
    });
}

void WuXianEndLayer::createJiangLiLayer(int floor) {
    NetworkManager::sendPack(this, GetUnlimitedRewardRequest{}, Wait::AtOnce,
                             [this, floor](const GetUnlimitedRewardRequest::Reply& reward) {
                                 if (!reward.refused) showReward(floor, reward);
                             });
}

void WuXianEndLayer::showReward(int floor, const GetUnlimitedRewardRequest::Reply& reward) {
    panel_->removeFromParent();
    panel_ = add(csh::create("res/ccsui/wxtz_end_success_2.json"), kPanelZ);
    // `floor` is the one still to be fought, so 6 means that five were passed.
    panel_->find<engine::Label>("Label_3_0")->setText(fmt::format("您已闯关{}次共获得", floor - 1));
    panel_->find<engine::Label>("Label_3_1")->setText(std::to_string(reward.fiveStar));
    panel_->find<engine::Label>("Label_3_1_0")->setText(std::to_string(reward.moneyBill));
    panel_->find<ui::Button>("Button_26_0_0")->onTap([] { WuXianLogic::toTaskLayer(); });
    panel_->find<ui::Button>("Button_26_0")->onTap([this] { onNextButtonClicked(true); });
    WuXianLogic::showPrizes(*panel_->find("jiangli_panel"), reward.snaps);
}

}  // namespace salient
