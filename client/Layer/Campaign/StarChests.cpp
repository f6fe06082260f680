/*
 * Keeps the list of a chapter's claimed chests in step with the server. awardStatusRequest()
 * remembers its chapter, so the question can be repeated after a resync or once the popup closes.
 * An accepted reply replaces the list, then has the subclass redraw and the open popup follow.
 */
#include "client/Layer/Campaign/StarChests.h"

#include <algorithm>

#include "client/Layer/Campaign/AwardGuanQia.h"
#include "client/Network/NetworkManager.h"
#include "common/Protocol/GuanKa.h"

namespace salient {

StarChests::StarChests(const Thresholds& thresholds) : thresholds_(thresholds) {
    EventHelper::addListener(this, Constant::Event::NET_RESYNCED, [this] {
        // The ID is 0 until the first request, and there is nothing to ask about before that.
        if (chapterID_) awardStatusRequest(chapterID_, difficulty_);
    });
}

void StarChests::awardStatusRequest(int chapterID, Difficulty difficulty) {
    chapterID_ = chapterID;
    difficulty_ = difficulty;
    const auto store = [this](const StarAwardStatusRequest::Reply& reply) {
        if (reply.refused) return;
        claimed_.clear();
        for (const StarsAwardSnap& chest : reply.starsAwardSnap) claimed_.push_back(chest.star);
        showChests();
        if (popup_) popup_->showClaimed(claimed_);
    };
    NetworkManager::sendPack(this, StarAwardStatusRequest{.chapterID = chapterID, .diff = static_cast<int>(difficulty)},
                             popup_ ? Wait::AtOnce : Wait::None, store);
}

bool StarChests::waits(std::size_t chest) const {
    // Claims are matched by star count, not by index. With thresholds of, say, 6, 12 and 18, 13
    // stars and a claimed 6, only index 1 waits.
    return starNum_ >= thresholds_.at(chest) && std::ranges::count(claimed_, thresholds_.at(chest)) == 0;
}

void StarChests::openAward() {
    popup_ = HostedPanel::open<AwardGuanQia>(AwardGuanQia::Chapter{.num = starNum_,
                                                                   .chapID = chapterID_,
                                                                   .diff = static_cast<int>(difficulty_),
                                                                   .starArray = claimed_,
                                                                   .thresholds = thresholds_});
    popup_->grow();
    popup_->setOnCloseTap(this, [this] {
        claimed_ = std::exchange(popup_, nullptr)->claimed();  // it may be opened again before the server answers
        awardStatusRequest(chapterID_, difficulty_);
    });
}

}  // namespace salient
