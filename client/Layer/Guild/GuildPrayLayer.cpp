/*
 * Lays out the entries of `kWorships` side by side and sends the one tapped as a `MobaiRequest`
 * for the given player. Types count from 1, so the tables are read at `type - 1`. The request
 * hangs on the guild's owner and not on this popup, so an answer can arrive after the popup is
 * gone: both callbacks hold it by a `Ref` and test that before they close it.
 */
#include "client/Layer/Guild/GuildPrayLayer.h"

#include "client/Network/NetworkManager.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/csh.h"
#include "common/Rules/GuildRules.h"
#include "engine/Text/Label.h"
#include "engine/UI/Button.h"

namespace salient {
namespace {

constexpr float kOptionPitch = 220;
constexpr Vec2 kOptionOffset{0, -20};

/// The pictures of `kWorships`.
constexpr const char* kWorshipPictures[] = {"juntuan/putong.png", "juntuan/jinbi.png", "juntuan/zuanshi.png"};

}  // namespace

GuildPrayLayer::GuildPrayLayer(Owner guild, Id playerID)
    : GuildPanel("res/ncsui/GuildPrayBack.json"), guild_(std::move(guild)), playerID_(playerID) {
    for (int type = 1; type <= static_cast<int>(std::size(kWorships)); ++type) createIcon(type);
}

void GuildPrayLayer::createIcon(int type) {
    const Worship& kind = kWorships[type - 1];
    Node* option = panel()->add(csh::createNormal("res/ncsui/GuildPrayLayer.json"));
    // Type 2 stands in the middle, since (2 - 2) * 220 is 0; type 1 comes 220 to its left and type
    // 3 as far to its right.
    option->setPosition(panel()->size().center() + kOptionOffset + Vec2{(type - 2) * kOptionPitch, 0});
    option->find<ui::Image>("picture")->setImage(kWorshipPictures[type - 1]);
    option->find<engine::Label>("lab_power")->setText(std::to_string(kind.stamina));
    option->find<engine::Label>("lab_gain")->setText(fmt::format("获得体力: {}", kind.stamina));
    option->find("price")->setVisible(kind.price.num > 0);
    const bool takesCoins = kind.price.type == Constant::TYPETAB::MONEY;
    option->find<ui::Image>("coin")->setImage(takesCoins ? "icon/jingbi.png" : "icon/zuanshi.png");
    option->find<engine::Label>("lab_price")->setText(std::to_string(kind.price.num));
    option->find<ui::Button>("btn_pray")->onTap([this, type] { sendMsg(type); });
}

void GuildPrayLayer::sendMsg(int type) {
    const auto answered = [self = Ref(this), type](const ReplyRecord& reply) {
        // A refusal leaves the popup open, so that another way can be tried.
        if (reply.refused) return;
        if (self) CoverLayerManager::close(self.get());
        ShowText::createAndRun(fmt::format("恭喜你,获得体力:{}", kWorships[type - 1].stamina), 1);
    };
    // The guild's page will show whether this worship counts.
    NetworkManager::sendPack(guild_, MobaiRequest{.berID = playerID_, .type = type}, answered, [self = Ref(this)] {
        if (self) CoverLayerManager::close(self.get());
    });
}

}  // namespace salient
