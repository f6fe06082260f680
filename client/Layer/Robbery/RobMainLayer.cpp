/*
 * Shows the opponents who can be robbed of one fragment, and takes the player from choosing one to
 * the battle. A tap on the rob button first asks about the player's own protection, then claims
 * the battle, and a granted battle is pushed as a new scene over this one. The frames are
 * addressed by a place from 1 to 5, and `snap_` holds the matching records from index 0, so the
 * two must be replaced together. The live points stay unknown until an answer arrives; entering
 * the scene asks for them again.
 */
#include "client/Layer/Robbery/RobMainLayer.h"

#include <algorithm>
#include <array>

#include "client/Com/Routes/LineUpViewer.h"
#include "client/Com/Routes/Robbery.h"
#include "client/Global/HelpLogic.h"
#include "client/Global/Lookups.h"
#include "client/Global/PlayerInfo.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Card/CardManager.h"
#include "client/Widget/Factories.h"
#include "client/Widget/Guide/HelpLayer.h"
#include "client/Widget/Popup/CoverLayerManager.h"
#include "client/Widget/Popup/TipsWindow.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "common/Data/Tool.h"
#include "common/Protocol/DuoBao.h"
#include "common/Rules/Terms.h"
#include "engine/Render/FrameCache.h"
#include "engine/Scene/Transitions.h"

