/*
 * Shows a boss stage in a popup and takes the player from there into the fight. The constructor
 * looks up the stage's row, draws the parts that stay the same and leaves those that depend on the
 * player to refresh, which PlayerInfo calls. A fight passes through fight(), the troop selection,
 * a request to the server and, if that is granted, enter().
 */
#include "client/Layer/Campaign/BossDetail.h"

#include "client/Com/Routes/LineUp.h"
#include "client/Global/PlayerInfo.h"
#include "client/Layer/Campaign/AwardRow.h"
#include "client/Layer/Campaign/StageActions.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Popup/JumpWindow.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "engine/Skeleton/Skeleton.h"
#include "engine/Text/Label.h"
#include "engine/UI/Button.h"

namespace salient {
namespace {

constexpr Color kBossVeil{0, 0, 0, 100};
constexpr float kRigScale = 0.5f;
constexpr float kFigureScale = 0.7f;

constexpr float kRewardSpacing = 82;
constexpr float kRewardScale = 0.9f;
constexpr int kRewardsInView = 5;

}  // namespace

BossGetList::BossGetList(std::string_view mayReward) {
    Node* bg = add(csh::createNormal("res/ncsui/Chapter_bottom.json"));
    const auto showArrows = [bg](int index) {
        bg->find("img_left")->setVisible(index == 0);
        bg->find("img_right")->setVisible(index >= kRewardsInView);
    };
    Node* holder = bg->find("panle_list");
    // The award string is split into a list here, and the row takes the size of its holder, so the
    // layout decides how much of the strip is seen.
    holder->emplace<AwardRow>(Tool::splitActivityAward(mayReward), holder->size(), kRewardSpacing, kRewardScale,
                              showArrows);
}

BossDetail::BossDetail(int bigChapterID, int chapter)
    : Veil(kBossVeil),
      stage_(DataManager::requireItem("GuanKaTemp", "bigChapterID", bigChapterID, "chapter", chapter)),
      panel_(add(csh::createNormal("res/ncsui/Boss.json"))) {
    UIScale::place(panel_);
    panel_->find("rewards")->emplace<BossGetList>(stage_.text("mayReward"));
    drawBoss();
    PlayerInfo::keepShown(this, [this] { refresh(); });

    panel_->find<ui::Button>("btn_fight")->onTap([this] { fight(); });
    panel_->find<ui::Button>("Panel_7")->onTap([this] { removeFromParent(); });
    // The StageView is made at the tap, not kept from the constructor, so it is built from the
    // stage's state at that moment.
    panel_->find<ui::Button>("btn_reset")->onTap([this] { offerAttemptReset(this, StageView(stage_)); });
    panel_->find<ui::Button>("Button_11")->onTap([] {
        JumpWindow::run(Constant::TYPETAB::GOODS, Campaign::kBossTicket);
    });
}

void BossDetail::drawBoss() {
    // The stage names its monster by id, and the monster's cid in turn names the skeleton file: a
    // cid of 12 would load res/roles/12.json.
    const Row& boss = DataManager::requireItem("MonsterTemp", "tempID", stage_.text("monsterID"));
    auto* figure = panel_->find("role_node")
                       ->emplace<engine::Skeleton>(fmt::format("res/roles/{}.json", boss.text("cid")), kRigScale);
    figure->setScale(kFigureScale);
    figure->setAnimation("run", true);

    panel_->find<engine::Label>("lab_name")->setText(boss.text("name"));
    panel_->find<engine::Label>("lab_des")->setText(boss.text("des"));
    panel_->find<engine::Label>("Label_10")->setText(boss.text("abilityToFight"));
}

void BossDetail::refresh() {
    const StageView stage(stage_);
    const int tickets = PlayerInfo::getBagItemCountByID(Campaign::kBossTicket);
    panel_->find<engine::Label>("lab_level")->setText(stage_.text("levelLimit"));
    panel_->find<engine::Label>("lab_tili")->setText(stage_.text("decTiLi"));
    panel_->find<engine::Label>("lab_count")->setText(stage.attemptsText());
    panel_->find<engine::Label>("lab_num")->setText(std::to_string(tickets));
    // There is something to reset once the boss has been passed today, so the button stays hidden
    // while passTimesDay is 0.
    panel_->find("btn_reset")->setVisible(stage.record.passTimesDay != 0);
    panel_->find("img_lock")->setVisible(!stage.open);
    // This changes the look of the button and not its handler, so fight() checks again whether the
    // stage is open.
    panel_->find<ui::Button>("btn_fight")->setBright(stage.open);
}

// The steps are nested as callbacks and so are written in reverse: the troop selection calls
// askToEnter, which sends the request, whose answer goes to onReply. Nothing is sent for a closed
// stage.
void BossDetail::fight() {
    if (!StageView(stage_).open) {
        ShowText::createAndRun("此关卡未开启!");
        return;
    }
    const auto onReply = [this](const EnterGuanKaRequest::Reply& reply) {
        // A result of 1 is the server's leave to enter; any other result falls through to the
        // offer below.
        if (reply.result == 1) return enter();
        // Without a ticket no stamina is of use.
        if (PlayerInfo::getBagItemCountByID(Campaign::kBossTicket) > 0) offerStaminaFor(stage_);
    };
    const auto askToEnter = [this, onReply] {
        NetworkManager::sendPack(this, EnterGuanKaRequest{.guanKaTempID = stage_.integer("tempID")}, Wait::AtOnce,
                                 onReply);
    };
    Routes::openTroopSelection(this, {.mode = static_cast<int>(StageKind::Battle), .callBack = askToEnter});
}

void BossDetail::enter() {
    // The popup is hidden, not removed, when startBossBattle calls back. It may be gone by then,
    // so the callback holds a Ref and tests it before use.
    startBossBattle(stage_, [self = Ref<Node>(this)] {
        if (self) self->setVisible(false);
    });
}

}  // namespace salient
