#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>

#include "client/Com/Engine.h"

namespace salient {

struct AppOptions {
    Size screen{960, 640};       ///< only its shape matters
    std::filesystem::path home;  ///< the writable folder
    std::string server;          ///< HOST[:PORT] of the root server; empty for the local one
    std::uint64_t seed = 0;
};

/// One run of the game, from start-up to shutdown. Whoever makes it steps its director: a window, or the driver.
class App {
public:
    explicit App(const AppOptions& options);
    ~App();

    Director& director() { return director_; }

private:
    Director director_;
};

/// Reads a command line's "WxH". Throws if it is no usable size.
Size parseScreenSize(std::string_view text);

}  // namespace salient