namespace salient {
namespace {

constexpr int kOpponents = 5;
constexpr float kFragmentCardScale = 0.65f;
constexpr float kIntoRobberySeconds = 0.5f;

constexpr int kChangeSeconds = 10;
constexpr float kChangeFontSize = 20;
constexpr Color kChangeColor{231, 231, 231};

// All three go out in the same request, and the meaning of the reply's `curLivePoint` depends on
// which was sent: for the first two it is the player's points, for the last the price in diamonds.
constexpr Byte kAskLivePoints = 1;
constexpr Byte kBuyLivePoints = 2;
constexpr Byte kAskPrice = 3;

/// How likely an opponent gives up the fragment, by his `extFlag`.
struct ChanceTier {
    const char* frame;
    const char* text;
};
constexpr std::array<ChanceTier, kOpponents> kTiers{{{"jingjichang/kuang03.png", "极高概率获得"},
                                                     {"jingjichang/kuang05.png", "高概率获得"},
                                                     {"jingjichang/kuang04.png", "中概率获得"},
                                                     {"jingjichang/kuang01.png", "低概率获得"},
                                                     {"jingjichang/kuang02.png", "极低概率获得"}}};

// The flag counts from 1 and the table from 0. A flag of 2 gives the second tier, while 0 is
// raised to 1 and 9 lowered to 5, so an unexpected value still lands inside the table.
const ChanceTier& tierOf(const PlayerVsSnap& opponent) {
    return kTiers[std::clamp(Tool::toInt(opponent.extFlag), 1, kOpponents) - 1];
}

/// A player's avatar goes by its id, a computer's is a picture.
std::string faceOf(const PlayerVsSnap& opponent) {
    // A computer opponent whose picture is not among the loaded frames falls back to the path by
    // id.
    const bool isPicture = opponent.isNpc && engine::FrameCache::find(opponent.headIcon);
    return isPicture ? opponent.headIcon : Tool::getAvatartPathByID(opponent.headIcon);
}

// The settings are read from the table's first row without a test, so the table must be loaded and
// not empty.
const Row& robberyRow() {
    return *DataManager::getTempData("DuoBaoTemp").front();
}

}  // namespace

RobMainLayer::RobMainLayer(const std::vector<PlayerVsSnap>& opponents, int fragmentID) : cardID_(fragmentID) {
    Node* panel = add(csh::createNormal("res/ncsui/RobMainLayer.json"));
    setSize(panel->size());
    setAnchor(Anchor::Center);
    panel->setPosition(size().center());
    find<ui::Button>("closeBtn")->onTap([this] { CoverLayerManager::close(this); });

    showFragment();
    updatePlayerInfo(opponents);
    PlayerInfo::keepShown(this, [this] { showOwn(); });
    EventHelper::addListener(this, Constant::Event::NET_RESYNCED, [this] {
        // During the battle a refusal would tell that the fragment is won.
        if (!isRunning()) return;
        // Those whom the server knows of may be others by now.
        askOpponents([] {});
        askLivePoints();
    });
    find<engine::Label>("Label_20")
        ->setText(fmt::format("提升等级后自动回满，每{}分钟回复{}点", robberyRow().text("recoverLiveValueMin"),
                              robberyRow().text("recoverLiveValue")));
    find<ui::Button>("Button_27_0")->onTap([this] { offerLivePoints(); });

    changeBtn_ = find<ui::Button>("Button_27");
    changeBtn_->onTap([this] { changeOpponents(); });
    changeTimeLabel_ = changeBtn_->add(Label::create({.text = "0",
                                                      .fontSize = kChangeFontSize,
                                                      .color = kChangeColor,
                                                      .pos = changeBtn_->size().center() + Vec2{0, 2}}));
    changeTimeLabel_->setVisible(false);
}

void RobMainLayer::showFragment() {
    const Row* fragment = DataManager::getGoodsData(cardID_);
    find<engine::Label>("leftTopDesc2")->setText(fragment ? fragment->text("name") : "");
    // The node merely marks the spot: the card becomes its sibling and takes over its position,
    // not its size, which is why the scale is set by hand.
    const Node* place = find("leftTopImage");
    auto* card = place->parent()->emplace<CardManager>(GOODSCARD_TYPE);
    card->resetData(Constant::TYPETAB::GOODS, cardID_, 1);
    card->hideLevel();
    card->setScale(kFragmentCardScale);
    card->setPosition(place->position());
}

// The opponents

void RobMainLayer::updatePlayerInfo(const std::vector<PlayerVsSnap>& opponents) {
    // Stored before the frames are filled, since the tap handlers look into `snap_` by place. With
    // three opponents, places 4 and 5 are hidden and their handlers cannot be reached by a tap.
    snap_ = opponents;
    for (int place = 1; place <= kOpponents; ++place) {
        Node* frame = find(fmt::format("Player_{}", place));
        const bool isTaken = place <= std::ssize(snap_);
        frame->setVisible(isTaken);
        if (isTaken) showOpponent(place, snap_[place - 1]);
    }
    // This is the button of the fifth place even when fewer opponents came and its frame is
    // hidden.
    help_btn_rob_ = find<ui::Button>(fmt::format("Player_{}/RobBtn", kOpponents));
}

void RobMainLayer::showOpponent(int place, const PlayerVsSnap& opponent) {
    auto* frame = find<ui::Image>(fmt::format("Player_{}", place));
    frame->setImage(tierOf(opponent).frame);
    frame->find<engine::Label>("PlayerName")->setText(opponent.playerName);
    frame->find<engine::Label>("Power")->setText(std::to_string(opponent.fight));
    frame->find<engine::Label>("TopDesc")->setText(tierOf(opponent).text);
    Node* back = frame->find("headIconBack");
    // The frames are reused for each new list, so without this the new face would be laid over the
    // old one.
    back->removeAllChildren();
    back->emplace<ui::Image>(faceOf(opponent), back->size())->setPosition(back->size().center());
    // The handlers keep the place and not the record. `lookAt` therefore reads whatever `snap_`
    // holds at the time of the tap.
    frame->find<ui::Button>("RobBtn")->onTap([this, place] { askToFight(place); });
    frame->onTap([this, place] { lookAt(place); });
}

void RobMainLayer::lookAt(int place) const {
    const PlayerVsSnap& opponent = snap_[place - 1];
    ViewedPlayer viewed{.name = opponent.playerName, .level = opponent.level, .fight = opponent.fight};
    // A computer's line-up is already in the record, so the viewer opens without asking the
    // server. Zero entries are removed from a copy, which leaves `snap_` as it was.
    if (opponent.isNpc) {
        std::vector<int> monsters = opponent.formations;
        std::erase(monsters, 0);
        return Routes::openLineUpViewer(viewed, monsters, {opponent.leaderName, opponent.leaderTempID, opponent.camp});
    }
    // A real player's line-up has to be looked up. The server is given the place, counted from 1,
    // together with the fragment, and not the opponent's own id.
    viewed.headIcon = opponent.headIcon;
    Routes::lookUpLineUp(
        {.roleID = Id{place}, .fucID = LookFormationRequest::kByRobberyPlace, .ext = std::to_string(cardID_)}, viewed);
}

void RobMainLayer::askToFight(int place) {
    // Robbing ends the player's own protection, so the time left of it is asked for first. With
    // none left the fight starts at once; otherwise the player has to agree. Any `isSuc` other
    // than 1 ends the attempt silently.
    NetworkManager::sendPack(this, FbcRequest{.isGold = -1}, [this, place](const FbcRequest::Reply& reply) {
        if (reply.isSuc != 1) return;
        if (reply.remainSec <= 0) return sendToFight(place);
        TipsWindow::create({.msg = "抢夺将退出免战状态，是否继续抢夺？",
                            .style = TipsWindow::Style::OkCancel,
                            .callBackOk = [this, place] { sendToFight(place); },
                            .owner = this});
    });
}

void RobMainLayer::sendToFight(int place) {
    // Unlike the look-up, the battle counts opponents from 0: place 3 is sent as index 2.
    const BattleRequest request{.splitTempID = cardID_, .index = static_cast<Byte>(place - 1)};
    NetworkManager::sendClaim(this, request, [this, request](const BattleRequest::Reply& reply) {
        // Without a battle record nothing has been granted, so the guide's step stays open, no
        // points are taken off and no scene is pushed.
        if (!reply.vobj) return;
        if (guideState.HELP_INDEXT == WeakGuide::Robbery) HelpLayer::save(WeakGuide::Robbery);
        // The cost is taken off the displayed value right away. `onEnter` asks for the real number
        // when the player comes back from the battle, so this is no more than a bridge. Points not
        // yet known stay unknown.
        if (curHuoLi_) updateHuoLi(*curHuoLi_ - robberyRow().integer("needLiveValuePer"));
        Director::get().pushScene(Routes::robberyBattle(request, reply), transition::fadeUp(kIntoRobberySeconds));
    });
}

// Other opponents

void RobMainLayer::askOpponents(std::function<void()> done) {
    // `done` runs after the new list is in place, and not at all on a refusal, which also leaves
    // the old opponents standing. The resync passes an empty one, because a refresh the player did
    // not ask for should not block the change button.
    const auto answered = [this, done = std::move(done)](const ChangeEsRequest::Reply& reply) {
        if (reply.refused) return;
        updatePlayerInfo(reply.playerVsSnapList);
        waitForReader(*this);
        done();
    };
    NetworkManager::sendPack(this, ChangeEsRequest{.splitTempID = cardID_}, Wait::AtOnce, answered);
}

void RobMainLayer::changeOpponents() {
    askOpponents([this] {
        // The countdown starts from the answer and not from the tap, so a refused change leaves
        // the button usable. The label stays hidden until the first tick has given it a number.
        changeTime_ = kChangeSeconds;
        changeBtn_->setImage("button/btn_03_disabled.png");
        changeBtn_->setTouchEnabled(false);
        changeHand_ = Director::get().scheduler().every(
            this, 1, [this] { changeTimeUp(); }, TimeBase::Real);
    });
}

void RobMainLayer::changeTimeUp() {
    // Set to 10, the counter shows 9 on the first tick and 0 on the tenth; the eleventh makes it
    // -1 and ends the wait. That -1 is written to the label too, but the label is hidden in the
    // same call. The button's own caption and the countdown take turns being visible.
    const bool isOver = --changeTime_ < 0;
    changeTimeLabel_->as<engine::Label>()->setText(std::to_string(changeTime_));
    changeTimeLabel_->setVisible(!isOver);
    changeBtn_->find("Label_47")->setVisible(isOver);
    if (!isOver) return;
    changeHand_.cancel();
    changeBtn_->setImage("button/btn_03_normal.png");
    changeBtn_->setTouchEnabled(true);
}

// Live points

void RobMainLayer::askLivePoints() {
    NetworkManager::sendPack(this, BuyLivePointRequest{.cat = kAskLivePoints},
                             [this](const BuyLivePointRequest::Reply& reply) {
                                 if (!reply.refused) updateHuoLi(reply.curLivePoint);
                             });
}

void RobMainLayer::offerLivePoints() {
    const auto buy = [this] {
        NetworkManager::sendPack(this, BuyLivePointRequest{.cat = kBuyLivePoints},
                                 [this](const BuyLivePointRequest::Reply& reply) {
                                     if (!reply.refused) updateHuoLi(reply.curLivePoint);
                                 });
    };
    // The price is asked for anew on each tap, as the dialog has to name it. `buy` is copied into
    // the handler because both callbacks outlive this function.
    NetworkManager::sendPack(
        this, BuyLivePointRequest{.cat = kAskPrice}, [this, buy](const BuyLivePointRequest::Reply& reply) {
            if (reply.refused) return;
            TipsWindow::create(
                {.msg = fmt::format("是否花费{}钻石购买{}点活力?", reply.curLivePoint, Terms::kLivePointsAtOnce),
                 .style = TipsWindow::Style::OkCancel,
                 .callBackOk = buy,
                 .owner = this});
        });
}

void RobMainLayer::updateHuoLi(int livePoints) {
    curHuoLi_ = livePoints;
    showOwn();
}

void RobMainLayer::showOwn() {
    find<engine::Label>("MyPower")->setText(std::to_string(PlayerInfo::state.fightValue));
    // The power can be shown at once, but the points need the server's answer. Their upper number
    // comes from the row of the player's VIP level, so `keepShown` also calls this function to
    // follow changes there.
    if (!curHuoLi_) return;
    const Row& vip = DataManager::requireItem("VipTemp", "vip", PlayerInfo::state.player.vipLevel);
    find<engine::Label>("Label_19")->setText(fmt::format("{}/{}", *curHuoLi_, vip.text("vipAddVitality")));
}

}  // namespace salient
