/*
 * Keeps one of two layers in step with the replies to `GuildRequest`: the first reply makes the
 * layer, later ones of the same kind refresh it, and a change of membership rebuilds the whole
 * scene. The route to the mercenary camp asks the same question without this scene, and goes on
 * only for a member.
 */
#include "client/Com/CacheManager.h"
#include "client/Com/Routes/Guild.h"
#include "client/Global/RedPointSystem/CommonRedPoint.h"
#include "client/Layer/Guild/GuildLayer.h"
#include "client/Layer/Guild/GuildMercenary/MercenaryMain.h"
#include "client/Layer/Guild/GuildNilLayer.h"
#include "client/Network/NetworkManager.h"
#include "client/Scene/NewMainScene.h"
#include "client/Widget/Popup/ShowText.h"

namespace salient {

/// The one way into the guild. It shows the player's guild or, if he has none, how to find one.
class GuildScene : public NewMainScene {
public:
    GuildScene() : NewMainScene({.uifiles = {"res/package/juntuan_1.plist"}}) {
        backToTown();
        NetworkManager::keepFresh(this, GuildRequest{}, Wait::AtOnce,
                                  [this](const GuildRequest::Reply& reply) { createLayer(reply); });
    }

private:
    void createLayer(const GuildRequest::Reply& reply) {
        const bool atGuild = reply.isIn != 0;
        if (atGuild && guild_) return guild_->refresh(reply);
        if (!atGuild) CommonRedPoint::removeGuild();
        if (!atGuild && nil_) return nil_->refresh(reply.suildSnapList);
        // A layer of the other kind stands here, as when `guild_` is set and the reply says the
        // player is in no guild.
        if (guild_ || nil_) return delay(0, [] { rebuildGuildScene(); });  // once no battle lies over it
        if (atGuild) {
            guild_ = emplace<GuildLayer>(reply.suildSnapList.at(0), reply.memberCfmSnapList, reply.totalContri);
        } else {
            nil_ = emplace<GuildNilLayer>(reply.suildSnapList);
        }
    }

    Ref<GuildLayer> guild_;
    Ref<GuildNilLayer> nil_;
};

std::unique_ptr<Scene> Routes::guildScene() {
    return std::make_unique<GuildScene>();
}

void Routes::openMercenaryCamp() {
    NetworkManager::sendPack(&runningScene(), GuildRequest{}, Wait::AtOnce, [](const GuildRequest::Reply& reply) {
        if (reply.refused) return;
        if (reply.isIn == 0) {
            ShowText::createAndRun("请先加入军团!");
            return;
        }
        // `GuildScene` names this sheet among its `uifiles`; this route passes that scene by, so
        // it loads the sheet itself before the camp opens.
        CacheManager::addSpriteFrames("res/package/juntuan_1.plist");
        MercenaryMain::open();
    });
}

}  // namespace salient
