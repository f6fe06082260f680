/*
 * Sets up what every battle shares and brings the player in and out of it. The static `scene`
 * records in the run state what the battle counts as, then wraps the recorded or the simulated
 * kind in a `FightScene`. The constructor makes just the battlefield; `CreateUI` has to follow
 * once the armies stand, since the HUD and group skill pointers are null until then and the later
 * steps use them unchecked. At the end `showResult` hands the outcome on or puts up a screen,
 * while `leave` finds the way back from the mode, the stage and the run state.
 */
#include "client/Layer/Battle/FightLayer.h"

#include <fmt/format.h>

#include "base/Random.h"
#include "client/Com/Routes/Arena.h"
#include "client/Com/Routes/Campaign.h"
#include "client/Com/Routes/Daily.h"
#include "client/Com/Routes/OpeningBattle.h"
#include "client/Com/SoundEffects.h"
#include "client/Global/BattleOptions.h"
#include "client/Global/RunState.h"
#include "client/Layer/Battle/GroupSkillShow.h"
#include "client/Layer/Battle/RecordedBattle.h"
#include "client/Layer/Battle/SimulatedBattle.h"
#include "client/Scene/FightScene.h"
#include "client/Widget/Colors.h"
#include "client/Widget/Transition/Loading.h"
#include "common/Data/DataManager.h"
#include "engine/Render/ColorLayer.h"

