/*
 * Lists the guild's members with level, job and the time they were last seen, and opens a menu for
 * the one tapped. The base panel holds the guild and the members, while the list works on an array
 * of its own. refresh() therefore has to copy the members over before it updates the list.
 */
#include "client/Layer/Guild/GuildManage/GuildControl.h"

#include "base/Clock.h"
#include "client/Global/Lookups.h"
#include "client/Global/PlayerInfo.h"
#include "engine/Text/Label.h"
#include "engine/UI/Image.h"

namespace salient {
namespace {

using engine::Label;

constexpr std::int64_t kSecondsPerDay = 86'400;

}  // namespace

GuildControl::GuildControl(GuildSnap guild, std::vector<MemberSnap> members)
    : GuildOfficePanel("res/ncsui/vwk_legion_apply.json", std::move(guild), std::move(members)) {
    panel()->find<Label>("bitfont")->setText("成员管理");
    update();
    list_ = panel()->emplace<ListView1<MemberSnap>>(ListOptions{.size = {582, 310}, .pos = {24, 22}, .spacing = 75});
    list_->setAdapter({.array = this->members(),
                       .build = cellLayout("res/ncsui/vwk_legion_guild_item.json"),
                       .fill = [this](Cell& cell, const MemberSnap& member) { fill(cell, member); },
                       .tap = [this](Cell&, const MemberSnap& member) { openMenu(member); }});
    PlayerInfo::keepShown(this, [this] { list_->updateModify(); });
}

void GuildControl::refresh() {
    update();
    list_->array() = members();
    list_->updateModify();
}

// Takes milliseconds but counts in seconds. If now is 200000 s and the value 100000000 ms, the gap
// is 100000 s, which is 1 full day and gives "昨天". Someone seen at 23:00 is still "今天" at 01:00,
// as only 2 hours have passed.
std::string GuildControl::lastSeenText(std::int64_t milliseconds) {
    constexpr const char* kDays[] = {"今天", "昨天", "前天"};
    const std::int64_t seconds = milliseconds / 1000;
    const std::int64_t days = (base::Clock::now() - seconds) / kSecondsPerDay;
    const base::Clock::LocalTime time = base::Clock::toLocal(seconds);
    // The range test keeps the index inside the table; whatever falls outside 0 to 2 gets the last
    // text.
    const char* day = days >= 0 && days < std::ssize(kDays) ? kDays[days] : "3天前";
    return fmt::format("{} {:02}:{:02}", day, time.hour, time.minute);
}

void GuildControl::update() {
    // Counts the members held here rather than reading the count in the guild's record.
    panel()->find<Label>("lab_count_val")->setText(fmt::format("{}/{}", members().size(), guild().limitCount));
}

void GuildControl::fill(Cell& cell, const MemberSnap& member) {
    const PlayerSnapDs& who = member.snap;
    cell.find<ui::Image>("headIconNode")->setImage(Tool::getAvatartPathByID(who.headIcon));
    cell.find<Label>("lab_name")->setText(who.name);
    cell.find<Label>("lab_lv_val")->setText(std::to_string(guildMemberLevel(who)));
    const std::string_view title = guildJobTitle(member.jobWeight);
    // A job without a title is shown as "无数据", and the cell's background is then left alone.
    cell.find<Label>("lab_jobs")->setText(std::string(title.empty() ? "无数据" : title));
    if (!title.empty()) cell.find<ui::Image>("back")->setImage(guildJobFrame(member.jobWeight));
    cell.find<Label>("lab_time_val")->setText(lastSeenText(who.lastOfflineTime));
}

void GuildControl::openMenu(const MemberSnap& member) {
    // The player's own row opens nothing, so he can neither change his own job nor remove himself
    // here.
    if (member.snap.playerID == PlayerInfo::state.player.playerID) return;
    // The player's own job is worked out at the tap, so the menu fits his present rank.
    openGuildPanel<GuildControlMenu>(member, static_cast<int>(Tool::getJob(members()).value_or(GuildJob::Member)));
}

}  // namespace salient
