/*
 * Lines up battle units and skeleton effects side by side on plain ground. Each opener creates a
 * Parade, which sets up the ground and a scaled field and then gives every node added to it the
 * next cell of a grid. The field owns the nodes, and add returns a plain pointer through which the
 * opener poses them. The Parade ends with the opener while the nodes stay in the scene. The grid
 * has to be large enough for what is added, since further nodes would land below the field.
 */
#include "client/Effect/EffectSkeleton.h"
#include "client/Roles/BuffEff.h"
#include "client/Roles/Role.h"
#include "client/Widget/Geometry.h"
#include "common/Data/DataManager.h"
#include "engine/Particle/ParticleSystem.h"
#include "engine/Render/ColorLayer.h"
#include "engine/Text/Label.h"
#include "tools/drive/Gallery.h"

namespace drive {
namespace {

using namespace salient;

constexpr double kBattleScale = 0.68;
constexpr int kMonster = 64;
constexpr Color kGround = Color::rgb(0x8a8a5c);
// The field's own units, whatever the size of the screen. Cells are fractions of this size, and
// the whole field is scaled to fit.
constexpr Size kField{1000, 600};
/// Shared between the top row's heads and the bottom row's followers.
constexpr float kHeadroom = 50;
/// For the muzzle flashes and shovels of the last column.
constexpr float kElbowroom = 80;

/// Hands out the cells of a grid on open ground, row by row from the top.
class Parade {
public:
    // Prepares the scene for the cells to come, so a second Parade in the same scene would lay new
    // ground and a new field over the first.
    Parade(Driver& driver, int columns, int rows) : columns_(columns), rows_(rows) {
        // The ground is added before the field, so that the units stand in front of it.
        driver.scene().emplace<engine::ColorLayer>(kGround, Director::get().designSize());
        field_ = driver.scene().emplace<Node>();
        field_->setSize(kField);
        field_->setAnchor(Anchor::Center);
        field_->setPosition(VisibleRect::center());
        const Size visible = VisibleRect::size();
        // The smaller ratio wins, so that the field fits both ways. A visible area of 960 by 640
        // gives 960 / 1080, about 0.89, against 640 / 650, about 0.98, and the scale is 0.89.
        field_->setScale(
            std::min(visible.width / (kField.width + kElbowroom), visible.height / (kField.height + kHeadroom)));
    }

    template <class T>
    T* add(std::unique_ptr<T> node) {
        // The node stands in the middle of its column and on the lower edge of its row. In a grid
        // of 4 by 4 the sixth node has next_ 5, so the cell is 1.5 and 2, and the position is 375,
        // 300. Rows count down from the top while y counts up, hence the subtraction.
        const Vec2 cell{next_ % columns_ + 0.5, rows_ - next_ / columns_ - 1};
        node->setPosition(kField.at({cell.x / static_cast<float>(columns_), cell.y / static_cast<float>(rows_)}));
        // The counter moves on only here, after the position has been worked out from it. It also
        // gives later nodes a higher order, so a unit in a lower row ranks above those behind it.
        return field_->add(std::move(node), 1000 + next_++);
    }

