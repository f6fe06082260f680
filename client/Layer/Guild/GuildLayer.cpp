/*
 * Builds the guild screen from a guild record, its members and the player's contribution, then
 * keeps it current. The member list holds the current members itself: initUI reads the player's
 * job from it, so the list has to be created or replaced before initUI runs. Pushes and replies
 * end in initUI, createListView or showStanding, which rewrite labels or have the rows filled
 * again. The buttons open further panels or send requests. A separate popup in this source shows
 * and collects the coins earned by being worshipped.
 */
#include "client/Layer/Guild/GuildLayer.h"

#include "client/Com/CacheManager.h"
#include "client/Com/Routes/MessageBox.h"
#include "client/Global/Lookups.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/RedPointSystem/CommonRedPoint.h"
#include "client/Global/RedPointSystem/ShowRedPoint.h"
#include "client/Layer/Guild/GuildCopyLayer.h"
#include "client/Layer/Guild/GuildLog.h"
#include "client/Layer/Guild/GuildManage/GuildManageMenu.h"
#include "client/Layer/Guild/GuildMercenary/MercenaryMain.h"
#include "client/Layer/Guild/GuildPanel.h"
#include "client/Layer/Guild/GuildPrayLayer.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Popup/Sale2.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/Popup/TipsWindow.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "common/Data/Tool.h"
#include "engine/UI/Button.h"

namespace salient {
namespace {

using CommonRedPoint::Type;

constexpr float kShortToast = 0.5f;
// Rows of everyone but the leader are drawn slightly smaller, so that his stands out.
constexpr float kOtherRowsScale = 0.93f;
constexpr Vec2 kFunctionDot{86, 42};
constexpr float kNoticeHeight = 66;

/// He was thrown out, or the guild was disbanded: the mail says which.
void tellRemoved() {
    TipsWindow::create({.msg = "您已不在军团中，详情请查看邮件。", .style = TipsWindow::Style::Ok});
}

// Looked up again at each call, so a change of the player's VIP level counts from the next
// refresh.
int worshipsAllowed() {
    return DataManager::requireItem("VipTemp", "vip", PlayerInfo::state.player.vipLevel).integer("guildMobaiTimes");
}

/// The popup of what being worshipped has brought.
class GuildGodWind : public GuildPanel {
public:
    // The popup may refresh before the server has answered, so it keeps its standing as an
    // optional. The guild screen is kept as owner for the claim, because the popup can be gone
    // when that reply arrives.
    explicit GuildGodWind(Owner guild) : GuildPanel("res/ncsui/GuildGodWind.json"), guild_(std::move(guild)) {
        panel()
            ->find<engine::Label>("lab_words")
            ->setText(
                "只能膜拜角色等级比自己高的玩家。每次成功膜拜，都可以获得一定的体力值。被膜拜的玩家可获得金币奖励。");
        panel()->find<ui::Button>("btn_get")->onTap([this] { collect(); });
        PlayerInfo::keepShown(this, [this] { refresh(); });
        NetworkManager::keepFresh(this, ViewGuildDataRequest{}, Wait::AtOnce,
                                  [this](const ViewGuildDataRequest::Reply& reply) {
                                      // A reply without a snap counts as told: the popup then
                                      // shows the values of a default record instead of waiting
                                      // on.
                                      standing_ = reply.snap.value_or(GuildDataSnap{});
                                      refresh();
                                  });
    }

private:
    void refresh() {
        // The button stays disabled until a reward is known to be waiting. collect() relies on
        // this, since it reads standing_ without testing it.
        panel()->find<ui::Button>("btn_get")->setEnabled(standing_ && standing_->mobaiReward != 0);
        if (!standing_) return;
        // Shows what is left of the day's worships: with 5 allowed and 2 used it reads "3/5".
        panel()
            ->find<engine::Label>("lab_times")
            ->setText(fmt::format("{}/{}", worshipsAllowed() - standing_->dayMobaiTimes, worshipsAllowed()));
        panel()->find<engine::Label>("lab_reward")->setText(Tool::numberFormat(standing_->mobaiReward));
    }

