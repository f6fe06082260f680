/*
 * Shows who has applied to the guild and lets each applicant be accepted or refused. The list
 * starts empty and is filled by the reply to network_all(), so it has to exist before that call.
 * Each refresh of the guild's record updates the member count and asks for the applicants again. A
 * decision goes out with its own request, and the row disappears only after the server has
 * accepted it.
 */
#include "client/Layer/Guild/GuildManage/GuildJoin.h"

#include "client/Global/Lookups.h"
#include "client/Global/Records.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Popup/ShowText.h"
#include "engine/Text/Label.h"
#include "engine/UI/Button.h"

namespace salient {
namespace {

using engine::Label;

/// Every applicant is shown with it.
constexpr int kApplicantsAvatar = 1;

}  // namespace

GuildJoin::GuildJoin(GuildSnap guild, std::vector<MemberSnap> members)
    : GuildOfficePanel("res/ncsui/vwk_legion_apply.json", std::move(guild), std::move(members)) {
    panel()->find<Label>("bitfont")->setText("军团申请");
    panel()->find<Label>("lab_empty")->setText("还没有新的入团申请");
    update();
    list_ = panel()->emplace<ListView1<PlayerSnapDs>>(ListOptions{.size = {582, 310}, .pos = {24, 22}, .spacing = 75});
    list_->setAdapter({.build = cellLayout("res/ncsui/vwk_legion_apply_item.json"),
                       .fill = [this](Cell& cell, const PlayerSnapDs& who) {
                           cell.find<ui::Image>("headIconNode")->setImage(Tool::getAvatartPathByID(kApplicantsAvatar));
                           cell.find<Label>("lab_name")->setText(who.name);
                           cell.find<Label>("lab_lv_val")->setText(std::to_string(who.level));
                           // Makes the tap handler for either button. The ID is copied, because
                           // the applicant's record may have been erased or replaced by the time
                           // of the tap.
                           const auto decide = [this, id = who.playerID](Decision decision) {
                               return [=, this] { network_pizhun(id, decision); };
                           };
                           cell.find<ui::Button>("btn_refuse")->onTap(decide(Decision::Refuse));
                           cell.find<ui::Button>("btn_confirm")->onTap(decide(Decision::Agree));
                       }});
    network_all();
}

/// Whoever else applies or is accepted comes with the guild's record.
void GuildJoin::refresh() {
    update();
    network_all();
}

void GuildJoin::update() {
    // Uses the count in the guild's record, not the size of the member array.
    panel()->find<Label>("lab_count_val")->setText(fmt::format("{}/{}", guild().count, guild().limitCount));
}

void GuildJoin::network_all() {
    // Each reply replaces the list as a whole. Entries come as member records, of which only the
    // player part is kept.
    const auto show = [this](const LookAppListRequest::Reply& reply) {
        std::vector<PlayerSnapDs> applicants;
        for (const MemberSnap& entry : reply.snaps) applicants.push_back(entry.snap);
        // Has to be read before the vector is moved into the list, since its contents cannot be
        // relied on afterwards.
        panel()->find("lab_empty")->setVisible(applicants.empty());
        list_->array() = std::move(applicants);
        list_->updateModify();
    };
    // Every refresh subscribes anew. Without cancelling the previous subscription, the old ones
    // would go on filling the list beside the new one.
    applicants_.cancel();
    applicants_ = NetworkManager::keepFresh(this, LookAppListRequest{}, Wait::None, show);
}

void GuildJoin::network_pizhun(Id playerID, Decision decision) {
    const auto answered = [=, this](const ReplyRecord& reply) {
        // A refused request leaves the applicant in the list, so the decision can be tried again.
        if (!reply.refused) decided(playerID);
    };
    if (decision == Decision::Agree) {
        NetworkManager::sendPack(this, AgreeJoinGuildRequest{.playerID = playerID}, Wait::AtOnce, answered);
    } else {
        NetworkManager::sendPack(this, RefuseJoinGuildRequest{.playerID = playerID}, Wait::AtOnce, answered);
    }
}

// Takes the applicant out of the list locally, without asking the server for it again. The member
// count is left to the next refresh.
void GuildJoin::decided(Id playerID) {
    ShowText::createAndRun("操作成功!", 0.5f);
    eraseRecords(list_->array(), &PlayerSnapDs::playerID, playerID);
    list_->updateModify();
}

}  // namespace salient
