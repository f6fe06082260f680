/*
 * Lets the player drag troops between the slots of the own grid, and marks on the enemy grid whom
 * a unit would hit. places_ joins each own slot with its panel and its unit, if it has one. A drag
 * goes from grab() to release(), which sends the unit home or into another slot, trading places
 * with a unit that stands there. touchLock_ is held from the grab until a glide has ended, which
 * keeps a second drag from starting in between. The line-up is sent only by save().
 */
#include "client/Layer/Troop/Lineup.h"

#include <cmath>

#include "client/Com/Routes/Troop.h"
#include "client/Global/CardRows.h"
#include "client/Global/Formation.h"
#include "client/Roles/Role.h"
#include "client/Scene/NewMainScene.h"
#include "client/Widget/Factories.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/csh.h"

namespace salient {
namespace {

constexpr Vec2 kOwnGrid{20, 270};
constexpr Vec2 kEnemyGrid{940, 270};
constexpr Vec2 kSavePlace{480, -5};
constexpr Vec2 kEditorTitle{480, 465};
constexpr double kUnitScale = 0.68;
constexpr int kMovingZ = 40;
constexpr float kGlideSeconds = 0.2f;
/// The marks are made for a unit's body. Here they lie on the ground.
constexpr Vec2 kMarkOffset{0, -42};
/// A unit that is let go so close to its place has only been tapped.
constexpr float kTapReach = 10;

/// Where a unit stands in its slot. The rows lean, as the ground does.
Vec2 restPoint(Slot slot) {
    // Each further row stands 15 more to the left: row 0 at x 105, row 1 at x 90.
    return {static_cast<float>(105 - 15 * rowOf(slot)), 35};
}

/// The nearer rows draw over the others.
int depthOf(Slot slot) {
    // Steps of ten keep the rows apart, and the column only orders units within a row: row 1,
    // column 2 gives 12, above row 0, column 0 with 4.
    return 10 * rowOf(slot) + 4 - columnOf(slot);
}

}  // namespace

void Routes::openLineUpEditor(std::function<void()> onClosed) {
    auto* editor = runningScene().add(std::make_unique<Lineup>(), OverlayZ::kUnderTopBar);
    auto* bar = runningScene().child<HeadBar>(HeadBar::kTag);
    bar->useBackBtn();
    bar->backBtn()->onTap([editor = Ref(editor), onClosed = std::move(onClosed)] {
        // The editor goes first, then the caller's callback runs. Without one, the way back leads
        // to the town, provided that the main scene is the one running.
        if (editor) editor->removeFromParent();
        if (onClosed) return onClosed();
        if (auto* scene = dynamic_cast<NewMainScene*>(&runningScene())) scene->backToTown();
    });
}

// The ground comes first, because it fills places_, which placeUnits() goes through.
Lineup::Lineup() {
    swallowTouches();
    buildGround();
    placeUnits();
}

void Lineup::buildGround() {
    UIScale::setBmgScaleFill(
        add(Sprite::create({.img = "res/chapter_bg/buzhen_bg.png", .pos = VisibleRect::center()})));
    UIScale::place(add(Sprite::create({.img = "wenzi/buzhen.png"}), 1), kEditorTitle);

    Node* button = add(csh::createNormal("res/ncsui/LineupButton.json"), 1);
    UIScale::place(button, kSavePlace);
    button->find<ui::Button>("btn_confirm")->onTap([this] { save(); });

    const auto addGrid = [this](const char* layout, Vec2 place) {
        Node* grid = add(csh::createNormal(layout));
        UIScale::place(grid, place);
        const std::vector<Node*> panels = grid->find("bg")->children();
        // The layout tags its panels with slot serials, and these decide the depth here and the
        // slot in the loops below.
        for (Node* panel : panels) panel->setZ(depthOf(slotOfSerial(panel->tag()).value()));
        return panels;
    };
    for (Node* panel : addGrid("res/ncsui/LineupRight.json", kEnemyGrid)) {
        const Slot slot = slotOfSerial(panel->tag()).value();
        Node* marker = panel->emplace<Node>();
        marker->setPosition(restPoint(slot) + kMarkOffset);
        marks_[slot] = std::make_unique<RoleMarks>(*marker);
    }
    for (Node* panel : addGrid("res/ncsui/Lineup.json", kOwnGrid)) {
        places_.push_back({slotOfSerial(panel->tag()).value(), Ref(panel), {}});
    }
    // A loop of its own, run once places_ is complete: the handlers keep references to its
    // elements, which adding further ones could invalidate.
    for (Place& place : places_) {
        place.panel->listenToTouches({.swallow = true,
                                      .began = [this, &place](const Touch& touch) { return grab(place, touch); },
                                      .moved =
                                          [&place](const Touch& touch) {
                                              // Both points are converted to the panel's space
                                              // before they are subtracted, so the unit keeps up
                                              // with the finger on a scaled layout too.
                                              const Vec2 step = place.panel->toLocal(touch.location) -
                                                                place.panel->toLocal(touch.previous);
                                              place.unit->setPosition(place.unit->position() + step);
                                          },
                                      .ended = [this, &place](const Touch& touch) { release(place, touch.location); },
                                      .cancelled = [this, &place](const Touch&) { release(place, std::nullopt); }});
    }
}

// A slot without a card keeps an empty unit. grab() refuses such a slot, and save() sends it with
// an empty id.
void Lineup::placeUnits() {
    const std::map<int, CardData> lineUp = DataManager::getFormationGrid();
    for (Place& place : places_) {
        const auto card = lineUp.find(serialOf(place.slot));
        if (card == lineUp.end()) continue;
        RoleArgs args = RoleArgs::ofCard(card->second.serverData);
        args.extraFightScale = kUnitScale;
        place.unit = place.panel->emplace<Role>(args);
        place.unit->setPosition(restPoint(place.slot));
        place.unit->HideHpBar();
        place.unit->HideSkillCDBar();
        place.unit->showLampstand();
    }
}

// Claims the touch only when no other drag or glide is under way and the finger is on an occupied
// panel. The panel is raised so that its unit draws over the other slots while it moves.
bool Lineup::grab(Place& place, const Touch& touch) {
    if (touchLock_ || !place.unit || !place.panel->hitTest(touch.location)) return false;
    touchLock_ = true;
    place.panel->setZ(kMovingZ);
    if (select_) select_->hideSelectCricle();
    select_ = place.unit;
    select_->showSelectCricle();
    showFightAir(*place.unit, place.slot);
    return true;
}

void Lineup::release(Place& place, std::optional<Vec2> finger) {
    const Vec2 strayed = place.unit->position() - restPoint(place.slot);
    // Both axes must stay within the reach: a unit let go at (8, -6) from its place counts as
    // tapped, one at (8, -11) as dragged.
    const bool isTap = std::abs(strayed.x) <= kTapReach && std::abs(strayed.y) <= kTapReach;
    Place* target = nullptr;
    for (Place& other : places_) {
        // A cancelled touch has no finger and so finds no target. It ends like a tap or a drop
        // outside the other slots: the unit glides home.
        if (finger && !isTap && !target && &other != &place && other.panel->hitTest(*finger)) target = &other;
    }
    if (!target) return glide(place, [this, &place] { settle(place); });

    // Each keeps its place on the screen, and glides to its new slot.
    const auto move = [](Ref<Role> unit, Place& to) {
        // Read before the unit leaves its old panel, since its position is relative to that panel.
        const Vec2 world = unit->worldPosition();
        to.unit = to.panel->add(unit->detach<Role>());
        to.unit->setPosition(to.panel->toLocal(world));
    };
    const Ref<Role> dragged = place.unit;
    // Both units are remembered before anything moves, because moving the dragged one overwrites
    // target->unit.
    const Ref<Role> displaced = target->unit;
    place.unit = {};
    move(dragged, *target);
    if (displaced) {
        move(displaced, place);
        glide(place, [this, &place] { settle(place); });
    } else {
        settle(place);
    }
    // When the target was empty, settle() has just opened the lock. It is closed again here for
    // the glide that follows.
    touchLock_ = true;
    target->panel->setZ(kMovingZ);
    glide(*target, [this, target] {
        settle(*target);
        // The dragged unit now belongs to the target, so the marks are worked out for its new
        // slot.
        showFightAir(*target->unit, target->slot);
    });
}

void Lineup::glide(Place& place, std::function<void()> done) {
    place.unit->run(act::sequence({act::moveTo(kGlideSeconds, restPoint(place.slot)), act::call(std::move(done))}));
}

// Ends a move: the panel returns to the depth of its slot, and the next touch is let in.
void Lineup::settle(const Place& place) {
    place.panel->setZ(depthOf(place.slot));
    touchLock_ = false;
}

void Lineup::showFightAir(const Role& unit, Slot slot) {
    // The marks of the former unit or slot are cleared first, as the new targets may lie
    // elsewhere.
    for (const auto& mark : marks_) mark->hideForesight();
    const Row* troop = DataManager::getRoleProperty(unit.args().id);
    for (const TargetEntry& target :
         mode_.getTargetsByAttackMode(AttackMode{troop->integer("actionWay")}, slot, Side::Left)) {
        marks_[target.pos]->showForesight(target.damageRate);
    }
}

void Lineup::save() {
    // Lists the empty places too, so that the message describes the whole grid and not just the
    // occupied slots.
    std::vector<FormationGridSnap> slots;
    for (const Place& place : places_) {
        slots.push_back({.serial = static_cast<Byte>(serialOf(place.slot)),
                         .soldierID = place.unit ? place.unit->args().soldierID : Id{}});
    }
    Formation::sendChangeFormation(this, std::move(slots), [] { ShowText::createAndRun("保存阵型成功!"); });
}

}  // namespace salient
