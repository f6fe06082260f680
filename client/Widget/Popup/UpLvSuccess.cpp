/*
 * Runs a show in two stages: `update` adds a light and plays its opening animation with two
 * sounds, and when that completes it loops the light and calls `reveal`, which makes the ground
 * and its contents visible. The other methods change nodes on that same ground, so a picture, name
 * or title given before the light has opened is in place when the ground appears.
 */
#include "client/Widget/Popup/UpLvSuccess.h"

#include "client/Com/SoundEffects.h"
#include "client/Global/Commanders.h"
#include "client/Widget/Popup/CoverLayerManager.h"
#include "client/Widget/SkeletonPlayer.h"
#include "client/Widget/csh.h"
#include "engine/Text/Label.h"
#include "engine/UI/Button.h"

namespace salient {
namespace {

constexpr Vec2 kPictureOffset{0, -40};
constexpr Vec2 kButtonOffset{0, -5};

}  // namespace

UpLvSuccess* UpLvSuccess::open(RankReached rank) {
    auto* host = CoverLayerManager::create();
    host->setOutTouchEnabled(false);
    auto panel = std::make_unique<UpLvSuccess>();
    // Takes the raw pointer while `panel` still owns the object; after the move below, `panel` is
    // null.
    const auto start = [show = panel.get(), rank] { show->update(rank); };
    return host->setCurrentBg(std::move(panel), start);
}

UpLvSuccess::UpLvSuccess()
    : panel_(add(csh::createNormal("res/ncsui/zhihuiguan_jinjie_success.json"))),
      bg_(panel_->child("bg")),
      name_(bg_->child<engine::Label>("pinjie_name")),
      medal_(bg_->child<engine::Skeleton>("medal")) {
    setSize(panel_->size());
    bg_->child<ui::Button>("btn_ok")->onTap([this] { CoverLayerManager::close(this); });
}

void UpLvSuccess::update(std::optional<RankReached> rank, bool hasConfirm) {
    auto* light = panel_->child("light")->emplace<SkeletonPlayer>("res/ui_animation/shenguang.json");
    se::PlayEffect(se::sounds::effect_shengji);
    se::PlayEffect(se::sounds::effect_shengji1);
    light->Play("appear", false, [this, light, rank, hasConfirm] {
        light->Play("idle", true);
        reveal(rank, hasConfirm);
    });
}

// Without a rank, or when no row is found for it, the medal and name stay as they are. A name
// given through `setName` wins over the row's, while the medal still follows the row.
void UpLvSuccess::reveal(std::optional<RankReached> rank, bool hasConfirm) {
    const auto row = rank ? CommanderDataManager::getIndexList(rank->leaderTempID, rank->jieDuan) : std::nullopt;
    if (row) {
        medal_->setAnimation("medal" + row->text("img"), true);
        if (!isNamed_) name_->setText("军衔: " + row->text("pingJieName"));
    }
    name_->setVisible(true);
    // This has the last word on the button: one that `addBtnNode` hid comes back here unless
    // `hasConfirm` is false.
    bg_->child("btn_ok")->setVisible(hasConfirm);
    bg_->setVisible(true);
}

void UpLvSuccess::addImgNode(std::unique_ptr<Node> picture) {
    // `reveal` does not show the medal again, so the picture stays in its place. A null picture
    // just hides the medal.
    medal_->setVisible(false);
    if (picture) bg_->add(std::move(picture))->setPosition(bg_->child("picture")->position() + kPictureOffset);
}

void UpLvSuccess::addBtnNode(std::unique_ptr<Node> node) {
    Node* button = bg_->child("btn_ok");
    button->setVisible(false);
    if (node) bg_->add(std::move(node))->setPosition(button->position() + kButtonOffset);
}

void UpLvSuccess::setName(std::string name) {
    isNamed_ = true;
    name_->setText(std::move(name));
}

void UpLvSuccess::setTitle(std::string title) {
    bg_->child("ribbon")->setVisible(!title.empty());
    bg_->find<engine::Label>("title")->setText(std::move(title));
}

}  // namespace salient
