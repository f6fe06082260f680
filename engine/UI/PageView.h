#pragma once

#include "engine/UI/ScrollView.h"

namespace engine::ui {

/// Pages side by side, each as large as the view, turned by a swipe or the wheel. They count from 0.
class PageView : public ScrollView {
public:
    explicit PageView(Size size = {});

    /// Appends a page, with its lower left corner in that of the view.
    template <class T>
    T* addPage(std::unique_ptr<T> page) {
        T* added = content()->add(std::move(page));
        arrange();
        return added;
    }
    std::vector<Node*> pages() const { return content()->children(); }
    int pageCount() const { return static_cast<int>(content()->childCount()); }
    void removeAllPages();

    /// Turns to the page, or to the nearest that exists; at once if `seconds` is 0.
    void turnTo(int page, float seconds = kTurnSeconds);
    /// The one handler that hears the end of every turn, also of one that stayed on its page. Never called inline.
    void onTurn(std::function<void(int page)> handler) { onTurn_ = std::move(handler); }

protected:
    void released(Vec2 velocity) override;
    bool onWheel(Vec2 world, Vec2 notches) override;
    void onResize() override;
    void onUpdate(float seconds) override;

private:
    static constexpr float kTurnSeconds = 0.3f;

    void arrange();
    int existing(int page) const;
    Vec2 offsetOf(int page) const { return {-width() * static_cast<float>(page), 0}; }

    int current_ = 0;
    bool turning_ = false;
    std::function<void(int)> onTurn_;
};

}  // namespace engine::ui
