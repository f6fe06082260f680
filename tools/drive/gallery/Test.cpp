// The test screens of the developers. Several show nothing, and only write to the log.

#include "client/App/App.h"
#include "client/App/TestScreens.h"
#include "client/Com/Config.h"
#include "client/Layer/TacticalMap/Display/ExpandNpcLayer.h"
#include "client/Test/GuildListViewTestUI.h"
#include "client/Test/TemplateLayer.h"
#include "client/Test/TemplateScene.h"
#include "client/Test/TestAssetManager.h"
#include "client/Test/TestAvatar.h"
#include "client/Test/TestAvatarLayer.h"
#include "client/Test/TestNetwork.h"
#include "client/Test/TestNewLayer.h"
#include "client/Test/Test_Map.h"
#include "client/Test/testUI.h"
#include "client/Widget/Geometry.h"
#include "engine/Render/Bitmap.h"
#include "tools/drive/Gallery.h"

namespace drive {
namespace {

using namespace salient;

// Makes an opener for any screen that can be built without arguments and added to the current
// scene. The type must be written out at each use, as there is no argument to deduce it from.
template <class Screen>
Exhibit::Opener layer() {
    return [](Driver& driver) { driver.scene().emplace<Screen>(); };
}

const Exhibit avatars{"TestAvatar", "", [](Driver&) { startTestAvatar(); }, 0.1f};
// emplace hands back the new node, which the scene owns, so the skill can be started on it at
// once.
const Exhibit skills{"TestAvatar-skills", "", [](Driver& driver) { driver.scene().emplace<TestAvatar>()->Skill(); },
                     0.1f};
const Exhibit monsterSkins{"TestMonster", "", [](Driver&) { startTestMonster(); }};
const Exhibit roles{"TestRole", "", [](Driver&) { startTestRole(); }};
const Exhibit avatarLayer{"TestAvatarLayer", "",
                          [](Driver&) { Director::get().replaceScene(TestAvatarLayer::scene()); }};
const Exhibit data{"Test_Data", "", [](Driver&) { startTestData(); }};

const Exhibit cardList{"Test_Map", "", layer<Test_Map>()};
const Exhibit scaling{"Test_Map-scaling", "", [](Driver& driver) { driver.scene().emplace<Test_Map>()->testMap(); }};
const Exhibit widgets{"testUI", "", [](Driver& driver) {
                          // The scene keeps the ownership; this pointer is just for placing the
                          // node and reaching its children.
                          auto* playground = driver.scene().emplace<testUI>();
                          playground->setPosition(VisibleRect::center());
                          for (Node* node : playground->children()) {
                              // Looks through the direct children only. The cast gives null for a
                              // child of another type, which is then passed over.
                              if (auto* panel = dynamic_cast<ExpandNpcLayer*>(node)) panel->showEnemy(64, 100);
                          }
                      }};
const Exhibit unevenRows{"GuildListViewTestUI", "", layer<GuildListViewTestUI>()};

const Exhibit layerPattern{"TemplateLayer", "", layer<TemplateLayer>()};
// This is a whole scene, so it replaces the running one, where layer would add a screen to it.
const Exhibit scenePattern{"TemplateScene", "",
                           [](Driver&) { Director::get().replaceScene(std::make_unique<TemplateScene>()); }};
const Exhibit firstScene{"TestNewLayer", "", [](Driver&) { Director::get().replaceScene(TestNewLayer::scene()); }};
const Exhibit secondScene{"TestNewLayerTwo", "", layer<TestNewLayerTwo>()};

const Exhibit network{"TestNetwork", "", [](Driver& driver) {
                          // The port is known only from the running server, and it must be stored
                          // before TestNetwork is created, since that screen gets no port as an
                          // argument.
                          Config::TEST_SOCKET_PORT = std::to_string(driver.server().loginPort());
                          driver.scene().emplace<TestNetwork>();
                      }};

/// A brass disc, as a PNG file.
std::string samplePicture() {
    constexpr int kSide = 72;
    constexpr int kRadius = 34;
    engine::Bitmap picture({kSide, kSide}, {100, 100, 100, 255});
    for (int y = 0; y < kSide; ++y) {
        for (int x = 0; x < kSide; ++x) {
            // The halves are whole numbers, so the centre is the pixel 36, 36. Along the middle
            // row the disc reaches from x 3 to x 69, both at a distance of 33, and the grey
            // background stays outside it.
            const double distance = std::hypot(x - kSide / 2, y - kSide / 2);
            if (distance < kRadius) picture.at(x, y) = {214, 168, 70, 255};
            // Painted over the brass, so it has to come second. The rim covers distances strictly
            // between 30 and 34: the pixel 67, 36 is at 31 and turns dark, while 66, 36 is at
            // exactly 30 and stays brass.
            if (distance < kRadius && distance > kRadius - 4) picture.at(x, y) = {29, 32, 23, 255};
        }
    }
    // Must stay alive until the file has been read back. The returned bytes are complete before
    // the folder's destructor runs, so nothing refers to the file afterwards.
    const base::TemporaryFolder folder;
    picture.savePng(folder.path() / "picture.png");
    return base::readFile(folder.path() / "picture.png").value();
}

// Puts a package of two files on the server, and sets the client's port and expected digest to
// match. Both settings are needed before TestAssetManager is created. Each call overwrites the
// digest of the one before.
void offerPackage(Driver& driver, const std::string& notes) {
    Config::TEST_UPDATE_PORT = std::to_string(driver.server().httpPort());
    Config::TEST_PACKAGE_SHA256 = driver.server().offerTestPackage(
        {{"res/package/Icon-72.png", samplePicture()}, {"res/package/notes.txt", notes}});
}

const Exhibit package{"TestAssetManager", "", [](Driver& driver) {
                          offerPackage(driver, "测试包已安装");
                          driver.scene().emplace<TestAssetManager>();
                      }};
/// The server's own version file vouches for the package, but the client trusts another.
const Exhibit alteredPackage{"TestAssetManager-altered", "", [](Driver& driver) {
                                 offerPackage(driver, "测试包已安装");
                                 // A copy of the first package's digest, taken now because the
                                 // next offer overwrites the setting.
                                 const std::string trusted = Config::TEST_PACKAGE_SHA256;
                                 offerPackage(driver, "测试包已被改动");
                                 // Puts the first digest back while the server offers the second
                                 // package. The two differ in the text of notes.txt, so the digest
                                 // of what is downloaded does not match the one the client holds.
                                 Config::TEST_PACKAGE_SHA256 = trusted;
                                 driver.scene().emplace<TestAssetManager>();
                             }};

}  // namespace
}  // namespace drive
