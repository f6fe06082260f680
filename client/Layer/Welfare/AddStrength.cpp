/*
 * Runs a tapping game during a meal and shows the day's meals otherwise. Each update() clears the
 * count and asks the server for a view; the reply is kept in obj_, starts the watch for the next
 * change and picks which of the two halves is visible. The first tap starts a round, whose end
 * locks further taps and sends the count, and the answer leads back to update(). The two tagged
 * timers run side by side, and the presence of kGameTimer is what tells that a round is under way.
 */
#include <string>

#include "client/Com/EventHelper.h"
#include "client/Global/RedPointSystem/ActivityRed.h"
#include "client/Layer/Welfare/PanelParts.h"
#include "client/Layer/Welfare/Panels.h"
#include "client/Widget/Factories.h"
#include "client/Widget/Popup/CoverLayerManager.h"
#include "client/Widget/csh.h"
#include "common/Data/Tool.h"
#include "common/Protocol/Operat.h"
#include "common/Rules/Terms.h"
#include "engine/Skeleton/Skeleton.h"

namespace salient {
namespace {

constexpr int kGameSeconds = 10;
constexpr int kChickens = 3;
constexpr int kStateTimer = 1;  ///< Tags of the panel's actions.
constexpr int kGameTimer = 2;

constexpr const char* kChickenSkeleton = "res/ui_animation/chicken.json";
constexpr Vec2 kTablePlace{215, 235};
constexpr Vec2 kChickenPlace{225, 235};
constexpr Vec2 kDigitsPlace{58, 53};

enum class MealState { Ahead, On, Over, Taken };
// Indexed by MealState, so both must keep the same order.
constexpr const char* kMealStates[] = {"未开启", "进行中", "已过期", "已参与"};

// In the order of Terms::kMeals, which is also that of the taken flags in bag_two_logic().
constexpr const char* kMealNames[] = {"午餐", "晚餐", "早餐"};

// A meal that was taken stays so at any hour. Otherwise the hours run from meal.from up to, but
// without, meal.to: for a meal from 12 to 14, hour 11 is Ahead, 12 and 13 are On, and 14 is Over.
MealState mealState(int hour, const Terms::Meal& meal, bool isTaken) {
    if (isTaken) return MealState::Taken;
    if (hour < meal.from) return MealState::Ahead;
    return hour < meal.to ? MealState::On : MealState::Over;
}

engine::BitmapLabel* addDigits(Node& holder, Constant::Style::BmpLabel::Digits style, int number) {
    engine::BitmapLabel* digits = holder.add(BmpLabel::create({style}));
    digits->setPosition(kDigitsPlace);
    digits->setText(std::to_string(number));
    return digits;
}

/// At meal times a game of tapping, whose count the player gets as stamina. Else the state of the day's meals.
class AddStrength : public Node {
public:
    AddStrength();

private:
    void update();
    void network_look_request();
    void net_hasEat_request(int count);
    void createSchedulNormal();
    void createSchedulEat();
    void tapped();
    void endGame();
    void bag_one_logic();
    void bag_two_logic();
    static void showAward(int count);

    engine::Skeleton* addPlayer(Vec2 place);
    static void play(engine::Skeleton& player, std::string_view animation);

