/*
 * Builds the screen that ends a guild boss battle. The constructor does all the work once: it
 * unfolds a crest with the plain end banner and writes the figures of the battle snapshot on the
 * crest's paper. Nothing is updated afterwards, and the button pops the scene. The route below
 * hands the layer out as a plain node.
 */
#include <algorithm>
#include <cmath>

#include "client/Com/Routes/Result.h"
#include "client/Global/BattleOptions.h"
#include "client/Layer/Result/ResultCrest.h"
#include "client/Widget/Overlay.h"
#include "client/Widget/csh.h"
#include "common/Rules/GuildRules.h"
#include "engine/Text/Label.h"
#include "engine/UI/Button.h"

namespace salient {

/// How an attack on a guild's boss went, over the finished playback.
class GuildCopyEndLayer : public Veil {
public:
    GuildCopyEndLayer(const BattleSnap& battle, const std::string& bossName) {
        Tool::setInitGameSpeed();
        auto* crest = emplace<ResultCrest>(true);
        crest->showEnd();
        Node* paper = crest->paper()->add(csh::createNormal("res/ncsui/guild_fight_end.json"));
        paper->find<engine::Label>("guan_2_0_1")
            ->setText(fmt::format("本次伤害：{}({}%)", battle.harm, shareText(battle.harmDouPercent)));
        paper->find<engine::Label>("guan_2")->setText(fmt::format("获得金币：      {}", battle.money));
        paper->find<engine::Label>("guan_2_0")->setText(shareText(shareOf(battle.curHp, battle.totalHp)) + "%");
        const bool isDead = battle.curHp <= 0;
        paper->find<engine::Label>("Label_3_0")->setText(bossName + (isDead ? "被击杀" : "的剩余血量"));
        auto* bar = paper->find("Image_42");
        // Rounded up to a whole percent, so that a living boss keeps a sliver of the bar: 1 of
        // 1000 gives 0.01. A total of 0 gives 0 instead of a division by zero.
        const double left = battle.totalHp > 0 ? std::ceil(100.0 * battle.curHp / battle.totalHp) / 100 : 0;
        // The scale from the layout stands for a full bar, so the share is multiplied into it.
        bar->setScale(bar->scaleX() * static_cast<float>(std::max(0.0, left)), bar->scaleY());
        bar->setVisible(!isDead);
        paper->find<ui::Button>("Button_26_0")->onTap([this] {
            if (beginClosing()) Director::get().popScene();
        });
    }
};

std::unique_ptr<Node> Routes::guildCopyResult(const GuildCopyEndArgs& args) {
    return std::make_unique<GuildCopyEndLayer>(args.battleData, args.bossName);
}

}  // namespace salient
