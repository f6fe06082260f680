#include "client/Layer/Legacy/Campaign/StarPanel.h"

#include <algorithm>

#include "client/Layer/Campaign/AwardGuanQia.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/csh.h"
#include "common/Protocol/GuanKa.h"
#include "engine/Skeleton/Skeleton.h"
#include "engine/Text/Label.h"

namespace salient {
namespace {

constexpr std::array kPanelStars{6, 12, 18};
constexpr float kPointsPerStar = 15;
constexpr float kBarHeight = 51;
constexpr int kGlitterTag = 101;
constexpr float kGlitterScale = 0.5f;

}  // namespace

StarPanel::StarPanel() {
    add(csh::createNormal("res/ccsui/PointsStars.json"));
    for (int number = 1; number <= std::ssize(kPanelStars); ++number) {
        find<ui::Image>(fmt::format("bg{}", number))->onTap([this] { openAward(); });
    }
    createAward();
}

void StarPanel::awardStatusRequest(const ChapterView& view) {
    chapterID_ = view.chapterID;
    difficulty_ = static_cast<int>(view.difficulty);
    allStar_ = view.allStar;
    ask();
}

void StarPanel::ask() {
    const auto store = [this](const StarAwardStatusRequest::Reply& reply) {
        star_.clear();
        for (const StarsAwardSnap& chest : reply.starsAwardSnap) star_.push_back(chest.star);
        createAward();
    };
    NetworkManager::sendPack(this, StarAwardStatusRequest{.chapterID = chapterID_, .diff = difficulty_}, Wait::None,
                             store);
}

void StarPanel::createAward() {
    find<engine::Label>("count")->setText(fmt::format("{}/{}", allStar_, kPanelStars.back()));
    find("bg0")->setSize({kPointsPerStar * static_cast<float>(std::min(allStar_, kPanelStars.back())), kBarHeight});
    for (int index = 0; index < std::ssize(kPanelStars); ++index) {
        const bool isReached = allStar_ >= kPanelStars[index];
        const bool waits = isReached && std::ranges::count(star_, kPanelStars[index]) == 0;
        auto* chest = find<ui::Image>(fmt::format("bg{}", index + 1));
        chest->setTouchEnabled(waits);
        chest->setImage(isReached ? "zhanyi/guanka1_xingjijiangli_dikuang_02.png"
                                  : "zhanyi/guanka1_xingjijiangli_dikuang_01.png");
        chest->find<ui::Image>("star")->setImage(isReached ? "zhanyi/guanka1_xingjijiangli_xingxing_02.png"
                                                           : "zhanyi/guanka1_xingjijiangli_xingxing_01.png");
        chest->removeChild(kGlitterTag);
        if (!waits) continue;
        auto* glitter = chest->add(std::make_unique<engine::Skeleton>("res/ui_animation/t_tishi.json", kGlitterScale),
                                   1, kGlitterTag);
        glitter->setPosition(chest->size().center());
        glitter->setAnimation("jiangli_unlock", true);
    }
}

void StarPanel::openAward() {
    auto* popup = HostedPanel::open<AwardGuanQia>(AwardGuanQia::Chapter{
        .num = allStar_, .chapID = chapterID_, .diff = difficulty_, .starArray = star_, .thresholds = kPanelStars});
    popup->grow();
    popup->setOnCloseTap(this, [this] { ask(); });
}

}  // namespace salient
