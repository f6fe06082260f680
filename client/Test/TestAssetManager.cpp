/*
 * Building the layer starts a package update from the test server, whose errors and progress are
 * only logged. On success the caches are reset, and then the layer logs the notes and shows the
 * picture.
 */
#include "client/Test/TestAssetManager.h"

#include "base/Log.h"
#include "client/Com/CacheManager.h"
#include "client/Com/Config.h"
#include "client/Widget/Factories.h"
#include "engine/Files/Files.h"
#include "native/Game.h"

namespace salient {
namespace {

constexpr const char* kPicture = "package/Icon-72.png";
constexpr const char* kNotes = "package/notes.txt";

UpdateSource source() {
    const std::string server = fmt::format("http://{}:{}", Config::TEST_UPDATE_IP, Config::TEST_UPDATE_PORT);
    return {.packageUrl = server + "/resource/Res/client/runzip/update.zip",
            .versionUrl = server + "/resource/Res/client/version.txt",
            .installedVersion = "0",  // Any package is newer, so each opening fetches it again.
            .connectTimeout = std::chrono::seconds(3),
            .trustedSha256 = Config::TEST_PACKAGE_SHA256};
}

}  // namespace

TestAssetManager::TestAssetManager() {
    base::log("savePath {}", engine::files::writableFolder().string());
    Game::startUpdate(source(), {.onError = [](UpdateError error) { base::log("error {}", static_cast<int>(error)); },
                                 .onProgress = [](int percent) { base::log("progress {}", percent); },
                                 .onSuccess =
                                     [self = Ref<TestAssetManager>(this)](const std::string&) {
                                         base::log("success");
                                         // Comes before the picture is created, so that nothing
                                         // cached before the install is used for it. It runs even
                                         // if the layer is gone.
                                         CacheManager::reset();
                                         if (self) self->showPackage();
                                     }});
}

void TestAssetManager::showPackage() {
    base::log("{}", engine::files::read(kNotes));
    // The path also serves as the name of the node.
    add(Sprite::create({.img = kPicture, .pos = VisibleRect::center(), .name = kPicture}));
}

}  // namespace salient
