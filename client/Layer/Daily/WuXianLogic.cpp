#include "client/Layer/Daily/WuXianLogic.h"

#include "client/Com/Routes/Daily.h"
#include "client/Com/Routes/Endless.h"
#include "client/Global/BattleOptions.h"
#include "client/Network/NetworkManager.h"
#include "client/Scene/FightScene.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/Transition/Loading.h"

namespace salient {

void WuXianLogic::getPass(Owner owner, std::function<void(const PassState&)> callback) {
    NetworkManager::sendPack(std::move(owner), GetUnlimitedPassRequest{}, Wait::AtOnce,
                             [callback = std::move(callback)](const PassState& reply) {
                                 if (!reply.refused) callback(reply);
                             });
}

void WuXianLogic::giveup() {
    NetworkManager::sendPack(LeftUnlimitedRequest{});
}

void WuXianLogic::toTaskLayer(std::string_view notice) {
    Loading::createAndRun([notice = std::string(notice)] {
        Tool::setInitGameSpeed();
        auto hub = Routes::dailyScene();
        if (!notice.empty()) hub->delay(0, [notice] { ShowText::createAndRun(notice); });
        leaveBattleFor(std::move(hub));
    });
}

void Routes::finishEndless(Owner owner, const WuxianInfo& run, std::function<void(int)> done) {
    const FinishUnlimitedRequest request{
        .tempID = run.level, .type = run.type, .isWin = run.isWin, .pingJia = run.fightStar};
    const auto giveWay = [] { WuXianLogic::toTaskLayer("战斗结果没有送达，请重新挑战本关"); };
    const auto onReply = [giveWay, done = std::move(done)](const FinishUnlimitedRequest::Reply& reply) {
        reply.refused ? giveWay() : done(reply.type);
    };
    NetworkManager::sendPack(std::move(owner), request, Wait::AtOnce, onReply, giveWay);
}

}  // namespace salient
