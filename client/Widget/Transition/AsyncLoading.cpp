/*
 * Implements a loading curtain as a chain of callbacks. Once it has closed, the lesson animates
 * in, loops at random and, after a pause, the loading function starts; `loadingFinish` then makes
 * the next scene, plays the lesson out and raises the curtain, whose picture slides up. The
 * loading function must lead to a `loadingFinish` call, or the scene stays.
 */
#include "client/Widget/Transition/AsyncLoading.h"

#include <array>

#include "base/Error.h"
#include "base/Random.h"
#include "client/Com/CacheManager.h"
#include "client/Widget/Factories.h"

namespace salient {
namespace {

constexpr std::array kLessons{"fanwei", "kezhi", "pinjie", "xingji", "youhao", "zhuangbei", "zuhe"};

constexpr std::array kTipLines{
    "正在集结部队...",       "正在给坦克加满油料...",         "正在校准火炮...",
    "正在铺开作战地图...",   "正在接通前线电台...",           "正在清点弹药与补给...",
    "侦察兵正在回报敌情...", "善用兵种克制，可以以少胜多...", "行动力耗尽时，死神就会找上门来...",
};

constexpr float kCurtainSeconds = 0.3f;
constexpr float kBarSlideSeconds = 0.2f;
constexpr float kReadingSeconds = 2;
constexpr float kPercentAtStart = 30;

}  // namespace

AsyncLoading* AsyncLoading::createAndRun(Desc desc) {
    auto scene = std::make_unique<AsyncLoading>(std::move(desc));
    AsyncLoading* curtain = scene.get();
    lower(std::move(scene));
    return curtain;
}

std::string_view AsyncLoading::getRndFunTxt() {
    return base::Random::cosmetics().pick(kTipLines);
}

AsyncLoading::AsyncLoading(Desc desc) : desc_(std::move(desc)) {
    // Checked here because `loadingFinish` calls `outFunc` without testing it, long after the
    // scene was made.
    base::require(desc_.outFunc, "a loading scene needs a scene to lead to");
    bg_ = add(Sprite::create({.img = "res/loading/bg_02.jpg", .pos = VisibleRect::center()}));
    UIScale::setBmgScaleFill(bg_.get());

    lesson_ = emplace<SkeletonPlayer>("res/ui_animation/newer.json");
    lesson_->setPosition(VisibleRect::center());
    lesson_->setVisible(false);

    if (!desc_.showLoadingBar) return;
    bar_ = emplace<CustomProgressBar>();
    // Starts half its height below the bottom edge. `slideBar(1)` lifts it by its full height, to
    // half a height above the edge, and `slideBar(-1)` takes it back.
    bar_->setPosition(VisibleRect::bottom() - Vec2{0, bar_->height() / 2});
    bar_->setString(std::string(getRndFunTxt()));
}

void AsyncLoading::setLoadingPrecent(float percent) {
    if (bar_) bar_->setPercent(percent);
}

void AsyncLoading::setLoadingText(std::string text) {
    if (bar_) bar_->setString(std::move(text));
}

void AsyncLoading::close() {
    // Nothing moves in this time; the delay alone sets how long closing takes before the
    // transition is told to finish.
    delay(kCurtainSeconds, [this] {
        finishMoving();
        slideBar(1);
    });
}

void AsyncLoading::onClosed() {
    lesson_->setVisible(true);
    lesson_->Play("in", false, [this] { beginLesson(); });
}

void AsyncLoading::beginLesson() {
    lesson_->setToSetupPose();
    lesson_->Play(base::Random::cosmetics().pick(kLessons), true);
    CacheManager::unloadAllFrameCacheExcept();
    setLoadingPrecent(kPercentAtStart);
    delay(kReadingSeconds, [this] { desc_.loadingFunc ? desc_.loadingFunc(*this) : loadingFinish(); });
}

void AsyncLoading::loadingFinish() {
    if (std::exchange(finished_, true)) return;
    // Made before the lesson leaves, and kept in a member because a `std::function` must be
    // copyable and so cannot hold a captured `unique_ptr`.
    next_ = desc_.outFunc();
    lesson_->setToSetupPose();
    lesson_->Play("out", false, [this] { raise(std::move(next_)); });
    slideBar(-1);
}

void AsyncLoading::open() {
    const Vec2 outOfSight = VisibleRect::top() + Vec2{0, bg_->height() / 2};
    bg_->run(act::sequence({act::moveTo(kCurtainSeconds, outOfSight), act::call([this] { finishMoving(); })}));
}

void AsyncLoading::slideBar(float heights) {
    if (bar_) bar_->run(act::moveBy(kBarSlideSeconds, {0, bar_->height() * heights}));
}

}  // namespace salient
