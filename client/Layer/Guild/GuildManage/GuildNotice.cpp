/*
 * Sends a new guild notice typed by the player, and closes the panel without waiting for the
 * answer.
 */
#include "client/Layer/Guild/GuildManage/GuildNotice.h"

#include "client/Network/NetworkManager.h"
#include "client/Widget/Popup/ShowText.h"
#include "engine/UI/Button.h"
#include "engine/UI/TextField.h"

namespace salient {

GuildNotice::GuildNotice(Owner screen) : GuildPanel("res/ncsui/vwk_legion_notice.json"), screen_(std::move(screen)) {
    panel()->find<ui::Button>("btn_confirm")->onTap([this] { network_request(); });
}

void GuildNotice::network_request() {
    const std::string notice = panel()->find<ui::TextField>("txt_input")->text();
    // An empty notice is not sent, and the panel stays open for another try.
    if (notice.empty()) {
        ShowText::createAndRun("请输入公告", 1);
        return;
    }
    // Sent on behalf of the screen, since this panel closes right afterwards and could not receive
    // the reply.
    NetworkManager::sendPack(screen_, ModifyNoticeRequest{.notice = notice}, Wait::None, [](const ReplyRecord& reply) {
        if (!reply.refused) ShowText::createAndRun("修改成功", 1);
    });
    CoverLayerManager::close(this);
}

}  // namespace salient
