#pragma once

#include "client/Com/Engine.h"
#include "engine/Text/Label.h"

namespace salient {

struct CustomProgressBarDesc {
    std::string back = "res/loading/bg.png";
    std::string front = "res/loading/tiao.png";
    float titleSize = 25;
    /// The fill moves by `bar_width` / `speed` per cent a second.
    float bar_width = 478;
    float speed = 5;
};

/// The loading scene's bar, placed by its centre. Its fill runs towards the percentage set at a steady rate.
class CustomProgressBar : public Node {
public:
    explicit CustomProgressBar(const CustomProgressBarDesc& desc = {});

    /// From 0 to 100; others are taken as the nearer of these.
    void setPercent(float percent);
    float getPercent() const { return percent_; }
    float shownPercent() const { return shown_; }
    void setString(std::string text) { title_->setText(std::move(text)); }

private:
    void onUpdate(float seconds) override;

    Ref<Node> fill_;
    Ref<engine::Label> title_;
    float percentPerSecond_;
    float percent_ = 0;
    float shown_ = 0;
};

}  // namespace salient
