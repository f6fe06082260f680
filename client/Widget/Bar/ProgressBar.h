#pragma once

#include "client/Com/Engine.h"
#include "engine/UI/LoadingBar.h"

namespace salient {

constexpr std::string_view PROGRESSBAR_DEFAULT_SKIN = "res/ui_img/component/progressBar/red_progress.png";
constexpr std::string_view PROGRESSBAR_DEFAULT_BG_SKIN = "res/ui_img/component/progressBar/slider_track.png";
constexpr Size PROGRESSBAR_DEFAULT_SIZE{300, 30};

/// The track behind a bar's fill.
struct ProgressBarBackground {
    std::string img{PROGRESSBAR_DEFAULT_BG_SKIN};
    /// Otherwise the bar's size, and 2 points above its middle.
    std::optional<Size> size;
    std::optional<Vec2> pos;
};

struct ProgressBarDesc {
    std::string img{PROGRESSBAR_DEFAULT_SKIN};
    /// False keeps the picture's own size.
    bool isScale9 = true;
    Size size = PROGRESSBAR_DEFAULT_SIZE;
    Vec2 pos;
    Vec2 ap = Anchor::Center;
    ui::LoadingBar::From barType = ui::LoadingBar::From::Left;
    /// Only a bar with a background starts at this; any other starts full.
    float percent = 0;
    std::string name;
    std::optional<ProgressBarBackground> bmg;
};

/// A bar for hit points and experience, whose fill can run up through several rounds or run down.
/// Leaving the scene stops whatever it was about to do.
class ProgressBar : public ui::LoadingBar {
public:
    /// A run may overshoot its end by less than a step.
    struct RunUp {
        float startPercent = 0;
        float endPercent = 0;
        int speed = 1;
        /// One more than the times that it fills up on the way.
        int roundCount = 1;
        std::function<void()> callHandler;
        /// Called the first time in the bar's life that a run of several rounds fills it.
        std::function<void()> expLimitCallHandler;
    };
    /// For stacked bars, each of which passes on to the next the damage that it could not take.
    struct RunDown {
        float startPercent = 0;
        float endPercent = 0;
        int speed = 1;
        int index = 0;
        float allHurtPercent = 0;
        std::function<void(int nextIndex, float hurtLeft)> callHandler;
    };

    /// A bar with a background stays hidden until its first percentage applies.
    explicit ProgressBar(const ProgressBarDesc& desc = {});

    /// Sets the fill and shows the bar a tenth of a second from now, unless another call comes first.
    void setP(double percent);
    float lastPercent() const { return lastPercent_; }

    /// 1 to 5, for 2 to 10 per cent a tick; any other changes nothing. It also hurries a run under way.
    void setSpeed(int speed);
    /// A new run replaces the last.
    void runToPercent(RunUp run);
    void runToPercentDec(RunDown run);

protected:
    void onExit() override;

private:
    void startRun(float from, int speed, float distance, std::function<void()> tick, std::function<void()> done);

    float lastPercent_ = 0;
    float step_ = 1;
    float covered_ = 0;
    bool hasFilledUp_ = false;
};

}  // namespace salient