    // The last accepted view. Its isEatTime is also set to 0 here when the time runs out, which
    // tells a running round to end.
    ViewEatPowerRequest::Reply obj_;
    // Taps of the current round; update() sets it back to 0.
    int allCount_ = 0;
    int chicken_ = 0;       ///< The animation played last, from 1.
    bool eatLock_ = false;  ///< From the sending of a count until the next view.
    Ref<Node> game_;
    Ref<Node> status_;
    Ref<engine::Label> cutTimeLab_;
    Ref<engine::BitmapLabel> labelChar1_;
    Ref<engine::BitmapLabel> labelChar2_;
    Ref<engine::Skeleton> box_;
    Ref<engine::Skeleton> bag_;
    Ref<engine::Skeleton> arrow_;
};

AddStrength::AddStrength() {
    Node* layout = add(csh::createNormal("res/yunyingUI/AddStrength.json"));
    game_ = layout->child("bg1");
    status_ = layout->child("bg2");
    game_->setVisible(false);
    status_->setVisible(false);
    cutTimeLab_ = game_->find<engine::Label>("lab_time");
    labelChar1_ = addDigits(*game_->child("bg2"), Constant::Style::BmpLabel::Style3, 0);
    labelChar2_ = addDigits(*status_->find("bg2/bg"), Constant::Style::BmpLabel::Style3, 0);
    game_->find<ui::Button>("btn_confirm")->onTap([this] { tapped(); });
    const auto startAfresh = [this] {
        // An update would wipe the count of a running round. The round asks for a new view itself
        // once its count has been answered.
        if (!hasAction(kGameTimer)) update();
    };
    EventHelper::onAny(this, startAfresh, Constant::Event::NET_RESYNCED, Constant::Event::NET_DAY_BEGAN);
    update();
}

void AddStrength::update() {
    allCount_ = 0;
    labelChar1_->setText("0");
    labelChar2_->setText("0");
    cutTimeLab_->setText("剩余 --");
    network_look_request();
}

void AddStrength::network_look_request() {
    const auto show = [this](const ViewEatPowerRequest::Reply& reply) {
        if (reply.refused) return;
        eatLock_ = false;
        obj_ = reply;
        createSchedulNormal();
        // Both flags must be 1 for the game; in all other cases the state of the meals is shown.
        const bool canPlay = reply.isEatTime == 1 && reply.isOpen == 1;
        game_->setVisible(canPlay);
        status_->setVisible(!canPlay);
        canPlay ? bag_one_logic() : bag_two_logic();
        // A meal that was missed leaves its mark behind.
        if (!canPlay && ActivityRed::isYellow(ActivityTab::buChong)) PanelParts::clearMark(ActivityTab::buChong);
    };
    NetworkManager::sendPack(this, ViewEatPowerRequest{}, Wait::AtOnce, show);
}

/// Watches for the moment at which a meal begins or ends.
void AddStrength::createSchedulNormal() {
    // Each view brings a new remaining time, so the watch for the old one has to go first.
    stopAction(kStateTimer);
    // Milliseconds are rounded up to whole seconds, so that the server is not asked before the
    // change has come: 1000 gives 1, and 1001 gives 2.
    const auto left = std::make_shared<std::int64_t>((obj_.leftTime + 999) / 1000);
    const auto tick = [this, left] {
        if (--*left != 0) return;
        stopAction(kStateTimer);
        const bool wasMeal = std::exchange(obj_.isEatTime, 0) == 1;
        // When a meal ends in the middle of a round, nothing is asked here. The round's own tick
        // sees isEatTime at 0 and ends it, so the taps made so far are still sent. In the other
        // cases the view is renewed at once.
        if (!wasMeal || !hasAction(kGameTimer)) update();
    };
    every(1, tick, kStateTimer);
}

void AddStrength::createSchedulEat() {
    cutTimeLab_->setText(fmt::format("剩余 {}", kGameSeconds));
    // The closure keeps its own countdown from 10. The round ends at the tenth tick, or at the
    // first tick after the meal has ended.
    const auto tick = [this, left = kGameSeconds]() mutable {
        cutTimeLab_->setText(fmt::format("剩余 {}", --left));
        if (left == 0 || obj_.isEatTime == 0) endGame();
    };
    every(1, tick, kGameTimer);
}

void AddStrength::tapped() {
    // Taps made after the count was sent would belong to no round.
    if (eatLock_) return;
    // The clock starts with the first tap and not with the opening of the panel.
    if (!hasAction(kGameTimer)) createSchedulEat();
    // Goes round through 1, 2, 3: from 0 comes 1, and from 3 comes 3 % 3 + 1 = 1 again.
    chicken_ = chicken_ % kChickens + 1;
    labelChar1_->setText(std::to_string(++allCount_));

    arrow_->setVisible(false);
    play(*box_, "box");
    play(*bag_, "bag");
    // Every tap gets a player of its own that removes itself at the end, so quick taps overlap and
    // do not cut each other short.
    addPlayer(kChickenPlace)->playAndRemove(fmt::format("chicken0{}", chicken_));
}

void AddStrength::endGame() {
    stopAction(kGameTimer);
    // Locked before sending, so that no tap can start another round while the answer is on its
    // way.
    eatLock_ = true;
    net_hasEat_request(allCount_);
}

void AddStrength::net_hasEat_request(int count) {
    const auto eaten = [this, count](const EatPowerRequest::Reply& reply) {
        // Comes before the check, since a refused count needs a new view as well: that view is
        // what lifts the lock. The award still shows the right number, because count was captured
        // before allCount_ is cleared.
        update();
        if (reply.refused || reply.isSuccess != 1) return;
        showAward(count);
        PanelParts::clearMark(ActivityTab::buChong);
    };
    NetworkManager::sendPack(this, EatPowerRequest{.eatTimes = count}, eaten);
}

void AddStrength::showAward(int count) {
    Node* panel = CoverLayerManager::create()->setCurrentBg(csh::createNormal("res/yunyingUI/YunYing_award.json"));
    addDigits(*panel->find("img_bg"), Constant::Style::BmpLabel::Style1, count);
    for (const char* name : {"btn_confirm", "btn_close"}) {
        panel->find<ui::Button>(name)->onTap([panel] { CoverLayerManager::close(panel); });
    }
}

void AddStrength::bag_one_logic() {
    // Views arrive again and again; the three players are made with the first game and used again
    // afterwards.
    if (!box_) {
        bag_ = addPlayer(kTablePlace);
        box_ = addPlayer(kTablePlace);
        arrow_ = addPlayer(kTablePlace);
    }
    // Their first poses, at rest.
    for (const auto& [player, animation] : {std::pair(box_, "box"), std::pair(bag_, "bag")}) {
        player->setAnimation(animation);
        // A time scale of 0 holds the pose until play() sets it back to 1.
        player->setTimeScale(0);
    }
    arrow_->setVisible(true);
    arrow_->setAnimation("arrow", true);
}

engine::Skeleton* AddStrength::addPlayer(Vec2 place) {
    auto* player = game_->emplace<engine::Skeleton>(kChickenSkeleton);
    player->setPosition(place);
    return player;
}

void AddStrength::play(engine::Skeleton& player, std::string_view animation) {
    // Undoes the standstill that bag_one_logic() has set; without this the new animation would not
    // move.
    player.setTimeScale(1);
    player.setAnimation(animation);
}

void AddStrength::bag_two_logic() {
    // The hour comes from the time in the reply, given in milliseconds, and so fits the server's
    // view of the meals.
    const int hour = Tool::getCurrentDate(obj_.systemTime / 1000).hour;
    const bool isTaken[] = {obj_.first == 1, obj_.seconde == 1, obj_.three == 1};
    for (std::size_t i = 0; i < Terms::kMeals.size(); ++i) {
        const Terms::Meal& meal = Terms::kMeals[i];
        // The places in the layout are numbered from 1.
        Node* place = status_->find(fmt::format("img_state{}", i + 1));
        place->find<engine::Label>("lab_meal")->setText(fmt::format("{} {}-{}点", kMealNames[i], meal.from, meal.to));
        const MealState state = mealState(hour, meal, isTaken[i]);
        place->find<engine::Label>("lab_state")->setText(kMealStates[static_cast<int>(state)]);
    }
    status_->find<engine::Label>("lab_name")->setText(obj_.historyName);
    labelChar2_->setText(std::to_string(obj_.historyTims));
    for (const char* name : {"lab_last", "lab_tili"}) {
        status_->find<engine::Label>(name)->setText(std::to_string(obj_.lastTime));
    }
}

}  // namespace

std::unique_ptr<Node> createBuChong() {
    return std::make_unique<AddStrength>();
}

}  // namespace salient
