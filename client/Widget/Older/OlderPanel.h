#pragma once

#include "client/Widget/Overlay.h"

namespace salient {

/// A panel of the older screens, which another screen hosts: the host has it grow, and learns when the player has
/// closed it.
///
///     auto* panel = OlderPanel::openInWindow(Routes::cardPicker());
class OlderPanel : public Layer {
public:
    /// The part that grows; it starts at no size.
    Node* view() const { return view_.get(); }
    void open();
    /// Shrinks the panel, removes it or else hides it, and calls the close callback.
    void close();

    /// `isClean`: closing removes the panel. Otherwise it keeps its state, and its host may open it again.
    void setOnCloseTap(Owner owner, std::function<void()> callback, bool isClean = false);

    /// Opens a panel in an unseen window on the running scene, which dims and takes no touches meanwhile. The window
    /// goes once the panel has closed, and then `onClosed` runs.
    template <class Panel>
    static Panel* openInWindow(std::unique_ptr<Panel> panel, std::function<void()> onClosed = nullptr) {
        Panel* shown = panel.get();
        host(std::move(panel), std::move(onClosed));
        return shown;
    }

protected:
    /// To be called once, with the part that grows.
    void setView(Node& view);

private:
    static void host(std::unique_ptr<OlderPanel> panel, std::function<void()> onClosed);

    Ref<Node> view_;
    OwnedCallback onClose_;
    bool isClean_ = false;
};

}  // namespace salient
