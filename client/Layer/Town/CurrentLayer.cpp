/*
 * Fills the town's front layer with animated buildings and creatures, keeps their animations and
 * marks in step with the player's data, and turns taps into actions. A tap runs from checkClick()
 * to playTap(), for buildings by way of tapBuilding(). playTap() lays a cover over the screen and
 * stores the action; endTap() lifts the cover and runs it. The "cut" event or the end of the
 * animation triggers that, whichever comes first. The cover doubles as the sign that a tap is
 * under way.
 */
#include "client/Layer/Town/CurrentLayer.h"

#include <fmt/format.h>

#include <algorithm>

#include "client/Com/CacheManager.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/RedPointSystem/ShowRedPoint.h"
#include "client/Global/RedPointSystem/TaskRed.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Popup/ModalLayer.h"
#include "client/Widget/SkeletonPlayer.h"
#include "client/Widget/csh.h"
#include "engine/Render/Sprite.h"
#include "engine/Text/Label.h"

namespace salient {
namespace {

constexpr int kSkeletonTag = 100;
constexpr int kPlateTag = 1;
constexpr int kCoverTag = 2007;

constexpr Vec2 kDecorPlace{50, 25};
constexpr Vec2 kPlatePlace{50, 15};
constexpr Vec2 kMarkPlace{100, 25};
constexpr Vec2 kTaskMarkPlace{0, 25};  ///< Clear of the red point.
constexpr Vec2 kLockPlace{0, 60};

// The layout tells the kinds apart by node name. A node with "panel" in its name must carry a tag
// that has a row in TownBuildingTable, as the constructor looks it up there.
bool isBuilding(const Node& site) {
    return site.name().find("panel") != std::string::npos;
}

BuildingTag tagOf(const Node& site) {
    return static_cast<BuildingTag>(site.tag());
}

SkeletonPlayer* skeletonOf(const Node& site) {
    return site.tryChild<SkeletonPlayer>(kSkeletonTag);
}

SkeletonPlayer* addSkeleton(Node& site, std::string_view name, Vec2 place) {
    // Behind the name plate.
    auto* skeleton =
        site.add(std::make_unique<SkeletonPlayer>(fmt::format("res/homepage/{}.json", name)), -1, kSkeletonTag);
    skeleton->setPosition(place);
    return skeleton;
}

// The black market is judged by VIP level, the other buildings by their entrance in the table.
bool isFucOpen(BuildingTag tag, OpenControl::Tip tip = OpenControl::Tip::Silent) {
    return tag == BuildingTag::BlackMarket ? BlackMarket::hasVipLevel()
                                           : TownBuildingTable.at(tag).entrance.isOpen(tip);
}

void checkRead(const Node& site, const TownBuilding& building) {
    Node* holder = site.child("panel");
    // The red point hangs on the name plate, which raise() must have added under this tag before.
    ShowRedPoint::LogicRed(holder->child(kPlateTag), building.entrance.hasRedPoint(), kMarkPlace);
    if (building.taskJump) ShowRedPoint::LogicTask(holder, TaskRed::checkView(*building.taskJump), kTaskMarkPlace);
}

/// Neither restarts a loop nor cuts a tap's animation short, whose end must come.
void loop(SkeletonPlayer& skeleton, std::string_view animation) {
    // For example, "lock" replaces a running "idle" but not a running "move", since playTap()
    // counts on the completion of "move".
    const bool isBusy = skeleton.isPlaying() && (skeleton.animation() == animation || skeleton.animation() == "move");
    if (!isBusy) skeleton.Play(animation, true);
}

}  // namespace

CurrentLayer::CurrentLayer() : ParallaxLayer("res/ncsui/MainLayer4.json", Anchor::Bottom, VisibleRect::bottom()) {
    for (Node* site : picture().children()) {
        if (isBuilding(*site)) {
            raise(*site, TownBuildingTable.at(tagOf(*site)));
        } else if (const auto decor = TownDecorTable.find(site->tag()); decor != TownDecorTable.end()) {
            // A node that is neither a building nor in the decor table gets no skeleton, and
            // checkClick() passes it over.
            addSkeleton(*site, decor->second, kDecorPlace)->Play("idle", true);
        }
    }
    // The lock is a child of the building's skeleton, so the loop above must have raised the
    // building first. refresh() finds the lock by its name.
    auto* lock = skeletonOf(*building(BuildingTag::BlackMarket))->emplace<engine::Sprite>("icon/suo1.png");
    lock->setName("lock");
    lock->setPosition(kLockPlace);
}

void CurrentLayer::raise(Node& site, const TownBuilding& building) {
    addSkeleton(site, building.skeleton, site.size().at(Anchor::Bottom))->addEventHandler("cut", [this] { endTap(); });
    Node* plate =
        site.child("panel")->add(csh::createNormal("res/ncsui/MainItemName.json")->child("bg")->detach(), 0, kPlateTag);
    plate->setPosition(kPlatePlace);
    plate->child<engine::Label>("name")->setText(std::string(building.title));
}

Node* CurrentLayer::building(BuildingTag tag) const {
    // A tag of value 3 needs a node called "panel_3" in the layout. That number must agree with
    // the node's own tag, which raise() and tapBuilding() go by.
    return picture().child(fmt::format("panel_{}", static_cast<int>(tag)));
}

void CurrentLayer::onEnter() {
    CacheManager::unloadAllFrameCacheExcept();
    listeners_.add(PlayerInfo::keepShown(this, [this] { refresh(); }));
}

void CurrentLayer::refresh() {
    for (const auto& [tag, row] : TownBuildingTable) {
        const Node& site = *building(tag);
        checkRead(site, row);
        loop(*skeletonOf(site), isFucOpen(tag) ? "idle" : "lock");
    }
    building(BuildingTag::BlackMarket)->find("lock")->setVisible(!BlackMarket::isBought());
}

void CurrentLayer::checkClick(Vec2 point) {
    if (cover_) return;
    for (Node* site : picture().children()) {
        if (!skeletonOf(*site)) continue;
        // A building also answers on its panel child, which holds the name plate; a creature
        // answers only on its own area. The first hit in child order takes the tap.
        if (!site->hitTest(point) && !(isBuilding(*site) && site->child("panel")->hitTest(point))) continue;
        return isBuilding(*site) ? tapBuilding(*site) : playTap(*site, nullptr);
    }
}

void CurrentLayer::tapBuilding(Node& site) {
    const Entrance& entrance = TownBuildingTable.at(tagOf(site)).entrance;
    // Until it is bought, the black market is entered at once, with no animation and no look at
    // the VIP level. Afterwards it goes the same way as the others.
    if (tagOf(site) == BuildingTag::BlackMarket && !BlackMarket::isBought()) {
        entrance.enter();
    } else if (isFucOpen(tagOf(site), OpenControl::Tip::Show)) {
        playTap(site, [&entrance] { entrance.enter(); });
    }
}

void CurrentLayer::playTap(Node& site, std::function<void()> action) {
    // Nothing here resets cover_ by hand: the reference has to read as empty once its node is
    // gone, or checkClick() would refuse every later tap.
    cover_ = runningScene().add(std::make_unique<ModalLayer>(), OverlayZ::kPopup, kCoverTag);
    tapAction_ = std::move(action);
    SkeletonPlayer* skeleton = skeletonOf(site);
    skeleton->Play("move", false, [this, skeleton, cover = cover_] {
        skeleton->Play("idle", true);
        // The event "cut" may have ended this tap, and another may be under way by now.
        if (cover) endTap();
    });
}

void CurrentLayer::endTap() {
    if (!cover_) return;
    cover_->removeFromParent();
    // The action is taken out before it runs, so it cannot run twice. Creatures pass none, and
    // then nothing follows.
    if (const auto action = std::exchange(tapAction_, nullptr)) action();
}

}  // namespace salient
