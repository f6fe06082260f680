#pragma once

#include "engine/UI/Image.h"

namespace engine::ui {

/// An image of which only a share shows. It starts full. A sliced picture keeps both its ends; any other is cut off.
class LoadingBar : public Image {
public:
    enum class From { Left, Right };

    using Image::Image;

    /// Kept between 0 and 100.
    void setPercent(double percent);
    float percent() const { return percent_; }
    /// The end that it fills from.
    void setFrom(From end) { from_ = end; }

protected:
    void draw(Renderer& renderer, const DrawState& state) override;

private:
    float percent_ = 100;
    From from_ = From::Left;
};

}  // namespace engine::ui
