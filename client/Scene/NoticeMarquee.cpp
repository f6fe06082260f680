/*
 * Scrolls the server's marquee notices, listening from onEnter() to onExit() and skipping notices
 * of other types.
 */
#include "client/Scene/NoticeMarquee.h"

#include "client/Network/NetworkManager.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Overlay.h"
#include "common/Protocol/Notice.h"

namespace salient {
namespace {

constexpr int kMarqueeNotice = 0;

}  // namespace

NoticeMarquee::NoticeMarquee(int tag) {
    setTag(tag);
    setZ(OverlayZ::kMarquee);
    setPosition(UIScale::changePositionScale(kPlace));
}

void NoticeMarquee::onEnter() {
    Marquee::onEnter();
    run();
    notices_ = NetworkManager::addPushListener<NoticeNotify>(this, [this](const NoticeNotify& notice) {
        // A content layer with the same tag that the parent finds first turns this false, and the
        // notice is dropped.
        const bool isWanted = parent()->tryChild(tag()) == this;
        if (notice.type == kMarqueeNotice && isWanted) comboInsertNew(notice.content, notice.names);
    });
}

void NoticeMarquee::onExit() {
    Marquee::onExit();
    notices_.cancel();
}

}  // namespace salient
