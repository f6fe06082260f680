/*
 * Runs the scrolling map of one chapter, on which the player drives a truck to stages and event
 * markers. The constructor picks the chapter, builds the map, shows the stages and then places the
 * truck. After that touches set finger_, onUpdate steers the truck and scrolls the map, and a
 * release drives the truck to its goal, where checkArrival opens a stage's popup or asks the
 * server for an event. stops_ and pointData_ run in parallel: index i in both is stage number i +
 * 1. isTouch_ holds back steering during the opening and after an arrival.
 */
#include "client/Layer/Campaign/CheckPoint.h"

#include <algorithm>
#include <cmath>
#include <set>

#include "client/Com/Routes/Campaign.h"
#include "client/Com/Routes/LineUp.h"
#include "client/Global/BattleOptions.h"
#include "client/Global/CheckPointTool.h"
#include "client/Global/HelpLogic.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/Settings.h"
#include "client/Layer/Campaign/EncounterEventLayer.h"
#include "client/Layer/Campaign/EvnetLayer.h"
#include "client/Layer/Campaign/GuanqiaDetail.h"
#include "client/Layer/Campaign/StageActions.h"
#include "client/Layer/Campaign/StageIcon.h"
#include "client/Layer/Campaign/StarProgress.h"
#include "client/Layer/Campaign/Truck.h"
#include "client/Network/NetworkManager.h"
#include "client/Scene/NewMainScene.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/Transition/Loading.h"
#include "client/Widget/WeatherLayer.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "engine/Skeleton/Skeleton.h"

