/*
 * Fills the menu for one member and sends what is chosen there: handing over the leadership,
 * switching between deputy and member, or removal. The constructor fits the buttons to the
 * member's job and to that of the player who opened the menu. Both request methods send without a
 * reply handler and close the menu at once, so nothing here tells whether the server agreed.
 */
#include "client/Global/Lookups.h"
#include "client/Layer/Guild/GuildManage/GuildControl.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Popup/TipsWindow.h"
#include "engine/Text/Label.h"
#include "engine/UI/Button.h"

namespace salient {
namespace {

// The jobs are kept as plain ints because jobWeight and the job in the request are compared and
// sent as such.
constexpr int kLeader = static_cast<int>(GuildJob::Leader);
constexpr int kDeputy = static_cast<int>(GuildJob::ViceLeader);
constexpr int kMember = static_cast<int>(GuildJob::Member);

}  // namespace

GuildControlMenu::GuildControlMenu(const MemberSnap& member, int ownJob)
    : GuildPanel("res/ncsui/vwk_legion_menu_1.json"), playerID_(member.snap.playerID) {
    using engine::Label;
    panel()->find<ui::Image>("headIconNode")->setImage(Tool::getAvatartPathByID(member.snap.headIcon));
    panel()->find<Label>("lab_name")->setText(member.snap.name);
    panel()->find<Label>("lab_lv_val")->setText(std::to_string(member.snap.level));
    panel()->find<Label>("lab_post")->setText(std::string(guildJobTitle(member.jobWeight)));
    if (const auto frame = guildJobFrame(member.jobWeight); !frame.empty())
        panel()->find<ui::Image>("back")->setImage(frame);

    auto* transfer = panel()->find<ui::Button>("btn_battalion");
    auto* appoint = panel()->find<ui::Button>("btn_head");
    auto* remove = panel()->find<ui::Button>("btn_remove");
    // One button serves both ways: for a deputy it reads "设为成员" and sends the member job, for
    // others it makes a deputy.
    const bool isDeputy = member.jobWeight == kDeputy;
    if (isDeputy) appoint->find<Label>("lab_txt")->setText("设为成员");
    // A deputy may only remove members. The two buttons that change jobs are hidden, and the
    // remove button moves into the place that the appoint button leaves.
    if (ownJob == kDeputy) {
        transfer->setVisible(false);
        appoint->setVisible(false);
        remove->setPosition(appoint->position());
    }
    // Handing over costs the leader his own rights, so it is confirmed first. Appointing below is
    // sent straight away.
    transfer->onTap([this] {
        TipsWindow::create({.msg = "转让团长后将失去军团管理功能，是否转让？",
                            .style = TipsWindow::Style::OkCancel,
                            .callBackOk = [this] { network_request2(kLeader); },
                            .owner = this});
    });
    appoint->onTap([this, isDeputy] { network_request2(isDeputy ? kMember : kDeputy); });
    remove->onTap([this] {
        TipsWindow::create({.msg = "是否确定将此玩家踢出军团？",
                            .style = TipsWindow::Style::OkCancel,
                            .callBackOk = [this] { network_request3(); },
                            .owner = this});
    });
}

// Closing comes last, since playerID_ belongs to the menu and is still needed for the request.
void GuildControlMenu::network_request2(int job) {
    NetworkManager::sendPack(SetJobRequest{.berID = playerID_, .job = job});
    CoverLayerManager::close(this);
}

void GuildControlMenu::network_request3() {
    NetworkManager::sendPack(KickOutGuildRequest{.kickPlayerID = playerID_});
    CoverLayerManager::close(this);
}

}  // namespace salient
