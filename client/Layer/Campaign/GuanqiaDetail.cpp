/*
 * Shows one stage on a card and routes its buttons. show() stores the row before anything is
 * drawn, because drawCard() and the handlers set up in the constructor reach the stage through
 * that pointer. drawCard() covers what depends on the player's record and can run again at any
 * time, while rewards and the sweep panel are filled once per show().
 */
#include "client/Layer/Campaign/GuanqiaDetail.h"

#include "client/Com/Routes/Bars.h"
#include "client/Global/PlayerInfo.h"
#include "client/Layer/Campaign/GetStarTips.h"
#include "client/Layer/Campaign/StageActions.h"
#include "client/Layer/Campaign/SweepPanel.h"
#include "client/Widget/Card/FightEndLayerPickupPanel.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/csh.h"
#include "common/Data/Tool.h"
#include "engine/Text/Label.h"

namespace salient {
namespace {

constexpr Color kVeil{0, 0, 0, 100};
constexpr Vec2 kCardPlace{620, 240};
constexpr Vec2 kSweepsPlace{205, 240};
constexpr std::size_t kMostRewards = 5;

struct Star {
    const char* node;
    const char* lit;
    const char* unlit;
};
constexpr Star kStars[] = {{"star3", "zuoyouxingxing", "zuoyouxingxing_kong"},
                           {"star2", "zhongxingxing", "zuoyouxingxing_kong2"},
                           {"star1", "zuoyouxingxing", "zuoyouxingxing_kong"}};

}  // namespace

GuanqiaDetail::GuanqiaDetail()
    : Veil(kVeil), card_(add(csh::createNormal("res/ncsui/Detail.json"))), sweeps_(emplace<SweepPanel>()) {
    UIScale::place(card_.get(), kCardPlace);
    UIScale::place(sweeps_.get(), kSweepsPlace);
    add(Routes::functionBar({}), OverlayZ::kFunctionBar);
    card_->find<ui::Button>("btn_fight")->onTap([this] { fight(); });
    card_->find<ui::Button>("Button_42")->onTap([this] { removeFromParent(); });
    card_->find<ui::Button>("btn_buy")->onTap([this] { offerAttemptReset(this, StageView(*stage_)); });
    card_->find<ui::Button>("btn_hanhao")->onTap([this] { HostedPanel::open<GetStarTips>(*stage_)->grow(); });
    // The test covers a run before show() has stored a row, which drawCard() would dereference.
    // Rewards are left out here, as they depend on the row alone.
    PlayerInfo::keepShown(this, [this] {
        if (stage_) drawCard();
    });
}

void GuanqiaDetail::show(const Row& stage) {
    // An unpassed stage leaves before stage_ is set, and fight() does nothing without a callback,
    // so setFightCallBack() has to come first.
    if (!StageView(stage).record.isPass) return fight();
    // Only the address is kept, so the row must outlive the popup.
    stage_ = &stage;
    drawCard();
    drawRewards(stage);
    sweeps_->show(stage.integer("tempID"));
}

void GuanqiaDetail::drawCard() {
    const StageView stage(*stage_);
    const auto write = [this](const char* label, std::string text) {
        card_->find<engine::Label>(label)->setText(std::move(text));
    };
    write("lab_1", fmt::format("第{}章", stage.row->text("bigChapterID")));
    write("lab_2", fmt::format("第{}战役", stage.row->text("chapterID")));
    write("lab_3", stage.row->text("name"));
    write("lab_lv", "等级 " + stage.row->text("levelLimit"));
    write("lab_tili", stage.row->text("decTiLi"));
    write("lab_count", stage.attemptsText());
    card_->find("btn_buy")->setVisible(stage.record.passTimesDay != 0);

    // The order of kStars decides, not the digits in the node names: with maxPassStar 2, star3 and
    // star2 are lit and star1 is not.
    for (int number = 1; const Star& star : kStars) {
        const bool isLit = number++ <= stage.record.maxPassStar;
        card_->find<ui::Image>(star.node)->setImage(fmt::format("icon/{}.png", isLit ? star.lit : star.unlit));
    }
}

void GuanqiaDetail::drawRewards(const Row& stage) {
    std::vector<std::string> entries = Tool::stringSplit(stage.text("mayReward"), '|');
    // Cuts and pads alike: seven entries become five, while two gain three empty ones that the
    // loop below skips.
    entries.resize(kMostRewards);
    std::vector<RewardEntry> rewards;
    for (const std::string& entry : entries) {
        if (!entry.empty()) rewards.push_back({Tool::splitGoods1(entry)});
    }
    Node* holder = card_->find("ListNode");
    holder->removeAllChildren();
    holder->emplace<FightEndLayerPickupPanel>(std::move(rewards), holder->size());
}

void GuanqiaDetail::fight() {
    if (!onFight_.callback) return;
    onFight_();
    removeFromParent();
}

}  // namespace salient