namespace salient {
namespace {

constexpr std::string_view kChapterKey = "chapterID";
constexpr std::string_view kBackgroundFolder = "res/not_package/CheckPointBmg/";

constexpr float kScreenWidth = UIScale::disSize.width;
constexpr float kScreenMiddle = kScreenWidth / 2;
/// How far the map can be scrolled beyond the last stage shown.
constexpr float kReachBeyondStage = 350;
// Added to a stop's position, both for the first placing and for a touch on a stage, so the truck
// parks at the same spot either way: a stop at (300, 200) gives (365, 285).
constexpr Vec2 kParkingInIcon{65, 85};
constexpr Vec2 kFurtherArrowPlace{900, 270};
constexpr Vec2 kStarBarPlace{150, 36};

constexpr int kTruckZ = 2;
constexpr int kWeatherZ = 100;
constexpr int kStarBarZ = 101;

constexpr float kOpeningSeconds = 2.2f;
constexpr float kRestSeconds = 0.5f;
constexpr float kLockedToastSeconds = 0.5f;
constexpr float kSelectionOpensSeconds = 0.6f;

const Row& stageRow(int stageID) {
    return DataManager::requireItem("GuanKaTemp", "tempID", stageID);
}

/// The numbers of the stages that show, open or not, because one before them is passed.
std::set<int> announcedNumbers(const std::vector<StageView>& stages) {
    std::set<int> numbers;
    for (const StageView& stage : stages) {
        if (!stage.record.isPass) continue;
        // afterGuanka lists stage ids, while the icons go by the number within the chapter, so
        // each id is looked up for its guanKa. The set drops repeats when two passed stages lead
        // to the same one.
        for (int next : stage.row->integers("afterGuanka")) numbers.insert(stageRow(next).integer("guanKa"));
    }
    return numbers;
}

}  // namespace

std::unique_ptr<Scene> CheckPoint::scene(const CheckPointArgs& args) {
    auto scene = std::make_unique<NewMainScene>(
        HubOptions{.uifiles = {"res/package/guankaditu_1.plist", "res/CheckPointUI/checkpoint_1.plist"}});
    CheckPoint* layer = scene->add(std::make_unique<CheckPoint>(args), {}, kTag);
    scene->topBar()->useBackBtn();
    // Without a bigID, as when the map was opened by stage, the chapter scene falls back to the
    // last big chapter that is open.
    scene->setBack([bigID = args.bigID] { Loading::goTo([=] { return Routes::chapterScene(bigID); }); });
    HelpLogic::resumeLessons(GuidePage::StageMap);
    layer->showHelpLayer(scene.get());
    return scene;
}

// With neither a big chapter nor a stage named, the scene counts as a return, and placeTruck puts
// the truck back where the player last entered.
CheckPoint::CheckPoint(const CheckPointArgs& args) : isReturn_(!args.bigID && !args.stageID) {
    CheckPointArgs named = args;
    // This works on a copy, in which a stage's big chapter and chapter are filled in for showTalk.
    // It must come first, as the steps below need bigID_ and chapterID_.
    chooseChapter(named);
    oldMapID_ = CheckPointTool::getLastEntered(bigID_, chapterID_);

    buildMap(DataManager::requireItem("ChapterTemp", "tempID", chapterID_));
    addStarBar();
    // showStages needs the stops from buildMap and the star bar, so both come before it.
    // placeTruck comes after it, because it looks for a stage's icon and scrolls within openMax_.
    PlayerInfo::keepShown(this, [this] { showStages(); });
    placeTruck(args.stageID);
    setTouchEvent();
    enableUpdate();
    keepLessonTrue(this);
    showTalk(named);

    Tool::setInitGameSpeed();
}

void CheckPoint::chooseChapter(CheckPointArgs& args) {
    // A stage outranks the ids passed along with it. Without a stage, each missing id comes from
    // the saved values, or is 1 if nothing was saved.
    if (args.stageID) {
        args.bigID = stageRow(*args.stageID).integer("bigChapterID");
        args.chapter = stageRow(*args.stageID).integer("chapter");
    }
    bigID_ = args.bigID.value_or(Tool::getIntegerForKey(kBigChapterKey, 1));
    chapterID_ = args.chapter.value_or(Tool::getIntegerForKey(kChapterKey, 1));
    // The choice is saved at once, so a later scene without arguments opens the same chapter:
    // after big chapter 2, chapter 3 it shows 2 and 3 again.
    saveShown(bigID_, chapterID_);
}

void CheckPoint::saveShown(int bigChapterID, int chapter) {
    Tool::setIntegerForKey(kBigChapterKey, bigChapterID);
    Tool::setIntegerForKey(kChapterKey, chapter);
}

void CheckPoint::buildMap(const Row& chapter) {
    map_ = add(csh::createNormal(fmt::format("res/CheckPointUI/GuanKaPanle_{}.json", chapterID_)));
    // With the anchor at the left edge, x = 0 shows the start of the map, and scrolling forward
    // makes x negative. followTruck counts on this.
    map_->setAnchor(Anchor::Left);
    map_->setPosition(0, VisibleRect::center().y);
    UIScale::setBmgScaleFill(map_.get(), UIScale::disSize);

    // The order of the children in the layout gives the stages their numbers: the first child is
    // stage 1, at index 0.
    for (Node* place : map_->find("Panel_Big")->children()) stops_.push_back({.place = place});

    map_->find<ui::Image>("Bmg")->setImage(fmt::format("{}{}", kBackgroundFolder, chapter.text("img")));
    auto* overlay = map_->find<ui::Image>("Image_15");
    overlay->setVisible(!chapter.text("imgTwo").empty());
    // The image is set only if the chapter names one, as the path would otherwise be the bare
    // folder.
    if (overlay->isVisible()) overlay->setImage(fmt::format("{}{}", kBackgroundFolder, chapter.text("imgTwo")));

    // The arrow and the weather are added to the layer and not to map_, so they stay in place
    // while the map scrolls.
    auto* arrow = emplace<engine::Skeleton>("res/ui_animation/jinjie.json");
    arrow->setAnimation("arrow", true);
    UIScale::place(arrow, kFurtherArrowPlace);
    furtherArrow_ = arrow;

    add(std::make_unique<WeatherLayer>(chapter.integer("guanKaWeather")), kWeatherZ);
}

void CheckPoint::addStarBar() {
    starBar_ = add(std::make_unique<StarProgress>(), kStarBarZ);
    UIScale::place(starBar_.get(), kStarBarPlace);
    starBar_->awardStatusRequest(CheckPointTool::getChapterID(bigID_, chapterID_), Difficulty::Normal);
}

// Runs again whenever the player's data changes. An icon is made once and from then on just
// updated, so a stage that has appeared stays on the map. The layout needs at least as many places
// as the chapter has stages, or stops_.at throws.
void CheckPoint::showStages() {
    pointData_ = getServerData(bigID_, chapterID_);
    const std::set<int> announced = announcedNumbers(pointData_);
    for (std::size_t i = 0; i < pointData_.size(); ++i) {
        const StageView& stage = pointData_[i];
        Stop& stop = stops_.at(i);
        const int number = static_cast<int>(i) + 1;
        if (stop.icon) {
            stop.icon->update(stage);
        } else if (stage.open || announced.contains(number)) {
            stop.icon = stop.place->emplace<StageIcon>(stage, number);
            // The limit only grows, to the furthest stage shown plus the reach beyond it. On a map
            // 3000 wide, a stop at 1200 gives 1550, while one at 2800 is cut to 3000. std::clamp
            // requires the map to be no narrower than the screen.
            openMax_ = std::max(openMax_, std::clamp(stop.place->x() + kReachBeyondStage, kScreenWidth, map_->width()));
        }
    }
    const ChapterSummary summary(pointData_);
    starBar_->setProgress(summary.starsGot, summary.starsMax);
}

// There are three ways to begin. A return puts the truck at the stage last entered and takes
// touches at once. A named stage puts it there and marks that stage with a pointer. With only a
// chapter given, the truck stays where its own constructor left it. The last two hold touches back
// for the opening.
void CheckPoint::placeTruck(std::optional<int> stageID) {
    truck_ = map_->add(std::make_unique<Truck>(*map_), kTruckZ);
    if (isReturn_) {
        planeSetInitPos(oldMapID_);
        truck_->idle();
        isTouch_ = true;
        return;
    }
    if (stageID) {
        planeSetInitPos(*stageID);
        // A stage that is neither open nor announced has no icon, and then there is nothing to
        // point with.
        if (const Ref<StageIcon>& icon = stopOf(*stageID).icon) icon->showPointer();
    }
    pauseTouches(kOpeningSeconds);
}

void CheckPoint::planeSetInitPos(int stageID) {
    truck_->setPosition(stopOf(stageID).place->position() + kParkingInIcon);
    // The map is scrolled right away, so the truck is in view from the first frame.
    followTruck();
}

CheckPoint::Stop& CheckPoint::stopOf(int stageID) {
    const Row* stage = DataManager::getMapTemp(stageID);
    const int index = stage ? stage->integer("guanKa") - 1 : 0;
    // A guanKa of 4 gives index 3. An unknown stage, or a number outside the map's stops, falls
    // back to the first stop instead of failing.
    return stops_.at(index >= 0 && index < std::ssize(stops_) ? index : 0);
}

void CheckPoint::setTouchEvent() {
    // Shared by the start and the moves of a touch: it just records the finger, and onUpdate does
    // the steering frame by frame.
    const auto hold = [this](const Touch& touch) {
        finger_ = touch.location;
        return true;
    };
    const auto release = [this](const Touch& touch) {
        finger_.reset();
        // Only a release has the arrival checked, so passing over a stage with the finger down
        // opens nothing. A cancelled touch merely lets go of the finger.
        if (isTouch_) truck_->driveTo(aimOf(touch.location), [this] { checkArrival(); });
    };
    listenToTouches(
        {.began = hold, .moved = hold, .ended = release, .cancelled = [this](const Touch&) { finger_.reset(); }});
}

Vec2 CheckPoint::aimOf(Vec2 touched) const {
    const auto isMarked = [touched](const Stop& stop) { return stop.icon && stop.icon->markerAt(touched); };
    const auto isShown = [touched](const Stop& stop) { return stop.icon && stop.icon->isOnScreen(touched); };
    // A boss's screen stands over the ground around his stage, or over the next one.
    const auto stage = std::ranges::find_if(stops_, isShown);
    // A marker under the finger wins over the stage's screen, and the truck then goes to the exact
    // point touched, where checkArrival can find the marker. Open ground is treated the same way.
    if (stage == stops_.end() || std::ranges::any_of(stops_, isMarked)) return map_->toLocal(touched);
    return stage->place->position() + kParkingInIcon;
}

void CheckPoint::pauseTouches(float seconds) {
    // finger_ is still recorded during the pause, so a finger that is held down steers again as
    // soon as the pause ends.
    isTouch_ = false;
    delay(seconds, [this] { isTouch_ = true; });
}

void CheckPoint::onUpdate(float) {
    if (!isStagePointedAt()) followTruck();
    if (!finger_) {
        truck_->refreshMarks();
    } else if (isTouch_) {
        truck_->follow(map_->toLocal(*finger_));
    }
    // Without its reach, openMax_ is the x of the furthest stage, unless the limit was clamped. If
    // openMax_ is 1550 and half a screen is 480, the arrow shows while the truck is left of 720.
    furtherArrow_->setVisible(openMax_ - kReachBeyondStage - truck_->x() > kScreenMiddle);
}

void CheckPoint::followTruck() {
    // The part of the scale beyond a whole number: 1.25 gives 0.25, and an unscaled map gives 0.
    const float enlargement = std::fmod(map_->scaleX(), 1.0f);
    const float rightLimit = VisibleRect::right().x - openMax_ - 2 * kScreenWidth * enlargement;
    // Shifts the map so that the truck comes to the middle of the screen, within two limits. On an
    // unscaled map and a screen 960 wide, openMax_ 1550 makes the right limit -590. A truck at
    // world x 700 with the map at -100 then moves the map to -320. The outer limit of 0 has the
    // last word, so no gap opens at the left edge.
    map_->setX(std::min(0.0f, std::max(rightLimit, map_->x() + kScreenMiddle - truck_->worldPosition().x)));
}

// Called when a drive after a release ends. The stages are tried in order and the first match
// decides. At each stage the event marker comes before the stage itself, so a marker close to a
// stage is not hidden by it.
void CheckPoint::checkArrival() {
    truck_->clearTarget();
    for (std::size_t i = 0; i < pointData_.size(); ++i) {
        const Stop& stop = stops_.at(i);
        const Row& stage = *pointData_[i].row;
        if (const auto marker = stop.icon ? stop.icon->markerAt(truck_->worldPosition()) : std::nullopt) {
            pauseTouches(kRestSeconds);
            return askForEvent(stage, *marker);
        }

        const bool isThere = stop.place->bounds().contains(truck_->nose());
        // The first closed stage ends the search, and later ones are not looked at. If the truck
        // stands on it and its icon shows, the player is told the level it needs.
        if (!pointData_[i].open) {
            if (isThere && stop.icon) {
                ShowText::createAndRun(fmt::format("角色等级达到{}级开启", stage.text("levelLimit")),
                                       kLockedToastSeconds);
            }
            return;
        }
        if (isThere) {
            // The pause keeps the truck from being sent off again while the popup opens.
            pauseTouches(kRestSeconds);
            return toFight(stage);
        }
    }
    truck_->idle();
}

void CheckPoint::toFight(const Row& stage) {
    // One popup is kept under its tag and used for every stage, so its callback has to be set anew
    // each time, before it is shown.
    auto* popup = parent()->tryChild<GuanqiaDetail>(GuanqiaDetail::kTag);
    if (!popup) popup = parent()->add(std::make_unique<GuanqiaDetail>(), OverlayZ::kPopup, GuanqiaDetail::kTag);
    // The reference is to the table row that the StageView points to, not to pointData_, which
    // showStages replaces.
    popup->setFightCallBack(this, [this, &stage] { selectTroops(stage); });
    popup->show(stage);
}

// As with a boss, the selection calls askToEnter and the answer goes to onReply. Here any refusal
// leads to the offer of stamina, and the stage's mapType sets the mode of the selection.
void CheckPoint::selectTroops(const Row& stage) {
    const auto onReply = [this, &stage](const EnterGuanKaRequest::Reply& reply) {
        reply.result == 1 ? enter(stage) : offerStaminaFor(stage);
    };
    const auto askToEnter = [this, &stage, onReply] {
        NetworkManager::sendPack(this, EnterGuanKaRequest{.guanKaTempID = stage.integer("tempID")}, Wait::AtOnce,
                                 onReply);
    };
    Routes::openTroopSelection(this, {.mode = stage.integer("mapType"), .callBack = askToEnter});
    // The help waits a moment, so that the selection is up before the next cue is shown.
    delay(kSelectionOpensSeconds, [this] { showHelpLayer(); });
}

void CheckPoint::enter(const Row& stage) {
    endLesson();
    playStage(stage);
}

void CheckPoint::askForEvent(const Row& stage, MarkerKind kind) {
    const int stageID = stage.integer("tempID");
    const auto open = [this, &stage, stageID, kind](const UnknowEventRequest::Reply& reply) {
        // The server may answer without an event, and then nothing opens.
        if (!reply.event) return;
        const MapEvent event{*reply.event};
        const OwnedCallback closeBack{this, [this, stageID, kind] { closeEvent(stageID, kind); }};
        if (event == MapEvent::Investigation) {
            // An investigation opens from a marker of either kind. A fight has to fit the marker:
            // a blue one takes a field battle, any other an encounter, and an event that does not
            // fit opens nothing.
            parent()->emplace<EvnetLayer>(stageID, closeBack);
        } else if (event == (kind == MarkerKind::Blue ? MapEvent::FieldBattle : MapEvent::Encounter)) {
            parent()->emplace<EncounterEventLayer>(stageID, reply, closeBack);
            // A field battle is recorded as the stage last entered, the record by which a
            // returning scene places the truck.
            if (event == MapEvent::FieldBattle) CheckPointTool::saveLastEntered(stage);
        }
    };
    NetworkManager::sendPack(this, UnknowEventRequest{.guanKaTempID = stageID}, Wait::AtOnce, open);
}

std::unique_ptr<Scene> Routes::chapterMapScene(int bigChapter, int chapter) {
    return CheckPoint::scene({.bigID = bigChapter, .chapter = chapter});
}

std::unique_ptr<Scene> Routes::stageMapScene(int stageID) {
    // A boss chapter has no map: its node on the big chapter's is the way in.
    const Row& stage = stageRow(stageID);
    if (Difficulty{stage.integer("guanKaDiff")} == Difficulty::Boss) return chapterScene(stage.integer("bigChapterID"));
    return CheckPoint::scene({.stageID = stageID});
}

std::unique_ptr<Scene> Routes::lastStageMapScene() {
    // Empty arguments make this a return: the saved chapter opens, with the truck at the stage
    // last entered there.
    return CheckPoint::scene({});
}

}  // namespace salient
