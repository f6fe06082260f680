#include "client/App/App.h"

#include "base/Error.h"
#include "base/File.h"
#include "base/Random.h"
#include "client/Com/SoundEffects.h"
#include "engine/Files/Files.h"
#include "engine/Files/Preferences.h"

namespace salient {
namespace {
constexpr Size kDesignSize{960, 640};
}  // namespace

App::App(const AppOptions& options) : director_(kDesignSize, options.screen) {
    engine::files::setWritableFolder(options.home);
    engine::files::setSearchPaths({base::installFolder(), options.home});
    engine::preferences::reload();
    base::setErrorLog(options.home / "errors.log");
    base::Random::seedAll(options.seed);
    director_.replaceScene(std::make_unique<Scene>());
}

App::~App() {
    se::DestroyInstance();
    base::setErrorLog({});
}

Size parseScreenSize(std::string_view text) {
    constexpr int kSmallest = 160;
    constexpr int kLargest = 8192;
    int width = 0;
    int height = 0;
    char rest = 0;
    const bool read = std::sscanf(std::string(text).c_str(), "%5dx%5d%c", &width, &height, &rest) == 2;
    base::require(read && std::min(width, height) >= kSmallest && std::max(width, height) <= kLargest,
                  "\"{}\" is not a size like 1280x720", text);
    return {width, height};
}

}  // namespace salient
