/*
 * Shows how a battlefield race ended and leads back to the choice of fields. The outcome is handed
 * in, while times, names and rewards come from the race kept in PlayerInfo. The outcome picks one
 * panel of the layout and an animated figure, which unfolds and then loops. Building the screen
 * also sends the request that finishes the race, so it should be created once per race.
 */
#include "client/Com/Routes/Daily.h"
#include "client/Global/BattleField.h"
#include "client/Global/BattleOptions.h"
#include "client/Global/Lookups.h"
#include "client/Layer/BattleField/RaceTimes.h"
#include "client/Network/NetworkManager.h"
#include "client/Scene/FightScene.h"
#include "client/Widget/Card/CardManager.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Overlay.h"
#include "client/Widget/SkeletonPlayer.h"
#include "client/Widget/Transition/Loading.h"
#include "client/Widget/csh.h"
#include "engine/Text/Label.h"
#include "engine/UI/Button.h"

namespace salient {
namespace {

using Routes::RaceResult;

constexpr Vec2 kFigurePlace{0, -150};
constexpr float kFigureScale = 0.8f;
constexpr float kFigureUnfolds = 1.8f;
constexpr Vec2 kRewardPlace{50, 57};

/// What one outcome shows.
struct Outcome {
    const char* panel;
    const char* time;
    const char* name;
    const char* figure;
    const char* unfolds;
    const char* rests;
};

// The three panels name their labels differently, so panel and label names have to be changed
// together. Defeated leaves the switch for the final return, which also gives every path a value.
Outcome outcomeOf(RaceResult result) {
    constexpr const char* kVictory = "res/ui_animation/mission_complete.json";
    constexpr const char* kDefeat = "res/ui_animation/shibaijiesuan.json";
    switch (result) {
        case RaceResult::Won: return {"win", "Label_36_0", "Label_36_0_1", kVictory, "victory", "idle"};
        case RaceResult::Outrun: return {"win2", "Label_36_4_6", "Label_36_4", kVictory, "victory", "idle"};
        case RaceResult::Defeated: break;
    }
    return {"lost", "Label_36_4_6", "Label_36_4", kDefeat, "defeat", "loop"};
}

}  // namespace

/// The end of a battlefield race: its outcome, the time, and the rewards.
class ZhanChangJieSuan : public Veil {
public:
    explicit ZhanChangJieSuan(RaceResult result) : root_(add(csh::createWidget("res/ccsui/ZhangChangJieSuan.json"))) {
        // Without a stored race an empty one stands in, so the screen can still be built and
        // closed.
        const auto race = PlayerInfo::BattleFieldData.value_or(EnterBgRequest::Reply{});
        root_->setPosition(VisibleRect::center());
        showOutcome(result, race);
        showRewards(race);
        root_->find<ui::Button>("Button_1_0")->onTap([this] {
            // When closing cannot begin, the tap is dropped, which keeps the scene change from
            // being started again.
            if (!beginClosing()) return;
            Loading::createAndRun([] {
                Tool::setInitGameSpeed();
                leaveBattleFor(Routes::battlefieldScene());
            });
        });
        NetworkManager::sendPack(FinishBgRequest{.bgTempID = PlayerInfo::BattleFieldID});
    }

private:
    void showOutcome(RaceResult result, const EnterBgRequest::Reply& race) {
        const Outcome outcome = outcomeOf(result);
        Node* panel = root_->find(outcome.panel);
        panel->setVisible(true);
        const BgSnap opponent = race.b.value_or(BgSnap{});
        // After a defeat the time shown is the opponent's; in the other two outcomes it is the
        // player's own. The name is the opponent's in each case.
        const BgSnap timed = result == RaceResult::Defeated ? opponent : race.a.value_or(BgSnap{});
        panel->find<engine::Label>(outcome.time)->setText(raceTimeText(totalTimeMs(timed)));
        panel->find<engine::Label>(outcome.name)->setText(opponent.name);
        // The hint may be absent from a panel, hence tryFind and the test for null.
        if (Node* hint = panel->tryFind("Label_36_0_2")) hint->setVisible(Tool::getVipLevel() <= 1);

        auto* figure = root_->find("Panel_2")->emplace<SkeletonPlayer>(outcome.figure, kFigureScale);
        figure->setPosition(kFigurePlace);
        figure->Play(outcome.unfolds);
        // The outcome is captured by copy because this function has returned when the delay ends.
        // Its pointers lead to string literals, which remain valid.
        figure->delay(kFigureUnfolds, [figure, outcome] { figure->Play(outcome.rests, true); });
    }

    void showRewards(const EnterBgRequest::Reply& race) {
        // The shorter of the two lists sets the number of cards, so no item lacks a count.
        const std::size_t count = std::min(race.ids.size(), race.counts.size());
        Node* row = root_->find("rewards");
        const float unused = 1 - static_cast<float>(count) / static_cast<float>(row->children().size());
        // Moves the row by half of its unused width to centre the filled places. With 2 of 5
        // filled, 0.6 is unused and the row shifts by 0.3 of its width.
        row->setPosition(row->position() + Vec2{row->width() * unused / 2, 0});
        for (std::size_t i = 0; i < count; ++i) {
            root_->find(fmt::format("Image_25_{}", i + 1))
                ->add(Tool::createMaxMiniCard(
                    {.tybe = Constant::TYPETAB::GOODS, .id = race.ids[i], .num = race.counts[i], .pos = kRewardPlace}));
        }
    }

    Node* root_;
};

std::unique_ptr<Node> Routes::raceSettlement(RaceResult result) {
    return std::make_unique<ZhanChangJieSuan>(result);
}

}  // namespace salient
