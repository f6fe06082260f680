/*
 * Draws the star count, the bar and the three chests of a campaign page. `show` notes the page's
 * stars and asks for the state of its chests; `showChests` then draws from `starNum_` and from
 * what `waits` tells of each chest. It can run again at any time, as it sets every part anew.
 */
#include "client/Layer/Legacy/Campaign/StarPanel.h"

#include <algorithm>

#include "client/Widget/csh.h"
#include "engine/Skeleton/Skeleton.h"
#include "engine/Text/Label.h"
#include "engine/UI/Image.h"

namespace salient {
namespace {

constexpr std::array kPanelStars{6, 12, 18};
constexpr float kPointsPerStar = 15;
constexpr float kBarHeight = 51;
constexpr int kGlitterTag = 101;
constexpr float kGlitterScale = 0.5f;

}  // namespace

StarPanel::StarPanel() : StarChests(kPanelStars) {
    add(csh::createNormal("res/ccsui/PointsStars.json"));
    for (int number = 1; number <= std::ssize(kPanelStars); ++number) {
        // Each chest leads to the same window, so the handler needs no number.
        find<ui::Image>(fmt::format("bg{}", number))->onTap([this] { openAward(); });
    }
    showChests();
}

void StarPanel::show(const ChapterView& view) {
    starNum_ = view.allStar;
    awardStatusRequest(view.chapterID, view.difficulty);
}

void StarPanel::showChests() {
    find<engine::Label>("count")->setText(fmt::format("{}/{}", starNum_, kPanelStars.back()));
    // 15 points a star: 8 stars give a width of 120, and from 18 on it stays at 270.
    find("bg0")->setSize({kPointsPerStar * static_cast<float>(std::min(starNum_, kPanelStars.back())), kBarHeight});
    for (std::size_t i = 0; i < kPanelStars.size(); ++i) {
        const bool isReached = starNum_ >= kPanelStars[i];
        auto* chest = find<ui::Image>(fmt::format("bg{}", i + 1));
        // A chest takes taps just while it waits to be opened.
        chest->setTouchEnabled(waits(i));
        chest->setImage(isReached ? "zhanyi/guanka1_xingjijiangli_dikuang_02.png"
                                  : "zhanyi/guanka1_xingjijiangli_dikuang_01.png");
        chest->find<ui::Image>("star")->setImage(isReached ? "zhanyi/guanka1_xingjijiangli_xingxing_02.png"
                                                           : "zhanyi/guanka1_xingjijiangli_xingxing_01.png");
        // The old glitter goes first; otherwise each redraw would lay one more over a waiting
        // chest, and an opened one would keep its own.
        chest->removeChild(kGlitterTag);
        if (!waits(i)) continue;
        auto* glitter = chest->add(std::make_unique<engine::Skeleton>("res/ui_animation/t_tishi.json", kGlitterScale),
                                   1, kGlitterTag);
        glitter->setPosition(chest->size().center());
        glitter->setAnimation("jiangli_unlock", true);
    }
}

}  // namespace salient
