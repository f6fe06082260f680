#pragma once

#include "client/Widget/Marquee.h"

namespace salient {

/// The marquee of a shell: it scrolls the server's notices for as long as it is on stage.
class NoticeMarquee : public Marquee {
public:
    /// A screen that wants no notices gives its content layer this tag too.
    static constexpr int kTag = 9527;
    /// Its lower left corner, in the panel space.
    static constexpr Vec2 kPlace{0, 440};

    /// Lies across the screen under the top bar, and brings its z and tag along.
    explicit NoticeMarquee(int tag = kTag);

protected:
    void onEnter() override;
    void onExit() override;

private:
    Subscription notices_;
};

}  // namespace salient
