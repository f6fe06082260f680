/*
 * Builds the leaderboard scenes, which differ only in the tab they open on. `scene` registers the
 * sprite frames before it creates the layer, and the layer hands the tab on to `RankMain`.
 */
#include "client/Com/CacheManager.h"
#include "client/Com/Routes/Rank.h"
#include "client/Com/Routes/Town.h"
#include "client/Layer/Rank/RankMain.h"
#include "client/Scene/NewScene.h"
#include "client/Widget/BaseLayer.h"
#include "client/Widget/Transition/Loading.h"

namespace salient {

/// The leaderboard screen, with bars of its own.
class RankLayer : public BaseLayer {
public:
    explicit RankLayer(RankType tab) {
        setBackground("res/not_package/zhihuiguanzhuye/bg.png");
        // `townScene` is passed as a function, not called here, so no town is built until the
        // player goes back.
        showBack([] { Loading::goTo(Routes::townScene); });
        showFunctionBar();
        emplace<RankMain>(tab);
    }

    static std::unique_ptr<Scene> scene(RankType tab) {
        CacheManager::addSpriteFrames("res/package/jingjichang_1.plist");
        auto scene = std::make_unique<NewScene>();
        scene->emplace<RankLayer>(tab);
        return scene;
    }
};

std::unique_ptr<Scene> Routes::rankScene() {
    return RankLayer::scene(RankType::FightValue);
}

std::unique_ptr<Scene> Routes::achievementRankScene() {
    return RankLayer::scene(RankType::Chengjiu);
}

}  // namespace salient
