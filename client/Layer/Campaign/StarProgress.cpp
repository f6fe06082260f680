/*
 * Draws a chapter's star count as a bar and a label, and sets each chest's animation by what the
 * base class knows of its claims.
 */
#include "client/Layer/Campaign/StarProgress.h"

#include "client/Widget/csh.h"
#include "engine/Skeleton/Skeleton.h"
#include "engine/Text/Label.h"
#include "engine/UI/LoadingBar.h"

namespace salient {
namespace {

struct Chest {
    const char* area;
    const char* metal;
};
// The index here is also the one passed to waits(), so the order must match that of
// Campaign::kChestStars.
constexpr Chest kChests[] = {{"Panel_10", "copper"}, {"Panel_9", "silver"}, {"Panel_8", "gold"}};

}  // namespace

StarProgress::StarProgress() : StarChests(Campaign::kChestStars) {
    add(csh::createNormal("res/ncsui/GuanKaPanle_JiangLi.json"));
    for (const Chest& chest : kChests) find<ui::Widget>(chest.area)->onTap([this] { openAward(); });
    // The base class cannot make this first drawing in its constructor, where the function is
    // still pure virtual.
    showChests();
}

void StarProgress::setProgress(int stars, int max) {
    starNum_ = stars;
    // The float factor keeps the division from being cut to whole numbers: 7 of 18 gives about
    // 38.9. `max` must not be zero.
    find<ui::LoadingBar>("ProgressBar_3")->setPercent(100.0f * stars / max);
    find<engine::Label>("Label_7")->setText(fmt::format("{}/{}", stars, max));
    showChests();
}

void StarProgress::showChests() {
    for (std::size_t i = 0; i < std::size(kChests); ++i) {
        auto* box = find(kChests[i].area)->child<engine::Skeleton>("box");
        const std::string look = fmt::format("{}_{}", kChests[i].metal, waits(i) ? "receive" : "idle");
        if (box->animation() != look) box->setAnimation(look, true);
    }
}

}  // namespace salient
