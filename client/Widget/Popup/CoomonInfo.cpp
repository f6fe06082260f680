/*
 * Takes three panels out of one layout, hides them at scale 0 and opens them on demand. Each show
 * method runs its filler first; open then pops the panel in and calls what the filler returned.
 * The close buttons go through leave, which shrinks the panels together, then calls dismiss to
 * notify the owner and remove the popup, and last runs `next`.
 */
#include "client/Widget/Popup/CoomonInfo.h"

#include "client/Widget/Geometry.h"
#include "client/Widget/Guide/GuideHost.h"
#include "client/Widget/csh.h"

namespace salient {
namespace {

constexpr float kPopSeconds = 0.4f;
constexpr float kAsideSeconds = 0.2f;
/// How far from the middle each of two panels stands.
constexpr Vec2 kAside{200, 0};
constexpr int kOpeningTag = 1;

}  // namespace

CoomonInfo::CoomonInfo() {
    setZ(OverlayZ::kPopup);
    // The panels share a layer of their own, so that one action shrinks them all while the veil
    // keeps its size.
    panels_ = emplace<Layer>();
    const auto layout = csh::createNormal("res/ncsui/CoomonInfo.json");
    info_ = takePanel(*layout, "Info_bg", VisibleRect::center());
    function_ = takePanel(*layout, "function_bg", VisibleRect::center() - kAside);
    single_ = takePanel(*layout, "Info_bg_1", VisibleRect::center());
    for (const Ref<Node>& panel : {info_, single_}) {
        panel->child<ui::Button>("btn_close")->onTap([this] { leave([] { GuideHost::layer().showHelpLayer(); }); });
    }
}

Node* CoomonInfo::takePanel(Node& layout, std::string_view name, Vec2 position) {
    Node* panel = panels_->add(layout.child(name)->detach());
    panel->setPosition(position);
    panel->setVisible(false);
    panel->setScale(0);
    return panel;
}

void CoomonInfo::infoShow() {
    open(*info_, fillInfo_ ? fillInfo_(*info_->child("Image_15"), *info_->find<engine::Label>("title")) : nullptr);
}

void CoomonInfo::funcitonShow(int index) {
    Node& area = *function_->child("Image_16");
    area.removeAllChildren();
    // The function panel stands 200 left of the centre, so the info panel moves 200 right and the
    // two end up 400 apart.
    info_->run(act::moveTo(kAsideSeconds, VisibleRect::center() + kAside));
    open(*function_, fillFunction_ ? fillFunction_(area, index) : nullptr);
}

void CoomonInfo::infoShowOnly() {
    open(*single_, fillSingle_ ? fillSingle_(*single_, *single_->find<engine::Label>("title")) : nullptr);
}

void CoomonInfo::open(Node& panel, WhenOpen whenOpen) {
    // A panel can open long after the veil came into view, when the veil's own wait is over.
    waitForReader(*this);
    panel.setVisible(true);
    panel.setScale(0);
    // What an earlier filler left to run would find its widgets gone.
    panel.stopAction(kOpeningTag);
    panel.run(act::sequence({popIn(kPopSeconds), act::call([whenOpen = std::move(whenOpen)] {
                                 if (whenOpen) whenOpen();
                             })}),
              kOpeningTag);
}

void CoomonInfo::leave(std::function<void()> next) {
    // A second call while the panels shrink is ignored, and its `next` never runs.
    if (!beginClosing()) return;
    panels_->run(act::sequence({popOut(kPopSeconds), act::call([this, next = std::move(next)] {
                                    dismiss();
                                    next();
                                })}));
}

void CoomonInfo::dismiss() {
    onClose_();
    removeFromParent();
}

}  // namespace salient
