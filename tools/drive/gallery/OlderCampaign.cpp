/*
 * Pairs the older campaign screens with openers that put them on show. Most go through sceneOf,
 * which swaps the running scene for one made on the spot; the popup has no scene of its own and is
 * reached by a tap on a page that is put up first.
 */
#include "client/Com/Routes/Legacy.h"
#include "client/Layer/Legacy/Campaign/PointSecondLayer.h"
#include "client/Layer/Legacy/Campaign/PointsLayer.h"
#include "tools/drive/Driver.h"
#include "tools/drive/Gallery.h"

namespace drive {
namespace {

using namespace salient;

Exhibit::Opener sceneOf(std::function<std::unique_ptr<Scene>()> make) {
    // Calls make only when the exhibit is opened, so no scene is built during static
    // initialisation and each opening asks for a new one.
    return [make](Driver&) { Director::get().replaceScene(make()); };
}

const Exhibit bigChapters{"SelectChapterLayer", "veteran", sceneOf(Routes::olderChapterScene)};
const Exhibit chapters{"Chapter", "veteran", sceneOf([] { return Routes::olderBigChapterScene(1); })};
const Exhibit laterChapters{"Chapter-2", "veteran", sceneOf([] { return Routes::olderBigChapterScene(2); })};
const Exhibit pages{"PointsLayer", "veteran", sceneOf([] { return PointsLayer::scene(); })};
const Exhibit newPages{"PointsLayer-rookie", "rookie", sceneOf([] { return PointsLayer::scene(); })};
// The popup belongs to the page, so the page has to be the running scene before Points1 can be
// tapped.
const Exhibit stagePopup{"PointSecondLayer", "veteran", [](Driver& driver) {
                             Director::get().replaceScene(PointsLayer::scene());
                             driver.tap("Points1");
                         }};

}  // namespace
}  // namespace drive