    void collect() {
        // Tests the popup first, because it may have gone before the answer comes.
        const auto close = [popup = Ref(this)] {
            if (popup) CoverLayerManager::close(popup.get());
        };
        // The reward is copied at the tap, so the message names the amount claimed even if
        // standing_ is replaced while the request is under way.
        const auto collected = [close, reward = standing_->mobaiReward](const ReplyRecord& reply) {
            if (reply.refused) return;
            close();
            ShowText::createAndRun(fmt::format("获取金币 {}", reward));
            CommonRedPoint::remove(Type::GoldWind);
        };
        NetworkManager::sendClaim(guild_, MobaiRecRewardsRequest{}, collected, close);
    }

    Owner guild_;
    std::optional<GuildDataSnap> standing_;  ///< Empty until the server has told it.
};

}  // namespace

GuildLayer::GuildLayer(GuildSnap guild, std::vector<MemberSnap> members, int contribution) : guild_(std::move(guild)) {
    CacheManager::addSpriteFrames("res/package/juntuan_1.plist");
    setBackground("tongyong/beijingtu_1.jpg");
    panel_ = add(csh::createNormal("res/ncsui/GuildLayerMain.json"));
    UIScale::place(panel_.get());
    createListView(std::move(members));
    initUI();
    showContribution(contribution);
    wireButtons();
    listen();
}

// Takes over a whole reply in the constructor's order: list first, then labels, so that the manage
// button follows the new job. The reply must carry a guild record, since at(0) throws on an empty
// list.
void GuildLayer::refresh(const GuildRequest::Reply& reply) {
    guild_ = reply.suildSnapList.at(0);
    createListView(reply.memberCfmSnapList);
    initUI();
    showContribution(reply.totalContri);
}

void GuildLayer::initUI() {
    panel_->find<engine::Label>("lab_name")->setText(guild_.name);
    panel_->find<engine::Label>("lab_code")->setText(fmt::format("军团ID：{}", guild_.guildCode));
    panel_->find<engine::Label>("lab_count")->setText(fmt::format("成员：{}/{}", guild_.count, guild_.limitCount));
    auto* notice = panel_->find<engine::Label>("lab_notice");
    notice->setText(guild_.notice);
    notice->shrinkToFit({0, kNoticeHeight});
    panel_->find<engine::Label>("lab_level")->setText(fmt::format("军团等级：{}", guild_.level));
    panel_->find<engine::Label>("lab_exp")->setText(fmt::format("军团贡献：{}", guild_.currentExp));
    panel_->find<ui::Image>("icon")->setImage(guildEmblem(guild_.icon));
    // If no job is found for the player he counts as a plain member, which hides the manage
    // button. Any other job shows it.
    const auto job = Tool::getJob(members_->array()).value_or(GuildJob::Member);
    panel_->find("btn_manage")->setVisible(job != GuildJob::Member);
}

void GuildLayer::showContribution(int contribution) {
    panel_->find<engine::Label>("lab_own")->setText(fmt::format("个人贡献：{}", contribution));
}

void GuildLayer::wireButtons() {
    const auto onTap = [this](const char* name, std::function<void()> action) {
        // The button is looked up by its name in the layout, so the names below must match those
        // in GuildLayerMain.json.
        panel_->find<ui::Button>(name)->onTap(std::move(action));
    };
    onTap("btn_copy", [this] { openCopies(); });
    onTap("btn_camp", [] { MercenaryMain::open(); });
    onTap("btn_pray", [this] {
        // This popup gets its host by hand, so that outside touches can be turned off before the
        // panel goes in.
        auto* host = CoverLayerManager::create();
        host->setOutTouchEnabled(false);
        host->setCurrentBg(std::make_unique<GuildGodWind>(this));
    });
    onTap("btn_log", [] { openGuildPanel<GuildLog>(); });
    onTap("btn_donate", [this] { donation(); });
    // The guild and members are read at the tap and not when the buttons are wired, so the menu
    // starts from the latest pushed state.
    onTap("btn_manage", [this] { GuildManageMenu::open(this, guild_, members_->array()); });
    onTap("btn_quit", [this] { quitGuild(); });
    // These entries have no screen behind them and only tell the player that the function is not
    // open yet.
    for (const char* closed : {"btn_shop", "btn_war", "btn_tech"}) {
        onTap(closed, [] { Routes::showNotice("功能暂未开放"); });
    }
}

void GuildLayer::listen() {
    NetworkManager::addPushListener<GuildSnapNotify>(this, [this](const GuildSnapNotify& push) {
        // A push without a record changes nothing; the last known guild stays on show.
        if (!push.snap) return;
        guild_ = *push.snap;
        initUI();
    });
    NetworkManager::addPushListener<GuildMemberNotify>(this, [this](const GuildMemberNotify& push) {
        // Only type 1 is handled here, and its snaps replace the whole list. The other types leave
        // the members as they are.
        if (push.type == 1) createListView(push.snaps);
    });
    // Under a battle it waits for the return from there.
    NetworkManager::addPushListener<KickOutNotify>(
        this, [this](const KickOutNotify&) { delay(0, [] { rebuildGuildScene(tellRemoved); }); });
    NetworkManager::addPushListener<GuildContriNotify>(
        this, [this](const GuildContriNotify& push) { showStanding(push.snap); });
    // The first standing is asked for here, as the constructor is given only the contribution and
    // not the day's worship count. Until it comes, dayMobaiTimes_ is 0.
    NetworkManager::keepFresh(this, ViewGuildDataRequest{}, Wait::None,
                              [this](const ViewGuildDataRequest::Reply& reply) { showStanding(reply.snap); });
    PlayerInfo::keepShown(this, [this] { showOwn(); });
}

// Shared by the contribution push and the standing reply. The count has to be stored before the
// list is updated, because fill() compares it with the allowance to enable the worship buttons.
void GuildLayer::showStanding(const std::optional<GuildDataSnap>& standing) {
    if (!standing) return;
    showContribution(standing->totalContri);
    dayMobaiTimes_ = standing->dayMobaiTimes;
    members_->updateModify();
}

void GuildLayer::createListView(std::vector<MemberSnap> members) {
    // The first call builds the list widget. Later calls only swap its array and update it, so the
    // adapter and its callbacks stay in place.
    if (members_) {
        members_->array() = std::move(members);
        return members_->updateModify();
    }
    members_ = panel_->find("list")->emplace<ListView1<MemberSnap>>(ListOptions{.size = {674, 220}, .spacing = 59});
    members_->setAdapter({.array = std::move(members),
                          .build = cellLayout("res/ncsui/GuildElmListItem.json"),
                          .fill = [this](Cell& cell, const MemberSnap& member) { fill(cell, member); },
                          .tap = [](Cell& cell, const MemberSnap&) { bounceRow(*cell.find("back")); }});
}

void GuildLayer::fill(Cell& cell, const MemberSnap& member) {
    const PlayerSnapDs& who = member.snap;
    auto* row = cell.find<ui::Image>("back");
    if (const auto frame = guildJobFrame(member.jobWeight); !frame.empty()) row->setImage(frame);
    // Set for leader and others alike, so a row that is filled again after a change of leader gets
    // the right size.
    row->setScale(member.jobWeight == static_cast<int>(GuildJob::Leader) ? 1 : kOtherRowsScale);
    row->find<ui::Image>("head")->setImage(Tool::getAvatartPathByID(who.headIcon));
    row->find<engine::Label>("lab_name")->setText(who.name);
    row->find<engine::Label>("lab_level")->setText(fmt::format(": {}", guildMemberLevel(who)));
    row->find<engine::Label>("lab_post")->setText(std::string(guildJobTitle(member.jobWeight)));
    auto* button = row->find<ui::Button>("btn_pray");
    // Needs a worship left today, someone other than the player, and a strictly higher level. With
    // 5 allowed and 5 used, 5 > 5 fails and every row is disabled; a level 30 player cannot
    // worship another of level 30. The comparison uses the raw level, while the label shows what
    // guildMemberLevel returns.
    button->setEnabled(worshipsAllowed() > dayMobaiTimes_ && who.playerID != PlayerInfo::state.player.playerID &&
                       who.level > PlayerInfo::state.player.level);
    // Keeps the ID and not a reference to the member, whose record may be replaced before the tap.
    button->onTap([this, playerID = who.playerID] { openWorship(playerID); });
}

// The rows depend on the player's own level and VIP allowance, so they are updated along with the
// red dots whenever his data is shown anew.
void GuildLayer::showOwn() {
    members_->updateModify();
    ShowRedPoint::LogicRed(panel_->find("btn_copy"), CommonRedPoint::has(Type::Guild), kFunctionDot);
    ShowRedPoint::LogicRed(panel_->find("btn_pray"), CommonRedPoint::has(Type::GoldWind), kFunctionDot);
}

void GuildLayer::openCopies() {
    auto* copies = openGuildPanel<GuildCopyLayer>(guild_.level, members_->array());
    // On closing, a reset brings the guild's red point back. What was spent is taken off the label
    // only: with 1000 in guild_ and 200 spent it shows 800, while guild_ keeps 1000 until a new
    // record replaces it.
    copies->setCloseCallBack(this, [this](bool isReset, int spent) {
        if (isReset) CommonRedPoint::add(Type::Guild);
        panel_->find<engine::Label>("lab_exp")->setText(fmt::format("军团贡献：{}", guild_.currentExp - spent));
    });
}

void GuildLayer::openWorship(Id playerID) {
    openGuildPanel<GuildPrayLayer>(this, playerID);
}

void GuildLayer::donation() {
    // Without a single order in the bag the dialog is not opened at all.
    if (PlayerInfo::getBagItemCountByID(Constant::kGuildOrderID) == 0) {
        ShowText::createAndRun("没有军令,无法捐献", kShortToast);
        return;
    }
    auto* dialog = runningScene().emplace<Sale1>(SaleArgs{.title = "捐献", .labType = "获得军团贡献"});
    dialog->setConfrimListener([self = Ref(this)](int count) {
        // The dialog belongs to the running scene and not to this screen, so the screen may be
        // gone when the player confirms.
        if (!self) return;
        NetworkManager::sendPack(self.get(), ContriRequest{.number = count}, [count](const ReplyRecord& reply) {
            if (reply.refused) return;
            const int each =
                DataManager::requireItem("GuildMaterial", "tempID", Constant::kGuildOrderID).integer("contribution");
            // The message multiplies the count by the table's contribution for one order: 3 orders
            // worth 10 each give 30. No label is changed here.
            ShowText::createAndRun(fmt::format("军团贡献增加: {}", count * each), kShortToast);
        });
    });
}

void GuildLayer::quitGuild() {
    // The guild would end with its last member.
    if (members_->array().size() == 1) return GuildManageMenu::disband(this);
    // The text warns of two waits after leaving: 1 hour before joining any guild, and 24 hours
    // before returning to this one. Nothing is sent until the player confirms.
    TipsWindow::create({.msg = "退出军团后1小时内无法加入任何军团，24小时内无法回到原军团。是否确认退出？",
                        .style = TipsWindow::Style::OkCancel,
                        .callBackOk =
                            [this] {
                                // The scene is rebuilt only once the server has accepted; a
                                // refusal leaves the guild screen standing.
                                NetworkManager::sendPack(this, QuitGuildRequest{}, Wait::None,
                                                         [](const ReplyRecord& reply) {
                                                             if (!reply.refused) rebuildGuildScene();
                                                         });
                            },
                        .owner = this,
                        .fontSize = 20});
}

}  // namespace salient
