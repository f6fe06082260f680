/*
 * Runs the guild's management menu, which has one layout for the leader and a smaller one for
 * everyone else. Most entries replace the menu with another panel in the same host. Raising the
 * level and disbanding close the menu and ask for confirmation instead. Those dialogs and requests
 * are tied to the screen passed in, because the menu is no longer there when the answers come.
 */
#include "client/Layer/Guild/GuildManage/GuildManageMenu.h"

#include "client/Com/Routes/MessageBox.h"
#include "client/Global/Lookups.h"
#include "client/Layer/Guild/GuildManage/GuildControl.h"
#include "client/Layer/Guild/GuildManage/GuildJoin.h"
#include "client/Layer/Guild/GuildManage/GuildNotice.h"
#include "client/Layer/Guild/GuildManage/GuildSetting.h"
#include "client/Layer/Guild/GuildManage/ShowSuccess.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/Popup/TipsWindow.h"
#include "common/Data/DataManager.h"
#include "engine/UI/Button.h"

namespace salient {
namespace {

constexpr int kHighestLevel = 10;

}  // namespace

void GuildManageMenu::open(Owner screen, GuildSnap guild, std::vector<MemberSnap> members) {
    openGuildPanel<GuildManageMenu>(std::move(screen), std::move(guild), std::move(members));
}

GuildManageMenu::GuildManageMenu(Owner screen, GuildSnap guild, std::vector<MemberSnap> members)
    : GuildOfficePanel("res/ncsui/vwk_legion_menu.json", std::move(guild), std::move(members)),
      screen_(std::move(screen)) {
    refresh();
}

void GuildManageMenu::refresh() {
    // A player without a known job compares unequal to Leader and gets the smaller layout.
    const bool isLeader = Tool::getJob(members()) == GuildJob::Leader;
    // Both layouts are set each time, since a refresh can follow a change of job. Only the one in
    // use has its buttons wired.
    panel()->find("bg")->setVisible(isLeader);
    panel()->find("bg_0")->setVisible(!isLeader);
    Node* used = panel()->find(isLeader ? "bg" : "bg_0");
    const auto onTap = [used](const char* name, std::function<void()> action) {
        used->find<ui::Button>(name)->onTap(std::move(action));
    };
    onTap("btn_close", [this] { close(); });
    onTap("btn_apply", [this] { replaceBy<GuildJoin>(guild(), members()); });
    onTap("btn_manage", [this] { replaceBy<GuildControl>(guild(), members()); });
    // The entries below are looked up in the leader's layout only.
    if (!isLeader) return;
    onTap("btn_uplv", [this] { upLevelGuild(); });
    onTap("btn_apply_0", [this] { replaceBy<GuildNotice>(screen_); });
    onTap("btn_manage_1", [this] { replaceBy<GuildSetting>(screen_, guild()); });
    onTap("btn_uplv_2", [this] {
        close();
        disband(screen_);
    });
}

template <class Panel, class... Args>
void GuildManageMenu::replaceBy(Args&&... args) {
    // The host must be found while the menu is still attached to it, because the next step takes
    // the menu out.
    auto* host = ancestor<CoverLayerManager>();
    // Built now, since the menu is gone by the time that it shows.
    const auto next = std::make_shared<std::unique_ptr<Panel>>(std::make_unique<Panel>(std::forward<Args>(args)...));
    // The new panel goes in only once the old one is out. The shared pointer around the unique one
    // keeps the lambda copyable, which it would not be if it held the unique pointer directly.
    host->removeBg([host, next] { host->setCurrentBg(std::move(*next)); });
}

void GuildManageMenu::close() {
    CoverLayerManager::close(this);
}

void GuildManageMenu::upLevelGuild() {
    // Read before closing, because the guild's record belongs to this panel.
    const int level = guild().level;
    close();
    // Stops before the table is asked for a level above the highest: at 10 the lookup further down
    // would want row 11.
    if (level >= kHighestLevel) {
        Routes::showNotice("已达到最高等级!", "提示");
        return;
    }
    const int limit = DataManager::requireItem("GuildUpgradeTemp", "level", level).integer("memberLimit");
    const Row& next = DataManager::requireItem("GuildUpgradeTemp", "level", level + 1);
    // Copies what the reply will need, except the table row, which is held by address and so must
    // stay in place until then. Going from level 4 to 5, limit comes from row 4 and next is row 5.
    const auto levelUp = [screen = screen_, level, limit, next = &next, name = guild().name] {
        NetworkManager::sendPack(screen, LevelupGuildRequest{}, [=](const ReplyRecord& reply) {
            if (reply.refused) return;
            runningScene().emplace<ShowSuccess>(level, level + 1, limit, next->integer("memberLimit"), name);
        });
    };
    // The price is taken from the row of the level to be reached, not from that of the present
    // one.
    TipsWindow::create({.msg = fmt::format("是否花费 {} 军团贡献 将军团升级至 {}级? 升级后,军团人数上限将增至 {}人.",
                                           next.integer("nextExp"), level + 1, next.integer("memberLimit")),
                        .title = "军团升级",
                        .style = TipsWindow::Style::OkCancel,
                        .callBackOk = levelUp,
                        .owner = screen_,
                        .fontSize = 20});
}

// Static, so that the guild screen can call it without a menu when its last member wants to leave.
// The scene is rebuilt only if the server agrees, and the success message is handed over as the
// callback for that.
void GuildManageMenu::disband(Owner screen) {
    const auto confirmed = [screen] {
        NetworkManager::sendPack(screen, KillGuildRequest{}, Wait::None, [](const ReplyRecord& reply) {
            if (!reply.refused) rebuildGuildScene([] { ShowText::createAndRun("解散军团成功!", 0.5f); });
        });
    };
    TipsWindow::create({.msg = "解散军团后，将无法恢复，请您慎重考虑。是否确定解散军团？",
                        .style = TipsWindow::Style::OkCancel,
                        .callBackOk = confirmed,
                        .owner = screen,
                        .fontSize = 20});
}

}  // namespace salient
