/*
 * Edits a working copy of a guild's emblem, join rule and minimum level, and sends all three in
 * one request on confirmation. The arrow buttons and the emblem picker change only the members,
 * and update() then redraws from them, so nothing is sent before btn_confirm is tapped. The panel
 * closes straight after sending, without waiting for the reply.
 */
#include "client/Layer/Guild/GuildManage/GuildSetting.h"

#include "client/Layer/Guild/GuildIconLayer.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/csh.h"
#include "common/Rules/GuildRules.h"
#include "engine/Text/Label.h"
#include "engine/UI/Button.h"

namespace salient {
namespace {

// Rules count from -1, so a rule minus kLowestRule is its index in kJoinRules: -1 gives entry 0
// and 1 gives entry 2.
constexpr int kLowestRule = -1;
constexpr const char* kJoinRules[] = {"禁止加入", "批准加入", "直接加入"};
// With three captions this is -1 + 3 - 1 = 1.
constexpr int kHighestRule = kLowestRule + static_cast<int>(std::size(kJoinRules)) - 1;

}  // namespace

GuildSetting::GuildSetting(Owner screen, const GuildSnap& guild)
    : GuildPanel("res/ncsui/GuildSettingBack.json"),
      screen_(std::move(screen)),
      icon_(guild.icon),
      joinRule_(guild.isAutoAgree),
      joinLevel_(guild.joinMinLevel) {
    panel()->find("lab_count")->setVisible(false);
    panel()->find("lab_count_val")->setVisible(false);
    Node* content = panel()->add(csh::createNormal("res/ncsui/vwk_legion_setting.json"), 1);
    content->setPosition(panel()->size().center() - Vec2{0, 17});
    content->find<ui::Button>("btn_modify")->onTap([this] { modifyIcon(); });
    content->find<ui::Button>("btn_confirm")->onTap([this] { network_request(); });
    setLogic("bg_type", joinRule_, kLowestRule, kHighestRule);
    setLogic("bg_lv", joinLevel_, kLowestJoinLevel, kHighestJoinLevel);
    update();
}

// The buttons keep a reference to value, so it must be a member that lives as long as they do, not
// a local.
void GuildSetting::setLogic(const char* box, int& value, int lowest, int highest) {
    const auto step = [this, &value, lowest, highest](int by) {
        // Only the result is checked, so from -1 a step of -1 is dropped and the value stays.
        if (value + by < lowest || value + by > highest) return;
        value += by;
        update();
    };
    panel()->find(box)->find<ui::Button>("btn_left")->onTap([step] { step(-1); });
    panel()->find(box)->find<ui::Button>("btn_right")->onTap([step] { step(1); });
}

/// A value outside its range is left blank until a step leads into it.
void GuildSetting::update() {
    panel()->find<ui::Image>("bg_icon/icon")->setImage(guildEmblem(icon_));
    if (joinRule_ >= kLowestRule && joinRule_ <= kHighestRule)
        panel()->find<engine::Label>("bg_type/lab_val")->setText(kJoinRules[joinRule_ - kLowestRule]);
    if (joinLevel_ >= kLowestJoinLevel && joinLevel_ <= kHighestJoinLevel)
        panel()->find<engine::Label>("bg_lv/lab_val")->setText(std::to_string(joinLevel_));
}

void GuildSetting::modifyIcon() {
    openGuildPanel<GuildIconLayer>([self = Ref(this)](const std::string& icon) {
        // The choice may arrive when this panel no longer exists.
        if (!self) return;
        self->icon_ = icon;
        self->update();
    });
}

void GuildSetting::network_request() {
    const GuildSetRequest request{.icon = icon_, .isAgree = joinRule_, .lessLevel = joinLevel_};
    NetworkManager::sendPack(screen_, request, Wait::None, [](const ReplyRecord& reply) {
        if (!reply.refused) ShowText::createAndRun("操作成功!", 0.5f);
    });
    // Closed last, since the request and its owner come from this panel's members.
    CoverLayerManager::close(this);
}

}  // namespace salient
