/*
 * Passes one plist to the base scene and adds a marquee under `kMarqueeTag`.
 */
#include "client/Layer/Commander/CommanderScene.h"

#include "client/Scene/NoticeMarquee.h"

namespace salient {

CommanderScene::CommanderScene() : NewScene({"res/package/zhihuiguan_1.plist"}) {
    emplace<NoticeMarquee>(kMarqueeTag);
}

}  // namespace salient
