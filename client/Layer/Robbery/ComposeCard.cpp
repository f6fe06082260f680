/*
 * Puts a glow in the middle of the screen and the new piece's card in a panel, and plays two
 * sounds together as the popup is built.
 */
#include "client/Layer/Robbery/ComposeCard.h"

#include "client/Com/SoundEffects.h"
#include "client/Widget/Card/CardManager.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/SkeletonPlayer.h"
#include "client/Widget/csh.h"

namespace salient {
namespace {

constexpr int kGlowTag = 100;

}  // namespace

ComposeCard::ComposeCard(int itemTempID) {
    auto* glow = add(std::make_unique<SkeletonPlayer>("res/ui_animation/shenguang.json"), 0, kGlowTag);
    glow->setPosition(VisibleRect::center());
    // `Play` starts the entrance, and `addAnimation` queues the endless idle after it, so their
    // order matters.
    glow->Play("appear");
    glow->addAnimation("idle", true);

    Node* panel = setCurrentBg(csh::createNormal("res/ncsui/ComposeLayer.json"));
    Node* place = panel->find("Panel_11");
    auto* card = place->emplace<CardManager>(MINICARD_TYPE);
    card->setPosition(place->size().center());
    card->resetData(Constant::TYPETAB::GOODS, itemTempID, 1);
    card->hideClick();

    se::PlayEffect(se::sounds::effect_shengji);
    se::PlayEffect(se::sounds::effect_shengji1);
}

}  // namespace salient
