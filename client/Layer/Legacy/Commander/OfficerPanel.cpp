/*
 * Shows one commander in detail: his qualities, fragments, level and equipment. Everything is
 * filled by initDetailData, which can be called again for the same or another commander, as it
 * first removes the avatar and cards of the last call. The panel does not keep the commander or
 * the fragments, only the id of a newcomer, which must be set before the filling. The action and
 * fight buttons are left to the owner, while taps on equipment, fragments and composing are
 * handled here.
 */
#include "client/Layer/Legacy/Commander/OfficerPanel.h"

#include <algorithm>

#include "client/Com/Routes/Equipment.h"
#include "client/Global/RedPointSystem/CommanderRed.h"
#include "client/Global/RedPointSystem/ShowRedPoint.h"
#include "client/Layer/Legacy/Commander/CommanderEquipDetailLayer.h"
#include "client/Layer/Legacy/Commander/OfficerPictures.h"
#include "client/Layer/Legacy/Commander/PropertyTipsLayer.h"
#include "client/Layer/Legacy/Commander/SplitGetWayLayer.h"
#include "client/Scene/NewMainScene.h"
#include "client/Widget/Card/CommanderAvatar.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Older/GoodsCard1.h"
#include "client/Widget/SkeletonPlayer.h"
#include "client/Widget/csh.h"
#include "engine/Particle/ParticleSystem.h"
#include "engine/UI/LoadingBar.h"

