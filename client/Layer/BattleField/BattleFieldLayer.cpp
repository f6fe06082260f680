/*
 * Lets the player pick a battlefield, shows its rewards and an opponent, and starts the race.
 * Entering the layer asks for the remaining runs, and that reply selects a field, which in turn
 * requests the racers for the right panel. The selected field drives the requests and the shown
 * rewards, while one button either looks for an opponent or leads through troop selection into the
 * race. An accepted entry leaves the race in PlayerInfo before the scene changes, because the
 * race's own screens read it from there.
 */
#include "client/Layer/BattleField/BattleFieldLayer.h"

#include <ranges>

#include "client/Com/Constant.h"
#include "client/Com/Routes/Daily.h"
#include "client/Com/Routes/LineUp.h"
#include "client/Com/Routes/TacticalMap.h"
#include "client/Global/BattleField.h"
#include "client/Global/PlayerInfo.h"
#include "client/Network/NetworkManager.h"
#include "client/Scene/NewMainScene.h"
#include "client/Widget/BaseLayer.h"
#include "client/Widget/Card/CardManager.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Openers.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "common/Data/Tool.h"
#include "common/Rules/LineUp.h"
#include "common/Rules/Terms.h"
#include "engine/Text/Label.h"

namespace salient {
namespace {

using engine::Label;

constexpr int kHelpWords = 14;

struct FieldButton {
    const char* name;
    int threshold;  ///< From this level on the field is closed.
};
// The position in this table decides the field's number: fieldID() adds 1 to it, so the first
// button stands for field 1. Reordering the rows would make the buttons open other fields.
constexpr FieldButton kFields[] = {{"Button_43_0", 20},   {"Button_43", 30},     {"Button_43_1", 40},
                                   {"Button_43_2", 50},   {"Button_43_0_1", 60}, {"Button_43_3", 70},
                                   {"Button_43_1_2", 80}, {"Button_43_2_3", 90}};

/// The levels at which the player's own bracket moves on.
constexpr int kBrackets[] = {30, 40, 50, 60, 70, 80, 90};

constexpr int kSureChance = 100;
constexpr std::size_t kCardsInARow = 2;
constexpr float kRewardX[] = {110, 208};
constexpr float kSureRewardY = 144;
constexpr float kPossibleRewardY = 62;
constexpr float kRewardScale = 0.8f;

/// What the player's side races with: the first of his saved line-up.
int racingStrength() {
    int strength = 0;
    for (const FormationGridSnap& slot :
         PlayerInfo::state.formationGridSnapList | std::views::take(LineUp::kUnitsOnAMap)) {
        // A slot whose soldier is not among the player's cards adds nothing to the sum.
        const SoldierSnap* card = PlayerInfo::findCard(slot.soldierID);
        if (card) strength += card->fightValue;
    }
    return strength;
}

/// Shows who races, or an empty slot.
void showRacer(Node* slot, Label* name, Label* fight, const std::optional<BgRacerSnap>& racer) {
    // The cast is unchecked, so the slot passed in has to be an image widget.
    static_cast<ui::Image*>(slot)->setImage(racer ? "zhanchang/zc_bar_lanse_beijing.png"
                                                  : "zhanchang/zc_bar_lvse_beijing.png");
    slot->child<ui::Image>("Image_27")->setImage(racer ? "zhuye/icon_touxiang.png" : "zhanchang/zc_icon_wenhao.png");
    name->setText(racer ? racer->name : "");
    fight->setText(racer ? fmt::format("战斗力:{}", racer->fight) : "");
}

}  // namespace

BattleFieldLayer::BattleFieldLayer() {
    Node* root = add(csh::create("res/ccsui/battlefield_main.json"))->child(csh::kRootTag);
    UIScale::setUIScale(root->find("Panel_82"));
    left_ = root->find("left_panel");
    right_ = root->find("right_panel");
    for (std::size_t i = 0; i < std::size(kFields); ++i) {
        fields_.push_back(left_->find<ui::Button>(kFields[i].name));
        // The index is captured by value because the loop variable is gone by the time of a tap.
        fields_.back()->onTap([this, i] { onFieldBtnClicked(i); });
    }
    left_->find<ui::Button>("Button_24_0")->onTap([this] { onResetClicked(); });
    right_->find<ui::Button>("Button_24")->onTap([this] { onMatchClicked(); });
    right_->find<ui::Button>("Button_9")->onTap([] { Tool::createHelpLayer(kHelpWords); });
    // update() reads both panels and the list of buttons, so it is hooked up only once these are
    // filled.
    PlayerInfo::keepShown(this, [this] { update(); });
}

void BattleFieldLayer::onEnter() {
    getFightTime();
}

void BattleFieldLayer::update() {
    right_->find<Label>("Label_4")->setText(
        fmt::format("x{}", PlayerInfo::getBagItemCountByID(Constant::kRaceTicketID)));
    for (std::size_t i = 0; i < fields_.size(); ++i) {
        // The threshold itself already closes a field: at level 30 the one with threshold 30 is
        // shut, unless it was chosen earlier in this layer.
        const bool isClosed = kFields[i].threshold <= PlayerInfo::state.player.level && !seen_.contains(i);
        // Selection is tested first, so the chosen field keeps its highlight even when its
        // threshold is passed.
        setBtnState(fields_[i], selected_ == i ? FieldState::Selected
                                : isClosed     ? FieldState::Closed
                                               : FieldState::Selectable);
    }
    // Until a field's reply has arrived there is no racer to draw, and the player's slot is left
    // alone.
    if (!self_) return;
    // The strength from the reply is replaced by one computed from the current line-up, so the
    // display follows changes to the cards.
    self_->fight = racingStrength();
    Node* slots = right_->child("Image_11");
    Node* own = slots->child("Image_26");
    showRacer(own, own->child<Label>("Label_32"), slots->child<Label>("Label_32_0"), self_);
}

std::size_t BattleFieldLayer::getBattleFieldType() const {
    // Counts the brackets already reached: level 45 has passed 30 and 40, which gives 2. Seven
    // brackets keep the result between 0 and 7, a valid index for the eight fields.
    return std::ranges::count_if(kBrackets, [this](int level) { return level <= PlayerInfo::state.player.level; });
}

void BattleFieldLayer::setBtnState(ui::Button* button, FieldState state) {
    struct Look {
        const char* image;
        const char* icon;
        Color text;
    };
    static const Look looks[] = {
        {"zhanchang/zc_bar_weixuanzhongkuangbeijing.png", "zhanchang/zc_icon_tubiao.png", {115, 58, 5}},
        {"zhanchang/zc_bar_weikaiqibeijing.png", "zhanchang/zc_icon_tubiao_grey.png", {55, 55, 55}},
        {"zhanchang/zc_bar_xuanxiangbeijing.png", "zhanchang/zc_icon_tubiao_faguang.png", {253, 252, 126}}};
    // FieldState counts from 1, hence the subtraction. The rows of the table must stay in the
    // order of the enum.
    const Look& look = looks[static_cast<std::size_t>(state) - 1];
    // A selected field takes no touches either, so tapping it again does not repeat the request.
    button->setTouchEnabled(state == FieldState::Selectable);
    button->setImage(look.image);
    button->child<ui::Image>("Image_44")->setImage(look.icon);
    button->child<Label>("Label_45")->setTextColor(look.text);
}

void BattleFieldLayer::onFieldBtnClicked(std::size_t index) {
    // The new selection has to be in place before the request is built, since fieldID() reads it
    // and throws when nothing is selected. The old one is kept for a refusal; it is empty at the
    // first choice.
    const std::optional<std::size_t> before = std::exchange(selected_, index);
    seen_.insert(index);
    update();
    NetworkManager::sendPack(this, OpenBgRequest{.bgTempID = fieldID()}, Wait::AtOnce,
                             [this, before](const OpenBgRequest::Reply& reply) {
                                 if (reply.refused) {
                                     selected_ = before;
                                     return update();
                                 }
                                 self_ = reply.self;
                                 update();
                                 showOpponent(reply.vs);
                                 showField();
                             });
}

// The right panel

void BattleFieldLayer::showField() {
    const Row& field = DataManager::requireItem("BattleGroundTemp", "bGTempID", fieldID());
    right_->find<Label>("Label_4_0")->setText(field.text("bGName"));
    right_->find<Label>("Label_4_1_3")->setText("进入条件:玩家等级 < " + field.text("limitLevel"));
    showRewards(field.text("winReward"));
}

// Entries are separated by '|' and hold id, count and chance. For example, "12,5,100|13,1,40" puts
// five of item 12 at y 144, as its chance is 100, and one of item 13 at y 62. Both get x 110,
// because each row counts its own columns. A third card for a row is left out, and an entry with
// fewer than three parts makes at() throw.
void BattleFieldLayer::showRewards(const std::string& winReward) {
    // The cards of the field shown before would otherwise stay under the new ones.
    for (const Ref<Node>& card : rewards_) card->removeFromParent();
    rewards_.clear();
    std::size_t sure = 0;
    std::size_t possible = 0;
    for (const std::string& entry : Tool::stringSplit(winReward, '|')) {
        const std::vector<int> parts = Tool::splitIntegers(entry, ',');
        const bool isSure = parts.at(2) == kSureChance;
        std::size_t& column = isSure ? sure : possible;
        if (column == kCardsInARow) continue;
        const Vec2 place{kRewardX[column++], isSure ? kSureRewardY : kPossibleRewardY};
        Node* card = right_->add(
            Tool::createMiniCard({.tybe = Constant::TYPETAB::GOODS, .id = parts[0], .num = parts[1], .pos = place}));
        card->setScale(kRewardScale);
        rewards_.emplace_back(card);
    }
}

void BattleFieldLayer::showOpponent(const std::optional<BgRacerSnap>& opponent) {
    Node* slots = right_->child("Image_11");
    Node* slot = slots->child("Image_26_0");
    showRacer(slot, slot->child<Label>("Label_32_0"), slots->child<Label>("Label_32_0_1"), opponent);
    // This flag decides what the button's next tap does, so its text is changed together with it.
    isFightAction_ = opponent.has_value();
    right_->find<Label>("Label_37")->setText(isFightAction_ ? "进入战场" : "匹配战场对手");
    right_->find("Button_24")->setVisible(true);
}

// The race

void BattleFieldLayer::onMatchClicked() {
    // With an opponent at hand the race is entered from the callback of the troop selection.
    // Without one the tap only asks for an opponent, and the reply may turn the button into the
    // entrance.
    if (isFightAction_) return Routes::openTroopSelection(this, {.callBack = [this] { enter(); }});
    NetworkManager::sendPack(this, GetVsRequest{.bgTempID = fieldID()}, Wait::AtOnce,
                             [this](const GetVsRequest::Reply& reply) {
                                 if (!reply.refused) showOpponent(reply.vs);
                             });
}

void BattleFieldLayer::enter() {
    // A second call while an entry is pending ends here. The lock is released on a refusal, on a
    // reply that lacks either racer, and through the last argument of sendPack. After a successful
    // entry it stays set, as the scene is being replaced.
    if (std::exchange(isEntering_, true)) return;
    EnterBgRequest request{.bgTempID = fieldID(), .employID = Id{}, .position = 0};
    // Without a hired unit the request keeps the empty id and position 0.
    if (const auto& hired = PlayerInfo::state.emPloy) {
        request.employID = hired->employID;
        request.position = hired->pos;
    }
    const auto unlock = [this] { isEntering_ = false; };
    // The field is captured when the request is sent, so the race is stored under the field that
    // was asked for, even if the selection has changed since.
    const auto onReply = [unlock, field = fieldID()](const EnterBgRequest::Reply& reply) {
        if (reply.refused || !reply.a || !reply.b) return unlock();
        const Row& row = DataManager::requireItem("BattleGroundTemp", "bGTempID", field);
        // Both values must be set before the scene is replaced: the race's widgets and road times
        // depend on them.
        PlayerInfo::BattleFieldData = reply;
        PlayerInfo::BattleFieldID = field;
        Director::get().replaceScene(Routes::tacticalMapScene(row.integer("bgmap")));
    };
    NetworkManager::sendPack(this, request, Wait::AtOnce, onReply, unlock);
}

void BattleFieldLayer::getFightTime() {
    NetworkManager::keepFresh<BgTimesRequest>(this, {}, Wait::AtOnce, [this](const BgTimesRequest::Reply& reply) {
        showRuns(reply.remainTimes);
        // The first reply opens the field of the player's bracket. A later one chooses the current
        // field again, which also renews its opponent.
        onFieldBtnClicked(selected_.value_or(getBattleFieldType()));
    });
}

void BattleFieldLayer::onResetClicked() {
    NetworkManager::sendPack(this, BgResetTimesRequest{}, [this](const BgResetTimesRequest::Reply& reply) {
        // The display goes straight to the full number of runs, without asking for the count
        // again.
        if (reply.result == Constant::Network::CODE_SUCCESS) showRuns(Terms::kRacesPerDay);
    });
}

void BattleFieldLayer::showRuns(int remainTimes) {
    left_->find<Label>("Label_38")->setText(fmt::format("战场次数:{}/{}", remainTimes, Terms::kRacesPerDay));
}

std::unique_ptr<Scene> Routes::battlefieldScene() {
    auto scene = std::make_unique<NewMainScene>();
    scene->backToTown();
    auto backdrop = std::make_unique<BaseLayer>();
    backdrop->setBackground("tongyong/beijingtu_1.jpg");
    scene->add(std::move(backdrop))->emplace<BattleFieldLayer>();
    return scene;
}

}  // namespace salient
