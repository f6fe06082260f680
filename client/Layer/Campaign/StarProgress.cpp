#include "client/Layer/Campaign/StarProgress.h"

#include <algorithm>

#include "client/Layer/Campaign/AwardGuanQia.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/csh.h"
#include "common/Protocol/GuanKa.h"
#include "engine/Skeleton/Skeleton.h"
#include "engine/Text/Label.h"
#include "engine/UI/LoadingBar.h"

namespace salient {
namespace {

struct Chest {
    const char* area;
    const char* metal;
    int stars;
};
constexpr Chest kChests[] = {{"Panel_10", "copper", Campaign::kChestStars[0]},
                             {"Panel_9", "silver", Campaign::kChestStars[1]},
                             {"Panel_8", "gold", Campaign::kChestStars[2]}};

}  // namespace

StarProgress::StarProgress() {
    add(csh::createNormal("res/ncsui/GuanKaPanle_JiangLi.json"));
    for (const Chest& chest : kChests) find<ui::Widget>(chest.area)->onTap([this] { openAward(); });
    showChests();
}

void StarProgress::setProgress(int stars, int max) {
    starNum_ = stars;
    find<ui::LoadingBar>("ProgressBar_3")->setPercent(100.0f * stars / max);
    find<engine::Label>("Label_7")->setText(fmt::format("{}/{}", stars, max));
    showChests();
}

void StarProgress::awardStatusRequest(int chapterID, Difficulty difficulty) {
    chapterID_ = chapterID;
    difficulty_ = difficulty;
    const auto store = [this](const StarAwardStatusRequest::Reply& reply) {
        if (reply.refused) return;
        claimed_.clear();
        for (const StarsAwardSnap& chest : reply.starsAwardSnap) claimed_.push_back(chest.star);
        showChests();
    };
    NetworkManager::sendPack(this, StarAwardStatusRequest{.chapterID = chapterID, .diff = static_cast<int>(difficulty)},
                             Wait::None, store);
}

void StarProgress::showChests() {
    for (const Chest& chest : kChests) {
        const bool waits = starNum_ >= chest.stars && std::ranges::count(claimed_, chest.stars) == 0;
        find(chest.area)
            ->child<engine::Skeleton>("box")
            ->setAnimation(fmt::format("{}_{}", chest.metal, waits ? "receive" : "idle"), true);
    }
}

void StarProgress::openAward() {
    auto* popup = HostedPanel::open<AwardGuanQia>(AwardGuanQia::Chapter{
        .num = starNum_, .chapID = chapterID_, .diff = static_cast<int>(difficulty_), .starArray = claimed_});
    popup->grow();
    popup->setOnCloseTap(this, [this] { awardStatusRequest(chapterID_, difficulty_); });
}

}  // namespace salient