namespace salient {
namespace {

constexpr float kOfficerScale = 0.86f;

// Ties a column of the commander's row to the two widgets that show it, the percentage and the
// bar.
struct Affinity {
    const char* column;
    const char* label;
    const char* bar;
};
constexpr Affinity kAffinities[] = {
    {"huoPao", "huopao", "bar_huopao"}, {"buBing", "bubing", "bar_bubing"}, {"tank", "tanke", "bar_tanke"}};
/// By grade, from 1.
constexpr int kAffinityPercent[] = {50, 60, 70, 80, 100};

// The label comes first and the column second.
constexpr std::pair<const char*, const char*> kQualities[] = {
    {"yongqi", "allYongQi"}, {"moulue", "allMouLue"}, {"meili", "allMeili"}, {"yizhi", "allYiZhi"}};

/// What a newcomer's experience reads.
constexpr int kNewcomerExp = 100;

// The cards of the four places carry the tags 1001 to 1004, by which touchEquip tells them apart.
constexpr int kFirstEquipTag = 1001;
constexpr float kEquipPitch = 70;
constexpr float kEquipScale = 0.76f;
constexpr int kRaisedZ = 1;
// In the order of the slots, from 0. The length of this list also sets how many places are built.
constexpr const char* kOutlines[] = {"shouqiang", "dayi", "wangyuanjing", "huaibiao"};
constexpr Vec2 kEquipRedPoint{70, 48};
constexpr Vec2 kMakeRedPoint{72, 32};

constexpr float kGlowSeconds = 0.3f;
// Names the pulsing action, so that showGlow can stop it.
constexpr int kGlow = 1;
constexpr float kLevelUpDelay = 0.7f;

int percentOf(int grade) {
    // Grade 3 gives 70, while 0 or 6 gives 0 and thereby a bar without height.
    return grade >= 1 && grade <= std::ssize(kAffinityPercent) ? kAffinityPercent[grade - 1] : 0;
}

}  // namespace

OfficerPanel::OfficerPanel() {
    Node* layout = add(csh::createNormal("res/ccsui/officerMainLayer.json"));
    UIScale::place(layout);
    container_ = layout->find("container");
    container_->find<ui::Button>("compose")->onTap([this] { openCompose(); });
    container_->find<ui::Button>("explain")->onTap(
        [] { OlderPanel::openInWindow(std::make_unique<PropertyTipsLayer>()); });
}

void OfficerPanel::initDetailData(const CommanderEntry& commander, const CommanderFragments& fragments) {
    container_->find<engine::Label>("name")->setText(commander.name);
    // A locked commander gets no plate, as the empty name clears the one before.
    container_->find<ui::Image>("plate")->setImage(commander.isUnLock ? OfficerLook::of(commander.jieDuan).plate : "");
    const std::string flag = OfficerPictures::flag(commander.camp);
    container_->find("flag")->setVisible(!flag.empty());
    if (!flag.empty()) container_->find<ui::Image>("flag")->setImage(flag);

    // The last avatar would otherwise remain beneath the new one.
    if (avatar_) avatar_->removeFromParent();
    avatar_ = container_->find("avatar")->emplace<CommanderAvatar>(
        AvatarDesc{.id = commander.leaderTempID, .scale = kOfficerScale});

    showQualities(commander);
    showFragments(commander, fragments);
    // While he is locked both panels are hidden and not refilled, so they may still hold the data
    // of the commander before.
    for (const char* panel : {"level_panel", "equip_panel"}) container_->find(panel)->setVisible(commander.isUnLock);
    if (commander.isUnLock) {
        showLevel(commander);
        initEquipData(commander);
    }
}

void OfficerPanel::showQualities(const CommanderEntry& commander) {
    for (const auto& [label, column] : kQualities) {
        container_->find<engine::Label>(label)->setText(commander.row.text(column));
    }
    for (const Affinity& affinity : kAffinities) {
        const int percent = percentOf(commander.row.integer(affinity.column));
        container_->find<engine::Label>(affinity.label)->setText(fmt::format("{}%", percent));
        // The bar grows by its height: 80 percent is a scale of 0.8.
        container_->find(affinity.bar)->setScaleY(static_cast<float>(percent) / 100);
    }
}

void OfficerPanel::showLevel(const CommanderEntry& commander) {
    // Holds only for the commander last unlocked here, and only until he has some experience.
    // Until then the line reads 0/100, whatever his record gives as the amount needed.
    const bool isNew = commander.leaderTempID == newcomer_ && commander.exp == 0;
    container_->find<engine::Label>("level")->setText(fmt::format("等级：{}", commander.level));
    container_->find<engine::Label>("exp")->setText(
        fmt::format("经验：{}/{}", commander.exp, isNew ? kNewcomerExp : commander.expOfUpgrade));
    container_->find<engine::Label>("command")->setText("统率力：" + commander.row.text("consumeLevelPoint"));
}

void OfficerPanel::showFragments(const CommanderEntry& commander, const CommanderFragments& fragments) {
    Node* place = container_->find("fragment");
    // Each filling adds a card, so the last one has to go first.
    place->removeAllChildren();
    auto* card = place->emplace<GoodsCard1>(
        GoodsCard1Desc{.pos = {}, .tableName = CardTable::kCommander, .isButton = CardTouch::Own});
    card->resetData({.cardID = commander.leaderTempID, .pingJie = commander.jieDuan, .isSplit = true});
    // Takes the id by value, so the tap does not depend on the record.
    card->bigBack()->onTap([id = commander.leaderTempID] { SplitGetWayLayer::create(id); });

    const int held = fragments.countOf(commander.leaderTempID);
    const int needed = CommanderFragments::priceOf(commander);
    container_->find<engine::Label>("count")->setText(fmt::format("{}/{}", held, needed));
    // With 30 held of 40 needed the bar stands at 75. Without a price there is nothing to divide
    // by: it is full if any are held and empty if none are.
    container_->find<ui::LoadingBar>("progress")->setPercent(needed > 0 ? 100.0 * held / needed : held > 0 ? 100 : 0);
    actionButton()->setText(commander.isUnLock ? "进阶" : "解锁");
    // At most one of the two can be true, as the first needs him locked and the second unlocked.
    showGlow(fragments.isCanUnlock(commander) || fragments.isCanUpgrade(commander));
}

void OfficerPanel::showGlow(bool isReady) {
    Node* glow = container_->find("glow");
    // The pulse runs forever, so without this each filling would start one more. It may be stopped
    // halfway through a fade, hence the opacity is set back to full.
    glow->stopAction(kGlow);
    glow->setOpacity(255);
    if (!isReady) return;
    // One round takes 0.9 seconds: 0.3 to fade in, 0.3 to fade out and 0.3 of pause.
    glow->run(
        act::forever(act::sequence({act::fadeIn(kGlowSeconds), act::fadeOut(kGlowSeconds), act::delay(kGlowSeconds)})),
        kGlow);
}

void OfficerPanel::celebrate() {
    auto* stars = container_->emplace<engine::ParticleSystem>("res/particle/general_star/star.plist");
    // The figure node of the layout only serves as the place for both effects.
    stars->setPosition(container_->find("figure")->position());
    stars->removeWhenDone();
    // The animation follows the stars after 0.7 seconds and removes itself when it has played
    // once.
    delay(kLevelUpDelay, [this] {
        auto* figure = container_->emplace<SkeletonPlayer>("res/ui_animation/general_shengji.json");
        figure->setPosition(container_->find("figure")->position());
        figure->Play("levelup", false, [figure] { figure->removeFromParent(); });
    });
}

// What he wears

void OfficerPanel::initEquipData(const CommanderEntry& commander) {
    Node* places = container_->find("equips");
    // Clears the cards of the last filling, whose tags would otherwise occur twice.
    places->removeAllChildren();
    for (int slot = 0; slot < std::ssize(kOutlines); ++slot) {
        auto card = std::make_unique<GoodsCard1>(
            GoodsCard1Desc{.pos = {}, .tableName = "EquipTemp", .isButton = CardTouch::Own});
        card->setPosition(static_cast<float>(slot) * kEquipPitch, 0);
        card->setScale(kEquipScale);

        // A place may be without a piece, so its snap is tested before the slot number is read.
        const auto worn = std::ranges::find_if(commander.equipSnapList, [slot](const BagGoodsSnap& place) {
            return place.snap && place.snap->slotNum == slot;
        });
        // From here on 0 means an empty place. Such a card shows an outline instead of a piece and
        // opens another screen when tapped.
        const int equipTempID = worn == commander.equipSnapList.end() ? 0 : worn->snap->goodsTempID;
        if (equipTempID != 0) {
            card->resetData({.cardID = equipTempID});
        } else {
            card->resetData({.back_img = fmt::format("budui/zhuangbeitouming/{}.png", kOutlines[slot])});
        }
        // The red points count the slots from 1, so slot 0 is asked for as 1.
        ShowRedPoint::LogicRed(card->bigBack(), CommanderRed::isEquipRedBySlotNum(commander.leaderTempID, slot + 1),
                               kEquipRedPoint);
        // The commander is held by reference and read at the tap, so his entry must outlive these
        // cards.
        card->bigBack()->onTap([this, &commander, slot, equipTempID] { touchEquip(commander, slot, equipTempID); });
        places->add(std::move(card), 0, kFirstEquipTag + slot);
    }
    ShowRedPoint::LogicRed(container_->find("compose"), CommanderRed::isEquipMakeRed(), kMakeRedPoint);
}

void OfficerPanel::touchEquip(const CommanderEntry& commander, int slot, int equipTempID) {
    // Puts the tapped card above its neighbours and all others back to 0, so that one at most is
    // raised.
    for (Node* card : container_->find("equips")->children()) {
        card->setZ(card->tag() == kFirstEquipTag + slot ? kRaisedZ : 0);
    }
    const TakeOnArgs place{.leaderID = commander.leaderID, .bodyPart = slot};
    // An empty place leads straight to the choice of a piece. Otherwise the detail opens first,
    // and it gets the same place for its change button.
    if (equipTempID == 0) return Routes::openTakeOnEquipment(place);
    OlderPanel::openInWindow(std::make_unique<CommanderEquipDetailLayer>(equipTempID, place));
}

void OfficerPanel::openCompose() {
    // The browser takes over the back button.
    Routes::openEquipCreate(ComposePage::Commander, [scene = Ref(ancestor<NewMainScene>())] {
        // The scene was looked up when the browser opened, and there is none if the panel did not
        // stand in a NewMainScene.
        if (scene) scene->backToTown();
    });
}

}  // namespace salient