namespace salient {
namespace {

using Constant::FightMode;

constexpr int kResultZ = 100;
constexpr int kHudZ = 1000;
// Higher values are drawn later, so the group skill show covers the HUD at 1000.
constexpr int kGroupSkillZ = 100000;
constexpr float kLeaveFadeSeconds = 0.5f;
constexpr int kBossChapterDifficulty = 3;

constexpr std::string_view kBossMusic = "fight_bgm2_1.mp3";
// One track is listed twice, which gives it two of the three entries to be picked from.
constexpr std::array<std::string_view, 3> kMusic{"fight_bgm2.mp3", "fight_bgm2_2.mp3", "fight_bgm2_2.mp3"};

std::unique_ptr<Battlefield> CreateBackground(const Row* bossdata) {
    if (bossdata) return std::make_unique<Battlefield>(bossdata->text("playerScene"), bossdata->text("MonsterScene"));
    // Without a boss row both halves draw from the `playerScene` column, and the two picks are
    // independent, so they may turn out the same.
    const auto sceneries = DataManager::getDataBySQLString("select distinct playerScene from GuanKaBOSS");
    const std::string& left = base::Random::cosmetics().pick(sceneries).text("playerScene");
    return std::make_unique<Battlefield>(left, base::Random::cosmetics().pick(sceneries).text("playerScene"));
}

/// What the battle's result reports, and where it leads.
ResultMode resultMode(const FightArgs& args) {
    // An absent mode counts as GUANKA, and there the stage ID decides: with one it is a stage,
    // without one a daily copy.
    switch (args.mode.value_or(FightMode::GUANKA)) {
        case FightMode::GUANKA: return args.guankaID ? ResultMode::Stage : ResultMode::DailyCopy;
        case FightMode::WUXIAN: return ResultMode::Endless;
        case FightMode::ROBRESOURCE: return ResultMode::Stage;
        default: return ResultMode::Replay;
    }
}

/// The screen from which a battle of that kind is entered.
std::unique_ptr<Scene> homeScene(std::optional<FightMode> mode, std::optional<int> stageID) {
    if (mode == FightMode::ZAOYUZHAN) return stageID ? Routes::stageMapScene(*stageID) : Routes::lastStageMapScene();
    if (mode == FightMode::JINGJICHANG) return Routes::arenaScene();
    // The mode tests above come first, so the run state has no say over where those two modes
    // lead.
    if (!mode || runState.DAILYCOPY() == ResultMode::Battlefield) return Routes::battlefieldScene();
    const Row* stage = stageID ? DataManager::getMapTemp(*stageID) : nullptr;
    // No stage ID and an ID without a row in the table both end here, which keeps the reads below
    // off a null row.
    if (!stage) return Routes::dailyScene();
    if (stage->integer("guanKaDiff") == kBossChapterDifficulty)
        return Routes::chapterScene(stage->integer("bigChapterID"));
    return Routes::lastStageMapScene();
}

}  // namespace

std::unique_ptr<Scene> FightLayer::scene(FightArgs args) {
    // On the map the run state already there is kept and just flagged; `begin` would replace it.
    if (args.isOnMap) {
        runState.NEED_RETURN_MAP = true;
    } else {
        // The arguments are read here, before they are moved into the battle below. A present
        // `guankaID` wins over `copyID`.
        runState.begin(MapType::Battle, resultMode(args), args.guankaID ? args.guankaID : args.copyID);
    }
    auto scene = std::make_unique<FightScene>(
        FightSceneOptions{.uifiles = {"res/package/fenpingzhandou_1.plist"}, .isOpeningBattle = args.isFightHelper});
    if (args.isrecord) {
        scene->emplace<RecordedBattle>(std::move(args));
    } else {
        scene->emplace<SimulatedBattle>(std::move(args));
    }
    return scene;
}

FightLayer::FightLayer(FightArgs args, const Row* bossdata)
    : args_(std::move(args)), field_(add(CreateBackground(bossdata))) {
    // It shows in the gap between the halves.
    add(std::make_unique<engine::ColorLayer>(COLOR_INK), -1);
}

void FightLayer::CreateUI(HudOptions options) {
    hud_ = add(std::make_unique<FightHud>(*field_, std::move(options)), kHudZ);
    groupSkills_ = add(std::make_unique<GroupSkillShow>(*field_), kGroupSkillZ);
}

void FightLayer::FightGroupSkillBegin(std::function<void()> done) {
    groupSkills_->FightGroupSkillBegin(std::move(done));
}

// Runs after construction, so `hasBoss` reaches the override of the derived battle.
void FightLayer::onEnterTransitionFinish() {
    se::PlayMusic(fmt::format("res/sound/{}", hasBoss() ? kBossMusic : base::Random::cosmetics().pick(kMusic)), true);
}

void FightLayer::celebrate() {
    se::PlayMusic("res/sound/winner.mp3");
    hud_->avatar(Side::Left).PlayHappy(nullptr, true);
}

void FightLayer::showResult(FightOutcome outcome, const std::function<std::unique_ptr<Node>()>& makeScreen) {
    // With a listener set, `makeScreen` is not called and no screen is built. Otherwise it is
    // called before this returns, so it may capture the caller's locals by reference.
    if (onResult) return onResult(outcome);
    add(makeScreen(), kResultZ);
}

void FightLayer::leave() const {
    // The closure copies the mode and the stage instead of holding the layer, so it does not
    // depend on the layer while the loading runs.
    Loading::createAndRun([mode = args_.mode, stageID = args_.guankaID] {
        Tool::setInitGameSpeed();
        // These were pushed over the screen that they were entered from.
        if (mode == FightMode::JUNTUANFUBEN || runState.DAILYCOPY() == ResultMode::DailyCopy) {
            return Director::get().popScene();
        }
        leaveBattleFor(homeScene(mode, stageID), kLeaveFadeSeconds);
    });
}

std::unique_ptr<Scene> Routes::battleScene(FightArgs args) {
    return FightLayer::scene(std::move(args));
}

std::unique_ptr<Scene> Routes::openingBattleScene() {
    // No record is passed: `isFightHelper` makes `RecordedBattle` supply its own. The mode matters
    // for the run state, where it falls to the default, `Replay`.
    return FightLayer::scene({.mode = FightMode::JINGJICHANG, .isrecord = true, .isFightHelper = true});
}

}  // namespace salient
