/*
 * Lays out grey dots at even distances from x = 0 and moves one white dot over them to mark the
 * page.
 */
#include "client/Widget/List/PointCount.h"

#include "engine/Render/Sprite.h"

namespace salient {

PointCount::PointCount(const PointCountOptions& options) : magin_(options.magin) {
    for (int i = 0; i < options.maxPoint; ++i) {
        auto* dot = emplace<engine::Sprite>("tongyong/tongyong_fenuye_grey.png");
        dot->setX(static_cast<float>(i) * magin_);
        dot->setScale(options.scale);
    }
    highlight_ = emplace<engine::Sprite>("tongyong/tongyong_fenuye_white.png");
    highlight_->setScale(options.scale);
    setCurPoint(options.curPoint);
}

void PointCount::setCurPoint(int point) {
    curPoint_ = point;
    // Points count from 1 but the dots from 0: point 3 at a distance of 20 lies at 40. The point
    // is not clamped to the number of dots.
    highlight_->setX(static_cast<float>(point - 1) * magin_);
}

}  // namespace salient
