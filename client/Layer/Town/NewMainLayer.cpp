/*
 * Assembles the town scene and runs it: three panorama layers moved together by one share, taps
 * handed to the front layer, and the tutorial's guides. Drag and wheel both go through pan(),
 * which also stores the share, so that the next town of the same login starts there. On entry, and
 * again when HelpLogic reports the lessons as known, beginGuide() waits briefly, shows the guide
 * that is due and then asks the server about the robbery. A successful reply leads back into
 * showHelpLayer().
 */
#include "client/Layer/Town/NewMainLayer.h"

#include <algorithm>
#include <cmath>

#include "client/Com/Constant.h"
#include "client/Com/Routes/LineUp.h"
#include "client/Com/Routes/Town.h"
#include "client/Com/Routes/Troop.h"
#include "client/Global/HelpLogic.h"
#include "client/Global/LoginState.h"
#include "client/Layer/Town/CommanderHomePageIcon.h"
#include "client/Layer/Town/CurrentLayer.h"
#include "client/Network/NetworkManager.h"
#include "client/Scene/NewMainScene.h"
#include "client/Widget/Card/FormationControlThree.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Overlay.h"
#include "client/Widget/Popup/ModalLayer.h"
#include "common/Protocol/DuoBao.h"

namespace salient {
namespace {

using OpenControl::func;

/// Where the player has dragged the town to.
float& keptShare = LoginState::make<float>();
/// The player has been told of the robbery. On his later visits the town only points at it.
bool& wasRobberyExplained = LoginState::make<bool>();

constexpr Vec2 kMidLayerOffset{0, -40};
constexpr Vec2 kStripPlace{480, -25};
constexpr Vec2 kMedallionPlace{120, 85};
// Compared with the sideways travel alone, so a touch that moves only up or down still counts as a
// tap. A drag this short both pans the town and taps.
constexpr float kTapSlop = 5;
constexpr float kWheelStep = 120;
constexpr float kWheelSeconds = 0.12f;
// The lower end of the range that slideTo() accepts.
constexpr float kRightEnd = -1;

constexpr float kGuideDelay = 0.4f;
constexpr int kGuideAction = 1;
constexpr float kRobberyGuideDelay = 0.1f;
constexpr int kGuideZ = 3000;
constexpr Vec2 kGuidePoint{685, 160};

/// What the town points at when `cue` is due.
struct Turn {
    Cue cue;
    // 0 stands for no building: getHelpLayerButton() then returns null and the guide takes
    // kGuidePoint instead.
    int button = 0;
};

constexpr Turn kTurns[] = {
    {Cue::Welcome},
    {Cue::Alarm},
    {Cue::Departure},
    {Cue::FirstFlight, NewMainLayer::kPlane},
    {Cue::SecondFlight, NewMainLayer::kPlane},
    {Cue::SupplyStation, NewMainLayer::kSupply},
    {Cue::ExplainRobbery},
};

void gotoTroopMain(const FormationControlThree::Selection& card) {
    if (!OpenControl::getData(func::troop, OpenControl::Tip::Show)) return;
    // The id is copied, so the closure does not depend on the card reference after this call.
    Loading::goTo([id = card.soldierID] { return Routes::troopScene(id); });
}

}  // namespace

std::unique_ptr<Scene> Routes::townScene() {
    auto scene = std::make_unique<NewMainScene>(HubOptions{.disbtn = {Constant::MenuButtonID::MainPage}});
    scene->showNewUI(true);
    scene->emplace<NewMainLayer>();
    return scene;
}

NewMainLayer::NewMainLayer() {
    layers_ = {
        emplace<ParallaxLayer>("res/ncsui/MainLayer2.json", Anchor::Top, VisibleRect::top()),
        emplace<ParallaxLayer>("res/ncsui/MainLayer3.json", Anchor::Bottom, VisibleRect::center() + kMidLayerOffset)};
    // Kept by its own type as well, for the taps, the guide's targets and the reach by which pan()
    // measures.
    currentLayer_ = emplace<CurrentLayer>();
    layers_.emplace_back(currentLayer_);
    // Has to follow the filling of layers_, since slideTo() moves only the layers found there.
    slideTo(keptShare);
    enableUpdate();
    addLineUp();
    UIScale::place(emplace<CommanderHomePageIcon>(), kMedallionPlace);

    const auto tap = [this](const Touch& touch) {
        if (std::abs(touch.travel().x) <= kTapSlop) currentLayer_->checkClick(touch.location);
    };
    listenToTouches({.moved = [this](const Touch& touch) { pan(touch.delta().x); }, .ended = tap});
}

void NewMainLayer::addLineUp() {
    formationControl_ = emplace<FormationControlThree>(FormationControlThree::Mode::Town);
    UIScale::place(formationControl_.get(), kStripPlace);
    formationControl_->setSelectCallBack(gotoTroopMain);
    formationControl_->setSelectCardFunc(
        [this] { Routes::openTroopSelection(this, {.mode = TroopSelectionArgs::kSaveOnly}); });
}

void NewMainLayer::onEnter() {
    // No road leads back from the town, so whatever a battle has left under it can go.
    Director::get().dropCoveredScenes();
    listeners_.onAny(
        this, [this] { beginGuide(); }, HelpLogic::NET_GUIDE_KNOWN);
    beginGuide();
}

void NewMainLayer::onUpdate(float /*seconds*/) {
    robberyHint_.follow(*this, isVeiled(*this));
}

void NewMainLayer::beginGuide() {
    HelpLogic::resumeLessons(GuidePage::Town);
    // Before the lessons were known the player may have dragged the town, which they forbid.
    if (!HelpLogic::isBeyond(Lesson::Last)) slideTo(0);
    // Nothing is to be opened under the tutorial's first word.
    if (HelpLogic::findDue(kTurns)) {
        // The shield lasts as long as the wait for the guide below, so taps are blocked just until
        // the guide is due to appear.
        Node* shield = parent()->add(std::make_unique<ModalLayer>(), kGuideZ);
        shield->setName("unread");
        shield->run(act::sequence({act::delay(kGuideDelay), act::removeSelf()}));
    }
    // A second call during the wait drops the first timer, so the delayed part runs once, counted
    // from the latest call.
    stopAction(kGuideAction);
    delay(
        kGuideDelay,
        [this] {
            // The layer may have left the stage during the wait.
            if (!stageOf(*this)) return;
            showHelpLayer(parent());
            checkDuoBaoOpen();
        },
        kGuideAction);
}

void NewMainLayer::slideTo(float share) {
    share_ = std::clamp(share, -1.0f, 1.0f);
    for (const Ref<ParallaxLayer>& layer : layers_) layer->slideTo(share_);
}

void NewMainLayer::pan(float distance) {
    // The wheel is held back by this too, as it pans through here.
    if (!HelpLogic::isBeyond(Lesson::Last)) return;
    // With a reach of 400, a drag of -100 lowers the share by 0.25. What is kept below is share_
    // after clamping, so dragging on past an end stores no more than 1 or -1.
    slideTo(share_ + distance / currentLayer_->reach());
    keptShare = share_;
}

bool NewMainLayer::onWheel(Vec2 /*world*/, Vec2 notches) {
    // Most wheels only turn up and down: down is towards the right end. The glides of quick notches add up.
    run(act::tween(kWheelSeconds,
                   [this, distance = (notches.y - notches.x) * kWheelStep, done = 0.0f](float progress) mutable {
                       // The progress is the total so far, so each step pans only by what has been
                       // added since the last. A distance of -120 with progress 0.25 and then 1
                       // pans by -30 and then by -90.
                       pan(distance * (progress - std::exchange(done, progress)));
                   }));
    return true;
}

Node* NewMainLayer::getHelpLayerButton(int number) {
    switch (number) {
        case kPlane: return currentLayer_->building(BuildingTag::Plane);
        case kSupply: return currentLayer_->building(BuildingTag::Supply);
        case kDuoBao: return currentLayer_->building(BuildingTag::Duobao);
        default: return nullptr;
    }
}

// The guide's own tap calls this again, so each call looks up the due cue anew, and nothing is
// shown once no entry of kTurns is due. The special cues are tested first because they leave the
// town, wait for the server or use the hint instead of the guide.
void NewMainLayer::showHelpLayer(Node* parent, Node*) {
    // The player may have closed the game before he was led here.
    if (HelpLogic::isOn(Lesson::BackToTown)) HelpLogic::sendNewMsg();
    if (HelpLogic::dueCue() == Cue::ExplainImproving) return Director::get().replaceScene(Routes::troopScene());
    // Only a successful reply in checkDuoBaoOpen() sets openDuoBao_, so a robbery guide that is
    // already on waits for it.
    if (HelpLogic::isOn(WeakGuide::Robbery) && !openDuoBao_) return;
    if (HelpLogic::dueCue() == Cue::RobberyBuilding) {
        help_.remove();
        return robberyHint_.show(Cue::RobberyBuilding, getHelpLayerButton(kDuoBao), *this->parent(), OverlayZ::kTopBar);
    }
    const Turn* turn = HelpLogic::findDue(kTurns);
    if (!turn) return;

    const Node* building = getHelpLayerButton(turn->button);
    help_.show({.cue = turn->cue,
                .point = building ? GuidePoint(building) : GuidePoint(kGuidePoint),
                .parent = parent,
                .z = kGuideZ,
                .onTap = [this] { showHelpLayer(); }});
}

void NewMainLayer::checkDuoBaoOpen() {
    if (HelpLogic::firstWeakGuide() != WeakGuide::Robbery || !OpenControl::getData(func::robResource)) return;
    NetworkManager::sendPack(this, DuoBaoOpenRequest{}, Wait::None, [this](const DuoBaoOpenRequest::Reply& reply) {
        // On such a reply openDuoBao_ stays false, and showHelpLayer() goes on holding the robbery
        // guide back.
        if (reply.isSuc != 1) return;
        openDuoBao_ = true;
        HelpLogic::begin(WeakGuide::Robbery);
        // The exchange yields the old value: false on the first success of a login, which leaves
        // the explanation due, and true on later ones, which skip to the building.
        if (std::exchange(wasRobberyExplained, true)) {
            HelpLogic::goOnWith(Cue::RobberyBuilding);
        } else {
            // Calls slideTo() and not pan(), so keptShare still holds the place the player chose
            // himself.
            slideTo(kRightEnd);
        }
        delay(kRobberyGuideDelay, [this] { showHelpLayer(parent()); });
    });
}

}  // namespace salient
