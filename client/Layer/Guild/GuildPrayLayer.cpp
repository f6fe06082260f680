#include "client/Layer/Guild/GuildPrayLayer.h"

#include "client/Network/NetworkManager.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/csh.h"
#include "engine/Text/Label.h"
#include "engine/UI/Button.h"

namespace salient {
namespace {

constexpr float kOptionPitch = 220;
constexpr Vec2 kOptionOffset{0, -20};

struct WorshipOption {
    const char* picture;
    int stamina;
    const char* coin;  ///< Null for the free one.
    const char* price;
};
constexpr WorshipOption kWorshipOptions[] = {{"juntuan/putong.png", 20, nullptr, ""},
                                             {"juntuan/jinbi.png", 40, "icon/jingbi.png", "50000"},
                                             {"juntuan/zuanshi.png", 150, "icon/zuanshi.png", "150"}};

}  // namespace

GuildPrayLayer::GuildPrayLayer(OwnedCallback worshipped, Id playerID)
    : GuildPanel("res/ncsui/GuildPrayBack.json"), onWorshipped_(std::move(worshipped)), playerID_(playerID) {
    for (int type = 1; type <= static_cast<int>(std::size(kWorshipOptions)); ++type) createIcon(type);
}

void GuildPrayLayer::createIcon(int type) {
    const WorshipOption& kind = kWorshipOptions[type - 1];
    Node* option = panel()->add(csh::createNormal("res/ncsui/GuildPrayLayer.json"));
    option->setPosition(panel()->size().center() + kOptionOffset + Vec2{(type - 2) * kOptionPitch, 0});
    option->find<ui::Image>("picture")->setImage(kind.picture);
    option->find<engine::Label>("lab_power")->setText(std::to_string(kind.stamina));
    option->find<engine::Label>("lab_gain")->setText(fmt::format("获得体力: {}", kind.stamina));
    option->find("price")->setVisible(kind.coin != nullptr);
    if (kind.coin) option->find<ui::Image>("coin")->setImage(kind.coin);
    option->find<engine::Label>("lab_price")->setText(kind.price);
    option->find<ui::Button>("btn_pray")->onTap([this, type] { sendMsg(type); });
}

void GuildPrayLayer::sendMsg(int type) {
    const auto answered = [self = Ref(this), type, done = onWorshipped_](const ReplyRecord& reply) {
        if (reply.refused) return;
        if (self) CoverLayerManager::close(self.get());
        ShowText::createAndRun(fmt::format("恭喜你,获得体力:{}", kWorshipOptions[type - 1].stamina), 1);
        done();
    };
    // The guild's page will show whether this worship counts.
    NetworkManager::sendPack(onWorshipped_.owner, MobaiRequest{.berID = playerID_, .type = type}, Wait::AtOnce,
                             answered, [self = Ref(this)] {
                                 if (self) CoverLayerManager::close(self.get());
                             });
}

}  // namespace salient
