/*
 * Builds the level-up popup and times its parts. The animation's "show" event reveals the details
 * with a sound, while quickEndAnimation() lets the host reveal them at once. That call does not
 * touch the skeleton, which plays on.
 */
#include "client/Layer/Town/LvUpLayer.h"

#include "client/Com/SoundEffects.h"
#include "client/Global/Lookups.h"
#include "client/Global/PlayerInfo.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/SkeletonPlayer.h"
#include "client/Widget/csh.h"
#include "engine/Render/ColorLayer.h"
#include "engine/Text/Label.h"
#include "engine/UI/Image.h"

namespace salient {
namespace {

constexpr Color kHalfDim{0, 0, 0, 128};

}  // namespace

std::unique_ptr<LevelUpPopup> Routes::levelUpPopup(const LevelUpInfo& info) {
    return std::make_unique<LvUpLayer>(info);
}

LvUpLayer::LvUpLayer(const LevelUpInfo& info) {
    emplace<engine::ColorLayer>(kHalfDim);
    auto* animation = emplace<SkeletonPlayer>("res/ui_animation/levelup_player.json");
    animation->setPosition(VisibleRect::center());

    details_ = add(csh::createNormal("res/ncsui/LvUpLayer.json"));
    details_->setPosition(VisibleRect::center());
    details_->child<ui::Image>("avatar")->setImage(Tool::getPlayerIcon());
    details_->child<engine::Label>("name")->setText(PlayerInfo::state.player.name);
    details_->child<engine::Label>("lastlv")->setText(std::to_string(info.lastlv));
    details_->child<engine::Label>("curlv")->setText(std::to_string(info.curlv));

    // Registered before the animation starts. If the event comes after quickEndAnimation(), it
    // finds the details already visible and adds only its sound.
    animation->addEventHandler("show", [this] {
        details_->setVisible(true);
        se::PlayEffect("res/sound/luoban.mp3");
    });
    animation->setAnimation("appear");
    // Queued behind "appear", so the loop begins when that one has finished.
    animation->addAnimation("idle", true);
    se::PlayEffect(se::sounds::effect_shengji);
    se::PlayEffect(se::sounds::effect_shengji1);
}

void LvUpLayer::quickEndAnimation() {
    isEnded_ = true;
    details_->setVisible(true);
}

}  // namespace salient
