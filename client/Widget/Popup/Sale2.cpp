/*
 * Asks for a count and hands it to a listener, in a dialog that is its own popup host. The
 * constructor first settles what a piece is worth and how many there are, then fills the panel,
 * and makes the slider last but for the buttons, as the slider calls show at once. Sale1 reuses
 * all of it with another layout and another number on the card.
 */
#include "client/Widget/Popup/Sale2.h"

#include "client/Global/PlayerInfo.h"
#include "client/Widget/Card/CardManager.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "engine/Text/BitmapLabel.h"
#include "engine/Text/Label.h"
#include "engine/UI/LoadingBar.h"

namespace salient {
namespace {

constexpr float kTrackLength = 367;

}  // namespace

Sale2::Sale2(SaleArgs args, std::string_view layout, int shown) : worth_(args.prise) {
    // Compares the caption's text, so any other wording switches to the guild's worth and the
    // bag's count, whatever prise and totalNum say.
    if (args.labType != SaleArgs::kSalePrice) {
        worth_ = DataManager::requireItem("GuildMaterial", "tempID", args.id).integer("contribution");
        args.totalNum = PlayerInfo::getBagItemCountByID(args.id);
    }
    setOutTouchEnabled(false);
    panel_ = setCurrentBg(csh::createNormal(layout));
    panel_->child<engine::BitmapLabel>("title")->setText(args.title);
    panel_->find<engine::Label>("bg1/lab_title")->setText(args.labType);

    Node* frame = panel_->child("card");
    auto* card = frame->emplace<CardManager>(GOODSCARD_TYPE);
    card->setPosition(frame->size().center());
    card->showClickTips();
    card->resetData(Constant::TYPETAB::GOODS, args.id, shown);

    Node* track = panel_->child("pro_bg");
    // start is left at 0, so the knob's travel begins at the origin of its parent.
    slider_.emplace(CountSlider::Widgets{.knob = track->find<ui::Widget>("btn_pro"),
                                         .fewer = track->child<ui::Button>("btn_down"),
                                         .more = track->child<ui::Button>("btn_up"),
                                         .length = kTrackLength},
                    args.totalNum, [this](const CountSlider& slider) { show(slider); });

    panel_->child<ui::Button>("btn_close")->onTap([this] { removeBg(); });
    panel_->child<ui::Button>("btn_confrim")->onTap([this] {
        // Without a listener the dialog stays open.
        if (!onConfirm_) return;
        removeBg();
        // removeBg has only begun the shrinking, so the dialog and its slider still exist here to
        // give the count.
        onConfirm_(slider_->count());
    });
}

void Sale2::show(const CountSlider& slider) {
    panel_->find<ui::LoadingBar>("progress")->setPercent(slider.share() * 100);
    panel_->find<engine::Label>("img_count/lab_count")->setText(fmt::format("{}/{}", slider.count(), slider.total()));
    // Each direct child of bg1 whose name begins with lab_count gets the same product: a worth of
    // 50 at a count of 3 shows 150.
    for (Node* label : panel_->child("bg1")->children()) {
        if (label->name().starts_with("lab_count")) {
            label->as<engine::Label>()->setText(std::to_string(std::int64_t{worth_} * slider.count()));
        }
    }
}

Sale1::Sale1(const SaleArgs& args) : Sale2(args, "res/ncsui/vwk_sale.json", PlayerInfo::getBagItemCountByID(args.id)) {}

}  // namespace salient