    // Builds a unit from its troop number and hands it to the other add, so units and effects take
    // their cells from the same counter. The scale goes into the arguments because they are
    // complete before the unit is created.
    Role* add(int troop, int stage = 1, double scale = kBattleScale) {
        RoleArgs args;
        args.id = troop;
        args.jieduan = stage;
        args.extraFightScale = scale;
        return add(std::make_unique<Role>(args));
    }

private:
    // Belongs to the scene, not to the Parade, and so stays valid for the nodes after the Parade
    // is gone.
    Node* field_;
    int columns_;
    int rows_;
    // The index of the next free cell, which is also the number of nodes added so far.
    int next_ = 0;
};

// The order is a plain function pointer, so only a lambda without captures can be passed.
Exhibit::Opener everyTroop(void (*order)(Role&)) {
    return [order](Driver& driver) {
        // Room for 36 troops. Should the table have more rows, the 37th would stand at y -100,
        // below the field.
        Parade parade(driver, 6, 6);
        for (const Row* troop : DataManager::getTempData("SoldierTemp")) {
            Role* unit = parade.add(troop->integer("tempID"));
            // Bars and labels are hidden, so that only the figure and the effect of its order are
            // seen.
            unit->HideUI();
            order(*unit);
        }
    };
}

const Exhibit standing{"Role-standing", "", everyTroop([](Role&) {}), 0.5f};
const Exhibit firing{"Role-firing", "", everyTroop([](Role& unit) { unit.Shoot(); }), 0.16f};
const Exhibit dodging{"Role-dodging", "", everyTroop([](Role& unit) { unit.ShowDodge(); }), 0.3f};
const Exhibit dying{"Role-dying", "", everyTroop([](Role& unit) { unit.Dead(); }), 2};

const Exhibit poses{"Role-poses", "",
                    [](Driver& driver) {
                        Parade parade(driver, 5, 3);
                        for (const int troop : {102, 233, 362}) {
                            // Five animations for each of three troops fill the grid of 5 by 3
                            // exactly: a row belongs to a troop and a column to an animation.
                            // Another entry in either list needs a larger grid.
                            for (const char* animation : {"run", "skill02", "hurt", "win", "dig_win"}) {
                                // Drawn at scale 1 instead of the battle scale, as there are fewer
                                // figures to fit in.
                                Role* unit = parade.add(troop, 1, 1);
                                unit->HideUI();
                                unit->setAnimation(animation);
                            }
                        }
                    },
                    0.38f};

const Exhibit marks{"Role-marks", "",
                    [](Driver& driver) {
                        // One order for each of the 16 cells of the grid below. The position in
                        // the list also decides the unit's troop, stage, direction and whether its
                        // info is shown, so inserting an order shifts all of these for the ones
                        // after it.
                        const std::vector<void (*)(Role&)> orders{
                            [](Role& unit) { unit.setSkillCD(1); },
                            [](Role& unit) { unit.showSelectCricleByType(SelectCircle::Acting); },
                            [](Role& unit) { unit.showForesight(0.8); },
                            [](Role& unit) { unit.OnNormalDamage(unit.getHP() * 0.9, true); },
                            [](Role& unit) { unit.ShowConvergeLock(); },
                            [](Role& unit) { unit.ShowConvergeSelectedMark(); },
                            [](Role& unit) { unit.PlayEmoticon(Emote::Cheerful); },
                            [](Role& unit) { unit.emplace<BuffEff>(); },
                            [](Role& unit) { unit.UseSkill(); },
                            [](Role& unit) { unit.Landing(); },
                            [](Role& unit) { unit.ShowMiss(); },
                            [](Role& unit) {
                                unit.Record_Damage({EffectId::kDamageOverTime, {"1"}}, nullptr, nullptr);
                            },
                            [](Role& unit) {
                                unit.Record_Damage({EffectId::kStun, {"1"}}, nullptr, nullptr);
                            },
                            [](Role& unit) { unit.ShowHealNum(1280); },
                            [](Role& unit) { unit.Run(); },
                            [](Role& unit) { unit.setHP(unit.getHP() * 0.4); },
                        };
                        constexpr std::array kTroops{103, 132, 262, 301, 333};
                        Parade parade(driver, 4, 4);
                        for (std::size_t index = 0; index < orders.size(); ++index) {
                            // Troops repeat after five units and stages after seven, which mixes
                            // the two. Index 6 is troop 132 at stage 7, and index 7 is troop 262
                            // back at stage 1.
                            Role* unit = parade.add(kTroops[index % kTroops.size()], static_cast<int>(index % 7) + 1);
                            // With four columns the remainder is the column, so the two columns on
                            // the right are flipped. It has to change together with the width of
                            // the Parade.
                            unit->setFlipX(index % 4 >= 2);
                            unit->showLampstand();
                            // Only the top row, indices 0 to 3, keeps its info.
                            if (index >= 4) unit->hideInfo();
                            // Carried out last, on a unit that is already turned and set up.
                            orders[index](*unit);
                        }
                    },
                    0.5f};

/// The opening battle's boss, a runaway, a tinted monster and a unit of the tactical map, under the two weathers.
const Exhibit monsters{
    "Role-monsters", "",
    [](Driver& driver) {
        // These change the arguments and not the finished unit, because a Role is created from
        // them.
        const std::vector<void (*)(RoleArgs&)> variants{
            [](RoleArgs& args) { args.isFightHelperBoss = true; },
            [](RoleArgs& args) {
                args.isTaopao = true;
                args.taopaoRound = 3;
            },
            [](RoleArgs& args) { args.configColor = "255,90,90"; },
            [](RoleArgs& args) { args.isTacticsFight = true; },
        };
        Parade parade(driver, 2, 2);
        for (const auto vary : variants) {
            RoleArgs args;
            args.id = kMonster;
            args.isMonster = true;
            vary(args);
            // Must follow vary, which sets the flag tested here. The unit of the tactical map
            // keeps the default scale, and the other three get the battle scale.
            if (!args.isTacticsFight) args.extraFightScale = kBattleScale;
            Role* unit = parade.add(std::make_unique<Role>(args));
            unit->setFlipX(true);
            unit->ShowUI();
            unit->showLampstand();
        }
        const Rect sky = Director::get().visibleRect();
        for (const auto weather : {engine::ParticleSettings::rain, engine::ParticleSettings::snow}) {
            // Each weather is a function that makes its settings for the size of the visible area.
            // Both systems start at the middle of its upper edge and are added after the units.
            driver.scene().emplace<engine::ParticleSystem>(weather(sky.size))->setPosition(sky.at(Anchor::Top));
        }
    },
    5};

/// An animation and the moment at which it looks its best, which it is slowed down to reach after a second.
struct Cue {
    const char* path;
    const char* animation;
    // Counted in seconds from the start of the animation. It must be above zero, as it also
    // becomes the playing speed.
    float moment;
};

// The cues are copied into the opener, but their names remain pointers, so they have to be
// literals or equally lasting text.
Exhibit::Opener effects(int columns, int rows, float lift, std::vector<Cue> cues) {
    return [=](Driver& driver) {
        Parade parade(driver, columns, rows);
        for (const auto& [path, animation, moment] : cues) {
            auto* effect = parade.add(std::make_unique<engine::Skeleton>(skeletonFile(path)));
            // Raises the effect above its cell's base line, which makes room for the caption below
            // it.
            effect->setY(effect->y() + lift);
            effect->setAnimation(animation);
            // Played at a speed equal to the moment, the animation reaches that moment after one
            // second. At 0.15 it has advanced by 0.15 seconds by then, and both exhibits with cues
            // end in 1 to match.
            effect->setTimeScale(moment);
            auto* caption = effect->emplace<engine::Label>(animation, 14);
            // The caption is a child of the effect, so going down by the same lift brings it back
            // to the cell's base line.
            caption->setY(-lift);
            caption->setOutline({0, 0, 0}, 1);
        }
    };
}

// The 24 cues fill the grid of 6 by 4, in the order listed. A further cue needs another row, or it
// lands below the field.
const Exhibit hits{"EffectSkeleton", "",
                   effects(6, 4, 12,
                           {{"effects/gun_bomb", "effect", 0.08f},
                            {"effects/bomb_01", "effect", 0.15f},
                            {"effects/bomb_02", "effect", 0.33f},
                            {"effects/tankpao_die", "tankpao_die", 0.2f},
                            {"efx/ghost", "animation", 0.6f},
                            {"effects/skill", "skill", 0.2f},
                            {"effects/hit", "pierce", 0.15f},
                            {"effects/hit", "fire", 0.15f},
                            {"effects/hit", "shock", 0.15f},
                            {"effects/hit", "heal", 0.5f},
                            {"effects/hit", "boost", 0.5f},
                            {"effects/hit", "weaken", 0.5f},
                            {"effects/buff", "burn", 0.5f},
                            {"effects/buff", "stun", 0.2f},
                            {"effects/buff", "silence", 0.2f},
                            {"effects/buff", "reflect", 0.2f},
                            {"ui_animation/common_buff", "animation", 0.3f},
                            {"effects/taopao", "taopao", 0.3f},
                            {"effects/flyer", "shell", 0.1f},
                            {"effects/flyer", "rocket", 0.1f},
                            {"effects/flyer", "grenade", 0.1f},
                            {"effects/muzzle", "flash", 0.17f},
                            {"effects/canxue", "effect", 0.5f},
                            {"effects/blood", "blood_01", 0.5f}}),
                   1};

// These effects get larger cells, six in all, and a lift of 100 where the smaller ones above have
// 12.
const Exhibit releases{"EffectSkeleton-release", "",
                       effects(3, 2, 100,
                               {{"effects/release", "aid1", 0.4f},
                                {"effects/release", "jam1", 0.4f},
                                {"effects/release", "flame2", 0.5f},
                                {"effects/release", "barrage3", 0.34f},
                                {"effects/release", "airstrike2", 0.58f},
                                {"effects/release", "barrage1", 0.7f}}),
                       1};

}  // namespace
}  // namespace drive
