/*
 * Lets the player choose a difficulty for the run's next floor and starts that battle. A run state
 * arrives through the constructor, `update` or `getOpen`, and until then `isOpen_` keeps fighting,
 * giving up and closing by touch without effect. `isAsking_` is the second gate, held while leave
 * to fight is pending and after it is given. Bonuses bought in the overlay opened here are written
 * back into `pass_`, from which the battle's army takes them.
 */
#include "client/Layer/Daily/WuXianPopLayer.h"

#include "client/Com/Constant.h"
#include "client/Com/EventHelper.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/Troops.h"
#include "client/Layer/Daily/WuXianShuxingLayer.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/csh.h"
#include "engine/Scene/Transitions.h"
#include "engine/Text/Label.h"
#include "engine/UI/Button.h"

namespace salient {
namespace {

constexpr float kIntoFloorSeconds = 0.5f;
constexpr std::pair<const char*, int> kDifficulties[] = {{"btn_normal", 1}, {"btn_hard", 2}, {"btn_horrible", 3}};

}  // namespace

WuXianPopLayer::WuXianPopLayer(const std::optional<WuXianLogic::PassState>& pass)
    : root_(add(csh::create("res/ccsui/wxtz_select_diffculty.json"))->child(csh::kRootTag)) {
    // Stays hidden until `update` has a state to fill the labels from.
    root_->find("Panel_4")->setVisible(false);
    root_->find<ui::Button>("btn_back")->onTap([] { WuXianLogic::toTaskLayer(); });
    root_->find<ui::Button>("btn_giveup")->onTap([this] { onGiveupButtonClicked(); });
    for (const auto& [button, difficulty] : kDifficulties) {
        root_->find<ui::Button>(button)->onTap([this, difficulty] { toFightScene(difficulty); });
    }
    // The state is asked for anew on this event, though not while leave to fight is pending or
    // given.
    EventHelper::addListener(this, Constant::Event::NET_RESYNCED, [this] { getOpen(); });
    if (pass) update(*pass);
}

// The back button and a touch on the veil replace each other as the way out. The same flag decides
// whether a battle is pushed over the current scene or replaces it, and whether giving up just
// removes this layer or leaves for the hub.
void WuXianPopLayer::setCanClose(bool canClose) {
    canClose_ = canClose;
    root_->find("btn_back")->setVisible(!canClose);
}

void WuXianPopLayer::update(const WuXianLogic::PassState& pass) {
    pass_ = pass;
    isOpen_ = true;
    root_->find("Panel_4")->setVisible(true);
    // The floor is the one still to be fought, so at floor 5 the label tells of 4 passed. At floor
    // 1 nothing has been won, and there is no run to give up.
    const bool hasBegun = mPass() > 1;
    root_->find<engine::Label>("label")->setText(hasBegun ? fmt::format("你已经闯过{}关", mPass() - 1)
                                                          : "准备开始接受挑战");
    root_->find<engine::Label>("label_0")->setText(hasBegun ? "请选择下一关难度" : "请选择闯关难度");
    root_->find("btn_giveup")->setVisible(hasBegun);

    // An overlay opened for the previous state shows that state's stars and floor, so it goes
    // before the new state asks for its own.
    if (offer_) offer_->removeFromParent();
    if (WuXianLogic::hasOffer(pass_)) plusPot();
}

void WuXianPopLayer::getOpen() {
    if (!isAsking_) WuXianLogic::getPass(this, [this](const auto& pass) { update(pass); });
}

void WuXianPopLayer::JiangLi() {
    NetworkManager::sendPack(this, GetUnlimitedRewardRequest{}, Wait::None,
                             [this](const GetUnlimitedRewardRequest::Reply& reward) { reward_ = reward; });
}

void WuXianPopLayer::onVeilTouched(Vec2) {
    // `beginClosing` is tested last, so it is called only when the layer may really close. The
    // removal goes through a delay of zero instead of happening inside the layer's own touch
    // handler.
    if (isOpen_ && canClose_ && beginClosing()) delay(0, [this] { removeFromParent(); });
}

// The bonuses

void WuXianPopLayer::plusPot() {
    NetworkManager::sendPack(this, GetUnlimitedPropertyRequest{.ceng = mPass()}, Wait::None,
                             [this](const GetUnlimitedPropertyRequest::Reply& reply) {
                                 // An answer that arrives while leave to fight is pending or given
                                 // is dropped, so no offer opens over a fight that is about to
                                 // begin.
                                 if (!reply.refused && !isAsking_) updateShuXinLayer(reply.tempIds);
                             });
}

void WuXianPopLayer::updateShuXinLayer(std::vector<int> tempIds) {
    // The overlay gets its own copy of the stars. `onBought` brings `pass_` up to date without
    // another request, and naming this layer as owner keeps the callback from running once the
    // layer is gone.
    auto offer = std::make_unique<WuXianShuxingLayer>(
        BonusOffer{.tempIds = std::move(tempIds),
                   .totalStar = pass_.totalStar,
                   .floorsWon = mPass() - 1,
                   .owner = this,
                   .onBought = [this](const Row& bonus) { WuXianLogic::addBonus(pass_, bonus); }});
    offer_ = runningScene().add(std::move(offer), OverlayZ::kPopup);
}

// The fight

void WuXianPopLayer::toFightScene(int difficulty) {
    // The exchange sets the flag and tests its old value in one step, so a second tap sends
    // nothing. Without a state it is not reached, and the flag stays clear.
    if (!isOpen_ || std::exchange(isAsking_, true)) return;
    WuXianLogic::askToFight(this, pass_, difficulty, [this, difficulty](bool isGiven) {
        // A refusal opens the gate for another try. Leave that was given keeps it shut while the
        // scene changes.
        isAsking_ = isGiven;
        if (isGiven) beginBattle(difficulty);
    });
}

void WuXianPopLayer::beginBattle(int difficulty) {
    auto battle =
        WuXianLogic::battleScene(pass_, difficulty, Tool::createPlayerCardFormation(WuXianLogic::bonusesOf(pass_)),
                                 endlessEnemy(mPass(), difficulty, PlayerInfo::state.player.level));
    // A finished battle gives way to the next.
    if (canClose_) {
        Director::get().pushScene(std::move(battle), transition::fadeUp(kIntoFloorSeconds));
    } else {
        Director::get().replaceScene(std::move(battle), transition::fadeUp(kIntoFloorSeconds));
    }
}

void WuXianPopLayer::onGiveupButtonClicked() {
    if (!isOpen_ || isAsking_) return;
    WuXianLogic::giveup(this, pass_, [this] { canClose_ ? removeFromParent() : WuXianLogic::toTaskLayer(); });
}

}  // namespace salient
