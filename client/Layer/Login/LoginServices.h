#pragma once

#include <optional>
#include <string>
#include <string_view>

// The HTTP services of the login road: how each is asked, and what it answers. Every `parse` gives nothing for a body
// that is not the JSON object it expects.
namespace salient {

/// Where everything else is.
struct RootConfig {
    std::string loginServerIP;
    int loginServerPort = 0;
    std::string versionPackPath;  ///< The version check; its query has begun.
    std::string sidPath;          ///< The token service for a channel's session id.
    std::string shortcutPath;     ///< The token service for the one-key login.

    static std::string url();
    static std::optional<RootConfig> parse(std::string_view body);

    std::string versionCheckUrl(std::string_view installedVersion) const;
    std::string oneKeyLoginUrl() const;
    std::string sidLoginUrl(std::string_view sessionId) const;
};

struct VersionCheck {
    std::string verZip;       ///< The update package.
    std::string verTxt;       ///< Its version file.
    std::string verRedirect;  ///< The page that offers a new installation package.
    bool needUpdate = false;  ///< That package is demanded.

    static std::optional<VersionCheck> parse(std::string_view body);
};

struct TokenAnswer {
    bool refused = false;
    std::string msg;  ///< Why it was refused, or else the login token.

    static std::optional<TokenAnswer> parse(std::string_view body);
};

}  // namespace salient
