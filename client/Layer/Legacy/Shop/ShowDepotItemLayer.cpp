/*
 * Plays one opening figure for each drawn reward and offers another draw from the same pool.
 * play() builds a new stage from `args_`; each figure's "show" event leads to reveal(), and after
 * a second presentTroop() introduces a drawn troop. drawAgain() writes the new rewards into
 * `args_` and runs play() again, so `args_` describes what is on show.
 */
#include "client/Layer/Legacy/Shop/ShowDepotItemLayer.h"

#include <algorithm>

#include "client/Com/Constant.h"
#include "client/Com/EventHelper.h"
#include "client/Com/SoundEffects.h"
#include "client/Layer/Depot/DrawPool.h"
#include "client/Layer/Depot/ShowDepotLayer.h"
#include "client/Scene/ShowCard.h"
#include "client/Widget/Factories.h"
#include "client/Widget/SkeletonPlayer.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "engine/Particle/ParticleSystem.h"
#include "engine/UI/Image.h"

namespace salient {
namespace {

constexpr Vec2 kRevealPlace{480, 340};
constexpr Size kRevealPitch{150, -140};
constexpr int kRevealsPerRow = 5;
constexpr Vec2 kDesignatedOffset{0, -66};
constexpr float kPresentationSeconds = 1;

/// The rows are centred.
Vec2 placeOf(int index, int count) {
    // Rounds up: 5 rewards make 4 / 5 + 1 = 1 row, and 6 make 5 / 5 + 1 = 2.
    const int rows = (count - 1) / kRevealsPerRow + 1;
    const int columns = std::min(count, kRevealsPerRow);
    // For index 7 of 10 the column is 2 - 2 = 0 and the row 1 - 0.5 = 0.5, which gives x = 480 and
    // y = 340 - 70 = 270. For index 0 of 3 it is x = 480 - 150 = 330 and y = 340.
    return kRevealPlace +
           Vec2{(static_cast<float>(index % kRevealsPerRow) - static_cast<float>(columns - 1) / 2) * kRevealPitch.width,
                (static_cast<float>(index / kRevealsPerRow) - static_cast<float>(rows - 1) / 2) * kRevealPitch.height};
}

}  // namespace

ShowDepotItemLayer::ShowDepotItemLayer(Args args) : args_(std::move(args)) {
    // The z of 1 keeps the buttons over the stages, which play() adds later without one.
    buttons_ = add(csh::createNormal("res/ncsui/showDepotRewardCell.json"), 1);
    UIScale::place(buttons_.get(), {UIScale::posCenter.x, 0});
    buttons_->find<engine::Label>("lab_num")->setText(std::to_string(args_.price));
    buttons_->find<ui::Image>("img")->setImage(DrawPool(args_.costType).costSpriteName);
    buttons_->find<ui::Button>("btn_again")->onTap([this] { drawAgain(); });
    buttons_->find<ui::Button>("btn_confirm")->onTap([this] {
        // The event uses nothing of the layer, so it can follow the removal.
        removeFromParent();
        EventHelper::sendEvent(Constant::Event::NET_SHOW_CARD_OK);
    });
    play();
}

std::string ShowDepotItemLayer::rewardOf(const std::string& drawn, bool usesSecondLibrary) {
    // A comma marks an award text; anything else is taken for the `tempID` of a library row, which
    // has to exist.
    if (drawn.find(',') != std::string::npos) return drawn;
    return DataManager::requireItem(usesSecondLibrary ? "rewardLibraryTwo" : "rewardLibrary", "tempID", drawn)
        .text("reward");
}

void ShowDepotItemLayer::play() {
    // The figures and the pending presentation belong to the stage and go with it.
    if (stage_) stage_->removeFromParent();
    stage_ = emplace<Node>();
    const int count = static_cast<int>(args_.rewards.size());
    buttons_->find<engine::Label>("lab_title")->setText(fmt::format("再买{}个", count));
    buttons_->setVisible(true);
    for (int i = 0; i < count; ++i) {
        const DrawnThing& thing = args_.rewards[i];
        auto* figure = stage_->emplace<SkeletonPlayer>("res/ui_animation/chouka.json");
        figure->setPosition(placeOf(i, count));
        // The handler takes copies, because drawAgain() replaces the rewards that `thing` refers
        // to.
        figure->addEventHandler("show", [this, thing, place = figure->position()] { reveal(thing, place); });
        figure->Play(thing.drawn.id == args_.designatedID ? "blue" : "yellow");
    }
    stage_->delay(kPresentationSeconds, [this] { presentTroop(); });
}

void ShowDepotItemLayer::reveal(const DrawnThing& thing, Vec2 place) {
    auto* burst = stage_->emplace<engine::ParticleSystem>("res/particle/chouka/blast.plist");
    burst->setPosition(place);
    burst->removeWhenDone();
    showDrawnCard(*stage_, thing.got, place);
    if (thing.drawn.id == args_.designatedID) {
        stage_->add(Label::create(
            {.text = "积分指定物品", .fontSize = 15, .color = COLOR_YELLOW, .pos = place + kDesignatedOffset}));
    }
}

void ShowDepotItemLayer::presentTroop() {
    EventHelper::sendEvent(Constant::Event::NET_SHOW_CARD_ANIMATION);
    // Only the first troop in the list is presented, while the event above is sent even if there
    // is none.
    const auto troop = std::ranges::find(args_.rewards, Constant::TYPETAB::SOLDIER,
                                         [](const DrawnThing& thing) { return thing.drawn.type; });
    if (troop != args_.rewards.end()) add(std::make_unique<ShowCard>(presentationOf(*troop)), OverlayZ::kPopup);
}

void ShowDepotItemLayer::drawAgain() {
    // Hidden buttons keep the player from asking twice. If nothing was drawn they come back at
    // once, with the old rewards still on the stage; otherwise play() shows them.
    buttons_->setVisible(false);
    drawCards(this, args_.costType, args_.rewards.size() == 1 ? 1 : 10, [this](std::optional<Draw> draw) {
        if (!draw) return buttons_->setVisible(true);
        if (args_.onPoints) args_.onPoints(draw->totalPoint);
        // The awards are translated in place, and this has to happen before things() reads them.
        // The second library counts for single draws only.
        for (std::string& award : draw->awards) {
            award = rewardOf(award, args_.usesSecondLibrary && draw->times == 1);
        }
        args_.rewards = draw->things();
        // 0 stands for no designated reward.
        args_.designatedID = draw->snaps.empty() ? 0 : draw->snaps.front().id;
        play();
        se::PlayEffect("res/sound/chouka.mp3");
    });
}

}  // namespace salient
