#pragma once

#include "client/Widget/Bar/CustomProgressBar.h"
#include "client/Widget/SkeletonPlayer.h"
#include "client/Widget/Transition/CurtainScene.h"
#include "client/Widget/Transition/Loading.h"

namespace salient {

/// The loading scene: a picture, a short lesson and perhaps a bar, shown while a loading function works.
class AsyncLoading : public CurtainScene {
public:
    struct Desc {
        SceneMaker outFunc;
        /// Starts the work, which ends by calling `loadingFinish`. Without one the scene leaves after a pause.
        std::function<void(AsyncLoading& scene)> loadingFunc;
        bool showLoadingBar = false;
    };

    /// Replaces the running scene with a loading scene.
    static AsyncLoading* createAndRun(Desc desc);
    /// One of the tip lines, at random.
    static std::string_view getRndFunTxt();

    explicit AsyncLoading(Desc desc);

    /// Both do nothing on a scene without a bar.
    void setLoadingPrecent(float percent);
    void setLoadingText(std::string text);
    /// Makes the next scene and leaves for it. Only the first call counts.
    void loadingFinish();

private:
    void close() override;
    void onClosed() override;
    void open() override;
    void beginLesson();
    void slideBar(float heights);

    Desc desc_;
    Ref<Node> bg_;
    Ref<SkeletonPlayer> lesson_;
    Ref<CustomProgressBar> bar_;
    std::unique_ptr<Scene> next_;
    bool finished_ = false;
};

}  // namespace salient
