/*
 * Sets up a battle that is fought out on the client, against a stage's army or against given
 * cards, and takes it through to the result screen. The constructor enlists the armies, makes the
 * HUD and the round loop and marches the units in; deployment follows, and start() closes it and
 * sets the rounds going. The loop's verdict leads through the ending animation and, on a stage, a
 * talk to the result. Throughout, a null `bossdata_` means that there is no stage, and the endless
 * rules apply. The standing of the fight is shared through runState.
 */
#include "client/Layer/Battle/SimulatedBattle.h"

#include "base/Error.h"
#include "client/Com/Constant.h"
#include "client/Com/EventHelper.h"
#include "client/Effect/ItemSkeleton.h"
#include "client/Global/Commanders.h"
#include "client/Global/Formation.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/RunStanding.h"
#include "client/Global/RunState.h"
#include "client/Global/Troops.h"
#include "client/Layer/Battle/Deployment.h"
#include "client/Layer/Battle/RoundLoop.h"
#include "client/Layer/Battle/WuxianInfoPanel.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Guide/StoryTalkLayer.h"
#include "common/Data/DataManager.h"
#include "common/Rules/StageArmy.h"

namespace salient {
namespace {

using Constant::FightMode;

constexpr int kDefaultRoundLimit = 20;
constexpr int kQuickWinRounds = 5;
constexpr int kTalkZ = 1001;

constexpr Vec2 kWuxianPanelOffset{64, -108};
/// Between the ground and the units, the last of which stands before the panel.
constexpr int kWuxianPanelZ = 50;

constexpr float kDropRestSeconds = 0.4f;
constexpr int kDropZ = 1200;

constexpr float kPushStep = 9;
constexpr float kResultDelayAfterFlight = 5;

/// Settles the mode, and gives the enemy's row if that is a stage.
const Row* checkArguments(FightArgs& fight) {
    fight.mode = fight.mode.value_or(FightMode::GUANKA);
    base::require(fight.playCard, "玩家卡牌数据不能为空");
    base::require(PlayerInfo::state.currentLeader, "当前没有设置指挥官");
    // In other modes the enemy comes in rightCard. The null returned here is what later tells such
    // a battle from a stage.
    if (fight.mode != FightMode::GUANKA) {
        base::require(fight.rightCard, "rightCard参数不能为空");
        return nullptr;
    }
    base::require(fight.bossID, "关卡BossID不能为空");
    return &DataManager::requireItem("GuanKaBOSS", "bossID", *fight.bossID);
}

RoleArgs roleOf(const ArmyUnit& card) {
    // The snapshot goes first and the card's own values are written over it; the other way round,
    // the snapshot would win.
    RoleArgs role = card.soldierSnap ? RoleArgs::ofCard(*card.soldierSnap) : RoleArgs{};
    role.id = card.id;
    role.level = card.level;
    role.jieduan = card.jieduan;
    role.star = card.star;
    role.hp = card.hp;
    role.addition = card.addition.value_or(MainStats{});
    // localId is what showStageResult() reports for each survivor.
    role.soldierID = role.localId = card.soldierID;
    role.isEm = card.isEm;
    return role;
}

RoleArgs roleOf(const StageEnemy& enemy, const Row& bossdata) {
    RoleArgs role;
    role.id = enemy.id;
    role.isMonster = true;
    role.configScale = enemy.configScale;
    role.configColor = enemy.configColor;
    role.isTaopao = enemy.isTaopao;
    role.taopaoRound = enemy.taopaoRound;
    // Only a runaway carries drops.
    if (!enemy.isTaopao) return role;
    if (const std::string& item = bossdata.text("Thearticlefalls"); !item.empty())
        role.dropItem = Tool::splitGoods1(item);
    // An empty column leaves dropGold unset, and the round loop then sheds no coins for this unit.
    if (!bossdata.text("EscapeBlameGold").empty()) role.dropGold = bossdata.integer("EscapeBlameGold");
    return role;
}

int roundLimitOf(const FightArgs& fight) {
    const bool isStage = fight.mode == FightMode::GUANKA && fight.guankaID;
    const Row* stage = isStage ? DataManager::getMapTemp(*fight.guankaID) : nullptr;
    // A stage that is not found in the table falls back to the default, as does any battle without
    // a stage.
    return stage ? stage->integer("biggestRound") : kDefaultRoundLimit;
}

Leader stageLeader(const Row& bossdata, const BattleHalf& enemies) {
    int power = 0;
    for (const BattleUnit* unit : enemies.army()) power += unit->p().integer("abilityToFight");
    return {.name = bossdata.text("bossName"),
            .level = bossdata.integer("bossLevel"),
            .power = power,
            .look = {.country = static_cast<Constant::COUNTRY>(bossdata.integer("bossCamp"))}};
}

/// The endless challenge's enemy has no leader: his first unit gives the name.
Leader endlessLeader(const BattleHalf& enemies) {
    // Also keeps front() from being called on an empty army.
    if (enemies.isBeaten()) return {};
    const UnitProperties& first = enemies.army().front()->p();
    return {.name = first.text("title"), .level = first.integer("level")};
}

}  // namespace

// The set-up

SimulatedBattle::SimulatedBattle(FightArgs fight) : SimulatedBattle(fight, checkArguments(fight)) {}

// checkArguments has run by now and settled the mode in `fight`, which is moved from here; read
// args() afterwards.
SimulatedBattle::SimulatedBattle(FightArgs& fight, const Row* bossdata)
    : FightLayer(std::move(fight), bossdata), bossdata_(bossdata) {
    // The order matters: the HUD takes the enemy leader's name and power from the enlisted units,
    // and the round loop hooks into both the units and the HUD's skill bar.
    CreateRoles();
    CreateUI(hudOptions());
    if (boss_) hud().createBossUI(*boss_, bossdata_->integer("bloodNumber"));
    if (args().wuxianInfo) createWuxianPanel();
    createRoundLoop();

    field().onFallen = [this](BattleUnit& unit) { onFallen(unit); };
    field().marchIn();
    playTalk("BossTalk");
    delay(Battlefield::kReadySeconds, [this] { hud().showStartButton([this] { beginDeployment(); }); });
}

void SimulatedBattle::CreateRoles() {
    BattleHalf& own = field().half(Side::Left);
    BattleHalf& enemies = field().half(Side::Right);
    for (const auto& [slot, card] : *args().playCard) {
        if (card.isDown()) continue;
        BattleUnit& unit = own.enlist(roleOf(card), slot);
        // Before the health is set, because a card without hp starts at the maximum, bonuses
        // included.
        unit.combat().takeBonus({PlayerInfo::state.currentLeader->bonus(), PlayerInfo::state.attainmentAddtions});
        // Cut now, or the stars would count what lies above the unit's maximum as lost.
        unit.setHP(card.hp.value_or(unit.combat().maxhp));
    }
    if (bossdata_) {
        const auto army = rollStageArmy(*bossdata_);
        for (const Slot slot : kSlots) {
            if (!army[slot]) continue;
            BattleUnit& unit = enemies.enlist(roleOf(*army[slot], *bossdata_), slot);
            if (army[slot]->isBoss) boss_ = &unit;
        }
    } else {
        for (const auto& [slot, spec] : *args().rightCard) enemies.enlist(RoleArgs{spec}, slot);
    }
    hasBoss_ = static_cast<bool>(boss_);
    for (BattleUnit* unit : field().units()) {
        unit->combat().isSureShot = bossdata_ && hasOnlySureHits(*bossdata_);
        // Both bars stay hidden through the deployment; start() shows them.
        unit->HideHpBar();
        unit->HideSkillCDBar();
    }
    // A map has counted its army.
    if (!args().isOnMap) runState.GAME_END_HP = runState.GAME_PLAY_MAXHP = own.totalHP();
}

HudOptions SimulatedBattle::hudOptions() {
    std::vector<KnownSkill> known;
    for (const SkillSnap& skill : PlayerInfo::state.currentLeader->skillSnapList) {
        known.push_back({skill.tempID, skill.isUse, skill.skillLevel});
    }
    const BattleHalf& enemies = field().half(Side::Right);
    return {.player = Leader::ofPlayer(bossdata_ ? AvatarDesc{.id = CommanderAvatar::inUse()} : AvatarDesc{}),
            .enemy = bossdata_ ? stageLeader(*bossdata_, enemies) : endlessLeader(enemies),
            .maxRound = roundLimitOf(args()),
            .skills = analyzeCommanderSkill(known, bossdata_ != nullptr),
            .leave = [this] { leave(); }};
}

void SimulatedBattle::createRoundLoop() {
    RoundLoop::Rules rules{.maxRound = roundLimitOf(args()), .playerOnFightData = Tool::getFormationID()};
    if (!bossdata_) {
        // The stars are shown as if the battle were won now. The round under way is not yet in
        // game_fight_round(), hence the 1: in the fifth round 4 + 1 is no longer below
        // kQuickWinRounds, and the star for speed goes out. rounds_ is read only when this is
        // called, after the assignment below.
        rules.stars = [this] { return StarStanding{.won = endlessStars(true, rounds_->game_fight_round() + 1)}; };
    } else if (args().guankaID) {
        // The check is made once and kept in the function, while the standing is read anew on each
        // call. A stage battle without a guankaID shows no stars.
        rules.stars = [check = FightStarCheck(args().guankaID)] { return check.standing(runStanding()); };
    }
    rounds_ =
        emplace<RoundLoop>(field(), hud(), std::move(rules), [this](const Verdict& verdict) { onDecided(verdict); });
}

void SimulatedBattle::createWuxianPanel() {
    BattleHalf& ground = field().half(Side::Left);
    wuxianPanel_ = ground.add(std::make_unique<WuxianInfoPanel>(*args().wuxianInfo), kWuxianPanelZ);
    // The panel belongs to the left half, so the screen position is converted to that half's
    // coordinates.
    wuxianPanel_->setPosition(ground.toLocal(VisibleRect::leftTop() + kWuxianPanelOffset));
    hud().makeRoomAtLeft(2 * kWuxianPanelOffset.x);
}

void SimulatedBattle::onEnter() {
    // Paired with onExit(), so the restart event is heard only while the layer is on stage.
    restartListener_ = EventHelper::addListener(this, Constant::Event::NET_RESTART_FIGHT, [this] { reStart(); });
}

void SimulatedBattle::onExit() {
    EventHelper::removeListener(restartListener_);
}

// Before the fight

void SimulatedBattle::beginDeployment() {
    deployment_ = emplace<Deployment>(field(), [this] { showHelpLayer(); });
    getStartFightBtn()->onTap([this] { onStartTapped(); });
    showHelpLayer(parent());
}

void SimulatedBattle::onStartTapped() {
    // An endless run goes through Routes first, and start() is its callback; other battles start
    // at once.
    if (!args().wuxianInfo) return start();
    Routes::playEndlessStart(this, *args().wuxianInfo, [this] { start(); });
}

void SimulatedBattle::start() {
    // Nothing can start before beginDeployment() has made the deployment.
    if (!deployment_) return;
    showHelpLayer();
    deployment_->finish();
    hud().hideStartButton();
    hud().runActionUI([this] {
        rounds_->updateStars();
        field().startAdvance();
        for (BattleUnit* unit : field().units()) {
            unit->ShowHpBar();
            unit->ShowSkillCDBar();
        }
        // Comes last, from the callback, because RoundStart() goes straight on to the first turn.
        FightGroupSkillBegin([this] { rounds_->RoundStart(); });
    });
    // A battle that returns to a map leaves the saved line-up alone. Elsewhere this must follow
    // finish(), since the units' slots are read.
    if (!runState.NEED_RETURN_MAP) saveLineUp();
}

void SimulatedBattle::saveLineUp() const {
    const BattleHalf& own = field().half(Side::Left);
    PlayerInfo::updateFormation(lineUpOf(own, *args().playCard));
    // The slot that the mercenary was hired into may be a card's now, which he would displace in a retry.
    for (const BattleUnit* unit : own.army()) {
        if (unit->args().isEm) Formation::placeHired(serialOf(unit->slot()));
    }
}

// During the fight

void SimulatedBattle::onFallen(BattleUnit& unit) {
    hud().avatar(unit.side()).PlayByName("depress");
    if (unit.side() == Side::Left) {
        // A single loss costs the star for a perfect fight, and nothing sets it again here.
        isPerfect_ = false;
        ++runState.GAME_END_ISDIE;
    } else if (unit.args().dropItem) {
        dropItem(unit);
    }
}

void SimulatedBattle::dropItem(const BattleUnit& runaway) {
    // Above both halves, because it flies across the seam.
    auto* box = field().add(std::make_unique<ItemSkeleton>("g_box1", ItemSkeleton::kFieldScale), kDropZ);
    // The box is a child of the field, not of the runaway's half, so the position goes by way of
    // world coordinates.
    box->setPosition(field().toLocal(runaway.worldPosition()));
    // The delay runs on the box and the id is copied, so the flight needs nothing from this layer.
    box->delay(kDropRestSeconds, [box, bossID = *args().bossID] {
        box->Get(VisibleRect::leftTop(), [bossID] { runState.G_FIGHT_TAOPAO_ID = bossID; });
    });
}

// The end

void SimulatedBattle::onDecided(const Verdict& verdict) {
    hud().avatar(opposite(verdict.winner)).PlayByName("die");
    hud().retire();
    field().stopScrolling();
    field().playEnding(verdict.winner, verdict.byRoundLimit, kPushStep, [this, verdict] { closeOut(verdict); });
}

void SimulatedBattle::closeOut(const Verdict& verdict) {
    const bool won = verdict.winner == Side::Left;
    // When the last enemy fled, the result waits 5 seconds instead of the usual delay.
    const float seconds = verdict.lastOneIsRunMonster ? kResultDelayAfterFlight : kResultDelay;
    if (won) celebrate();
    // The endless battle has no closing talk.
    if (!bossdata_) return delay(seconds, [this, won] { finishEndless(won); });
    const auto awaitResult = [this, won, seconds] {
        // Removed before the delay, so that another talk ending in the meantime cannot bring up
        // the result twice.
        EventHelper::removeListener(talkListener_);
        delay(seconds, [this, won] { showStageResult(won); });
    };
    // If no talk is shown, no event will come, so the result is scheduled directly.
    if (!playTalk(won ? "BossTalk2" : "BossTalk3")) return awaitResult();
    talkListener_ = EventHelper::addListener(this, Constant::Event::NET_TALK_OVER, awaitResult);
}

// Returns whether a talk was really put on screen, which closeOut() relies on to know if it must
// wait. A missing row, an id of 0 and a talk already played all give false.
bool SimulatedBattle::playTalk(std::string_view column) {
    if (!args().guankaID || runState.NEED_RETURN_MAP) return false;
    const Row* talks = DataManager::getDataItem("Talk", "Level", *args().guankaID);
    const int talkID = talks ? talks->integer(column) : 0;
    if (talkID == 0 || StoryTalkLayer::wasPlayed(talkID)) return false;
    add(std::make_unique<StoryTalkLayer>(talkID), kTalkZ);
    return true;
}

void SimulatedBattle::showStageResult(bool won) {
    // Gathers the health and localId of each unit still in the left army, by slot. The fallen are
    // thus reported by their absence.
    FightEndArgs result{.v = outcomeOf(won), .army = Survivors{}};
    for (const BattleUnit* unit : field().half(Side::Left).army()) {
        (*result.army)[unit->slot()] = {unit->getHP(), unit->args().localId};
    }
    showResult(result.v, [&] { return Routes::fightResult(result); });
}

int SimulatedBattle::CheckWuXianStar(bool won) const {
    // No 1 is added here, since the loop has already counted the deciding round.
    return endlessStars(won, rounds_->game_fight_round());
}

int SimulatedBattle::endlessStars(bool won, int rounds) const {
    // One star each for winning, for speed and for losing nobody. A win in round 4 without losses
    // gives 3, a win in round 6 with a loss gives 1, and a defeat in round 3 with losses still
    // gives 1 for speed.
    return int{won} + int{rounds < kQuickWinRounds} + int{isPerfect_};
}

void SimulatedBattle::finishEndless(bool won) {
    WuxianInfo info = args().wuxianInfo.value_or(WuxianInfo{});
    info.isWin = won;
    info.fightStar = CheckWuXianStar(won);
    // Takes its own copy of the info, because it may be called after this method has returned. The
    // rank is filled in on a second copy, as the captured one is const.
    const auto show = [this, info](int rank) {
        WuxianInfo reported = info;
        reported.paiming = rank;
        if (wuxianPanel_) wuxianPanel_->setVisible(false);
        showResult(outcomeOf(info.isWin), [&] { return Routes::endlessResult(reported); });
    };
    // Without a run there is nothing to report.
    args().wuxianInfo ? Routes::finishEndless(this, info, show) : show(0);
}

void SimulatedBattle::reStart() {
    EnterGuanKaRequest request;
    request.guanKaTempID = args().guankaID;
    NetworkManager::sendPack(this, request, Wait::AtOnce, [this](const EnterGuanKaRequest::Reply& reply) {
        // If the server refuses, the present battle simply stays.
        if (reply.result != Constant::Network::CODE_SUCCESS) return;
        // The scene is built anew with freshly made player cards, not those this battle began
        // with. The mode is left out, so checkArguments() settles on GUANKA.
        Director::get().replaceScene(FightLayer::scene(
            {.bossID = args().bossID, .guankaID = args().guankaID, .playCard = Tool::createPlayerCard()}));
    });
}

}  // namespace salient
