/*
 * Sends a request for one draw or for ten, and turns either answer into the same `Draw`, so that
 * callers need not tell them apart. `Draw::things` then pairs each award drawn with what the
 * player really got for it.
 */
#include "client/Layer/Depot/Draw.h"

#include <algorithm>

#include "common/Protocol/Mall.h"

namespace salient {

std::vector<DrawnThing> Draw::things() const {
    std::vector<DrawnThing> things;
    for (const std::string& text : awards) {
        const Award drawn = Tool::splitGoods1(text);
        // Snaps are matched by id alone. If a drawn troop has a snap with number 10, `got` takes
        // the snap's type and the 10, while `drawn` keeps the troop.
        const auto replacement = std::ranges::find(soilderSnaps, drawn.id, &AwardSnap::id);
        const bool isReplaced = replacement != soilderSnaps.end();
        things.push_back(
            {drawn, isReplaced ? Award{Constant::TYPETAB{replacement->type}, drawn.id, replacement->number} : drawn});
    }
    return things;
}

void drawCards(Owner owner, int type, int times, std::function<void(std::optional<Draw>)> done) {
    const auto finish = [=](const auto& reply, std::vector<std::string> awards) {
        if (reply.result != 1) return done({});
        done(Draw{type, times, std::move(awards), reply.soilderSnaps, reply.totalPoint, reply.snaps});
    };
    const auto lost = [done] { done({}); };
    // Any count other than 1 sends the request for ten.
    if (times == 1) {
        NetworkManager::sendPack(
            std::move(owner), ExtractCardRequest{.cardType = type},
            [finish](const ExtractCardRequest::Reply& reply) { finish(reply, {reply.tempID}); }, lost);
    } else {
        NetworkManager::sendPack(
            std::move(owner), TenExtractCardRequest{.cardType = type},
            [finish](const TenExtractCardRequest::Reply& reply) { finish(reply, reply.tempIDs); }, lost);
    }
}

}  // namespace salient
