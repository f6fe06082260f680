#include "client/Widget/Guide/GuideHost.h"

#include "client/Com/EventHelper.h"
#include "client/Com/Routes/Guide.h"

namespace salient {

namespace {

/// The marquee shares the page's tag, so the first child with the tag need not be the host.
Node* hostAmong(const Node* parent, int tag) {
    if (!parent) return nullptr;
    for (Node* child : parent->children()) {
        if (child->tag() == tag && dynamic_cast<GuideHost*>(child)) return child;
    }
    return nullptr;
}

}  // namespace

Scene* GuideHost::stageOf(const Node& node) {
    auto* scene = node.ancestor<Scene>();
    return scene == Director::get().nextScene() ? scene : nullptr;
}

GuideHost& GuideHost::of(Node* node) {
    static GuideHost nobody;
    auto* host = dynamic_cast<GuideHost*>(node);
    return host ? *host : nobody;
}

GuideHost& GuideHost::scene() {
    return of(Director::get().runningScene());
}

GuideHost& GuideHost::layer() {
    return of(hostAmong(Director::get().runningScene(), kLayerTag));
}

GuideHost& GuideHost::page(const Node* parent) {
    return of(hostAmong(parent ? parent : Director::get().runningScene(), kPageTag));
}

void GuideHost::keepLessonTrue(Node* self) {
    using namespace Constant::Event;
    // The resync after a loss may take its time, and the guide must not point at nothing meanwhile.
    EventHelper::onAny(
        self, [this] { resumeLesson(); }, NET_REFUSED, NET_RECORD_LOST, NET_RESYNCED);
}

void Routes::showHelpLayer() {
    GuideHost::scene().showHelpLayer();
}

}  // namespace salient
