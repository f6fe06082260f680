#pragma once

#include "client/Widget/Overlay.h"

namespace salient {

/// A dim layer at the popups' level that swallows every touch.
class CoverLayer : public Veil {
public:
    CoverLayer() { setZ(OverlayZ::kPopup); }
    /// One on the running scene.
    static CoverLayer* create() { return runningScene().emplace<CoverLayer>(); }

    /// Hears of every touch that ends on the layer itself.
    void setTap(std::function<void(Vec2 world)> tap) { tap_ = std::move(tap); }

protected:
    void onVeilTouched(Vec2 world) override;

private:
    std::function<void(Vec2)> tap_;
};

/// The popup host: a dim layer that shows one panel at a time in the middle of the screen.
///
///     auto* host = CoverLayerManager::create();
///     host->setOutTouchEnabled(false);
///     host->setCurrentBg(std::make_unique<NotePanel>());
///
/// The panel closes itself with `CoverLayerManager::close(this)`. A popup that is a host itself derives from this class
/// and is opened with `runningScene().emplace<NotePopup>()`.
class CoverLayerManager : public CoverLayer {
public:
    /// An empty host on the running scene, or on a parent of the caller's choice.
    static CoverLayerManager* create() { return create(runningScene()); }
    static CoverLayerManager* create(Node& parent, int z = OverlayZ::kPopup);
    /// `removeBg` on the host that `node` lies in, if it lies in one.
    static void close(const Node* node);

    /// Puts the panel, at full size, at the visible centre in place of any other, and returns it. Its size, taken to
    /// lie centred on its position, tells inside from outside. `shown` is called in the next frame.
    template <class T>
    T* setCurrentBg(std::unique_ptr<T> panel, std::function<void()> shown = nullptr) {
        T* added = add(std::move(panel), 0);
        present(added, std::move(shown));
        return added;
    }
    Node* bg() const { return bg_.get(); }

    /// Shrinks the panel away, taking no taps meanwhile. Then it calls `after` and stays, empty, for the next panel;
    /// without `after` it calls the close callback and goes. With `keep` the panel stays its hidden child.
    /// A host without a panel just goes, at once.
    void removeBg(std::function<void()> after = nullptr, bool keep = false);

    /// Sets the close callback, which is dropped if its owner has gone by then.
    void removeCallBack(Owner owner, std::function<void()> callback);
    /// Whether a touch that ends outside the panel closes the host at once. It does, at first.
    void setOutTouchEnabled(bool enabled) { closesFromOutside_ = enabled; }

protected:
    void onVeilTouched(Vec2 world) override;

private:
    void present(Node* panel, std::function<void()> shown);
    void finishClosing(const std::function<void()>& after, bool keep);
    void dismiss();

    Ref<Node> bg_;
    OwnedCallback onClose_;
    bool closesFromOutside_ = true;
};

}  // namespace salient
