/*
 * Puts an offered map fight before the player and sends his answer to the server. The constructor
 * keeps the event as a ready request, and both answers are copies of it that differ only in
 * `isSelected`. A refusal shrinks the panel away at once, while a consent waits for the server and
 * then branches: an encounter is played from the record in the reply, a field battle opens a
 * tactical map. Every path that ends the offer, save the one without a map, goes through
 * `beginClosing`, so that taps, a resync and the animation cannot end it twice.
 */
#include "client/Layer/Campaign/EncounterEventLayer.h"

#include "base/Random.h"
#include "client/Com/EventHelper.h"
#include "client/Com/Routes/Battle.h"
#include "client/Com/Routes/TacticalMap.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/RunState.h"
#include "client/Layer/Campaign/AwardRow.h"
#include "client/Layer/Campaign/StageView.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/SkeletonPlayer.h"
#include "client/Widget/Transition/CloudLoading.h"
#include "client/Widget/Transition/Loading.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "common/Rules/FightStarCheck.h"
#include "engine/Text/Label.h"
#include "engine/UI/Button.h"

namespace salient {
namespace {

constexpr Color kEncounterVeil{0, 0, 0, 175};
constexpr int kZ = 9999;
constexpr float kAwardSpacing = 92;
constexpr float kShrinkSeconds = 0.2f;
constexpr float kBattleFadeSeconds = 0.5f;

/// Nothing when no bracket holds the level.
std::optional<int> drawFieldMap(int level) {
    // The first bracket that holds the level wins. Both ends count: with levels 10,20 a player of
    // level 20 still belongs. `RandomMaps` is read as the two ends of a range and not as a list,
    // so 3,7 may give any map from 3 to 7.
    for (const Row* bracket : DataManager::getTempData("WarGameMapTemp")) {
        const std::vector<int> levels = bracket->integers("levelBet");
        const std::vector<int> maps = bracket->integers("RandomMaps");
        if (levels.at(0) <= level && level <= levels.at(1)) {
            return base::Random::rules().between(maps.at(0), maps.at(1));
        }
    }
    return std::nullopt;
}

}  // namespace

// `request_` carries the server's own description of the event back to it, with "0" in place of an
// empty `eID`. It is declared before `isFieldBattle_` and so is set first, which lets the checked
// `value()` run before the plain dereference.
EncounterEventLayer::EncounterEventLayer(int stageID, const UnknowEventRequest::Reply& event, OwnedCallback closeBack)
    : Veil(kEncounterVeil),
      request_{.guanKaTempID = stageID,
               .event = static_cast<Byte>(event.event.value()),
               .isP = event.isP,
               .name = event.name,
               .eID = event.eID.empty() ? "0" : event.eID},
      isFieldBattle_(MapEvent{*event.event} == MapEvent::FieldBattle),
      closeBack_(std::move(closeBack)),
      bg_(add(csh::createNormal("res/ncsui/encounterInfo.json"))) {
    setZ(kZ);
    UIScale::place(bg_);
    describe(event);
    for (const char* name : {"closeBtn", "returnBtn"}) bg_->find<ui::Button>(name)->onTap([this] { decline(); });
    bg_->find<ui::Button>("goBtn")->onTap([this] { accept(); });
    EventHelper::addListener(this, Constant::Event::NET_RESYNCED, [this] {
        // After a resync the marker may be gone from the player's data. The offer then closes
        // without an answer and without running `closeBack_`. Each kind of fight has its own
        // marker colour.
        const MarkerKind kind = isFieldBattle_ ? MarkerKind::Blue : MarkerKind::Yellow;
        if (!hasMarker(*request_.guanKaTempID, kind) && beginClosing()) removeFromParent();
    });
}

void EncounterEventLayer::describe(const UnknowEventRequest::Reply& event) {
    for (const char* part : {"iconBg", "nameBg", "fightPowerBg", "titleSprite"}) {
        bg_->find(part)->setVisible(!isFieldBattle_);
    }
    bg_->find("alert")->setVisible(isFieldBattle_);
    bg_->find<engine::Label>("nameBg/label")->setText(event.name);
    bg_->find<engine::Label>("label2")->setText(std::to_string(event.fightValue));

    Node* container = bg_->find("awardContainer");
    container->emplace<AwardRow>(isFieldBattle_ ? Campaign::fieldBattleAwards(FightStarCheck::kMaxStars)
                                                : Campaign::encounterAwards(event.level),
                                 container->size(), kAwardSpacing);
}

// Works on a copy, so that `request_` stays fit for another answer if the first one leads nowhere.
EventRequest EncounterEventLayer::answer(bool isSelected) const {
    EventRequest request = request_;
    request.isSelected = isSelected;
    return request;
}

void EncounterEventLayer::decline() {
    if (!beginClosing()) return;
    // If the server refuses, the marker stays on the map.
    NetworkManager::sendPack(Owner::none(), answer(false), Wait::AtOnce,
                             [declined = closeBack_](const EventRequest::Reply& reply) {
                                 if (!reply.refused) declined();
                             });
    bg_->run(act::sequence({act::scaleTo(kShrinkSeconds, 0), act::call([this] { removeFromParent(); })}));
}

// Any result but 1 leaves the offer open, and the player may tap again or decline. The layer is
// not marked as closing until a battle is about to start.
void EncounterEventLayer::accept() {
    NetworkManager::sendPack(this, answer(true), Wait::AtOnce, [this](const EventRequest::Reply& reply) {
        if (reply.res != 1) return;
        isFieldBattle_ ? startFieldBattle() : playEncounter(reply);
    });
}

void EncounterEventLayer::playEncounter(const EventRequest::Reply& reply) {
    const FightArgs args{.mode = Constant::FightMode::ZAOYUZHAN,
                         .isrecord = true,
                         .recordjson = reply.fuckVsSnap.value().vobj.value(),
                         .itemid = Tool::zipAwards(reply.awardTypes, reply.awardTempIDs, reply.awardCounts)};
    // The animation is added to the layer itself, not to `bg_`, or it would be hidden along with
    // the panel. The handler copies `args`, since it runs long after this method has returned.
    bg_->setVisible(false);
    auto* clash = emplace<SkeletonPlayer>("res/ui_animation/zaoyuzhan.json");
    clash->setPosition(VisibleRect::center());
    clash->addEventHandler("show", [this, args] {
        // However often the animation raises it, there is one battle.
        if (!beginClosing()) return;
        Loading::goTo([args] { return Routes::battleScene(args); }, kBattleFadeSeconds, true)->setZ(kZ);
    });
    clash->Play("animation");
}

void EncounterEventLayer::startFieldBattle() {
    const std::optional<int> map = drawFieldMap(PlayerInfo::state.player.level);
    if (!map) {
        // No bracket fits the level, so there is no battle to open. The callback runs here as it
        // does after a refusal, and the layer goes at once.
        ShowText::createAndRun("敌军已经撤离");
        closeBack_();
        return removeFromParent();
    }
    // From here on a resync or a tap on the close button finds the closing begun and does nothing.
    beginClosing();
    // Captures the map and the stage by value, so the callback does not depend on the layer. The
    // stage is noted once the scene has been built.
    CloudLoading::createAndRun([map = *map, stageID = *request_.guanKaTempID] {
        auto scene = Routes::tacticalMapScene(map);
        runState.YEZHAN_GUANKATEMPID = stageID;
        return scene;
    });
}

}  // namespace salient
