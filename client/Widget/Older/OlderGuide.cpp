#include "client/Widget/Older/OlderGuide.h"

#include "client/Global/PlayerInfo.h"
#include "client/Widget/Overlay.h"

namespace salient {

void OlderGuide::pointAt(Cue cue, GuidePoint target, Node& parent) {
    auto* page = dynamic_cast<OlderGuide*>(runningScene().tryChild(kTag));
    if (!page || PlayerInfo::getHelpIndext(Lesson::Deployment)) return;
    page->helpLayer.remove();
    page->helpLayer = {};
    page->helpLayer.show({.cue = cue, .point = target, .parent = &parent});
}

}  // namespace salient
