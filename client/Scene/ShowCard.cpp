/*
 * Builds the reveal of one troop, with its unit, stars and light, and runs its closing. The
 * constructor fills the card from the troop's tables and sets IS_IN_RECRUITLAYER, which the status
 * bar reads to hold back the task list. Closing clears the flag, lets the tutorial go on, sends
 * the close event, and in a queued step runs the callback and removes the card.
 */
#include "client/Scene/ShowCard.h"

#include "client/Com/EventHelper.h"
#include "client/Com/SoundEffects.h"
#include "client/Global/LoginState.h"
#include "client/Roles/Role.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Guide/GuideHost.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "engine/Text/Label.h"
#include "engine/UI/Button.h"

namespace salient {

bool& IS_IN_RECRUITLAYER = LoginState::make<bool>();

namespace {

using engine::Skeleton;

constexpr int kLightZ = 1;
constexpr int kLightTag = 100;
constexpr int kLayoutZ = 2;
constexpr int kStarsZ = 3;
constexpr float kStarsDelay = 0.8f;
constexpr float kUnitScale = 0.32f;
/// From the unit's name, and from the unit.
constexpr Vec2 kUnitOffset{0, -150};
constexpr Vec2 kStarsOffset{0, -10};

}  // namespace

ShowCard::ShowCard(const ShowCardArgs& args) {
    // Both lookups can throw; they come before the flag is set, so a failed reveal doesn't leave
    // it on.
    const Row& troop = DataManager::requireItem("SoldierTemp", "tempID", args.id);
    const std::string& name =
        DataManager::requireItem("SoldierJieDuanFusion", "tempID", args.id, "jieDuan", args.jieDuan)
            .text("jieDuanName");

    panel_ = add(csh::create("res/ncsui/showCardLayer.json"), kLayoutZ)->find("panel");
    panel_->child<engine::Label>("tipsLabel")->setText(name);
    panel_->child<ui::Button>("closeBtn")->onTap([this] { close(); });
    const auto& fragments = args.splitReplaceCard;
    panel_->find<engine::Label>("desc")->setText(fragments ? troop.text("fragmentSummary")
                                                           : "兵种特点：" + troop.text("summary"));
    // The conversion line appears only for fragments of this very troop; others merely change the
    // description.
    if (fragments && fragments->id == args.id) {
        auto* line = panel_->find<engine::Label>("extraTipsLabel");
        line->setText(fmt::format("由于你已经拥有了此部队，特此转化为{}个{}碎片", fragments->number, name));
        line->parent()->setVisible(true);
    }
    showUnit(args, troop.integer("starLevel"));

    auto* light = add(std::make_unique<Skeleton>("res/ui_animation/shenguang.json"), kLightZ, kLightTag);
    light->setPosition(VisibleRect::center());
    light->setAnimation("appear");
    light->addAnimation("idle", true);
    se::PlayEffect(se::sounds::effect_shengji);
    se::PlayEffect(se::sounds::effect_shengji1);
    IS_IN_RECRUITLAYER = true;
}

void ShowCard::showUnit(const ShowCardArgs& args, int stars) {
    auto* unit = panel_->emplace<Role>(RoleArgs{{.id = args.id, .jieduan = args.jieDuan}}, kUnitScale);
    unit->setPosition(panel_->child("tipsLabel")->position() + kUnitOffset);
    unit->Run();
    unit->showLampstand();
    unit->HideUI();

    auto* starRow = panel_->add(std::make_unique<Skeleton>("res/ui_animation/bingzhonghuode.json"), kStarsZ);
    starRow->setPosition(unit->position() + kStarsOffset);
    // The delay runs on the star row itself, so it ends with the node it captures. A star level of
    // 5 plays "star5".
    starRow->delay(kStarsDelay, [starRow, stars] { starRow->setAnimation(fmt::format("star{}", stars)); });
}

void ShowCard::setOnCloseTap(Owner owner, std::function<void()> callback) {
    onClose_ = {std::move(owner), std::move(callback)};
    IS_IN_RECRUITLAYER = false;
}

void ShowCard::close() {
    if (!beginClosing()) return;
    IS_IN_RECRUITLAYER = false;
    if (parent() && parent()->parent()) GuideHost::page(parent()->parent()).showHelpLayer();
    EventHelper::sendEvent(Constant::Event::NET_SHOW_CARD_CLOSE);
    // Queued behind the event, so that its listeners come before the callback.
    EventHelper::enqueue([self = Ref(this)] {
        // A listener of the event may have removed the card in the meantime.
        if (!self) return;
        self->onClose_();
        self->removeFromParent();
    });
}

void Tool::playCard(const RevealRequest& request) {
    ShowCardArgs args{.id = request.id, .jieDuan = request.jieDuan};
    // The fragments carry the request's own id, so the constructor's comparison holds and the
    // conversion line is shown.
    if (request.type == Constant::TYPETAB::SUIPIAN) args.splitReplaceCard = {request.id, request.number};
    // Even an empty callback counts: setOnCloseTap() clears IS_IN_RECRUITLAYER, so a reveal shown
    // this way doesn't delay the task list.
    runningScene().add(std::make_unique<ShowCard>(args), OverlayZ::kDetail)->setOnCloseTap(Owner::none(), [] {});
}

}  // namespace salient
