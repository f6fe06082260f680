/*
 * Builds the addresses of the login services and turns their answers into plain structs. Parsing
 * is lenient about types: a missing member reads as an empty text, and each `parse` decides which
 * gaps make the answer useless. `RootConfig` comes first, since its parsed paths are the stems of
 * the later addresses.
 */
#include "client/Layer/Login/LoginServices.h"

#include <fmt/format.h>

#include "base/Json.h"
#include "client/Com/Config.h"
#include "client/Com/Identity.h"
#include "common/Data/Tool.h"

namespace salient {
namespace {

using base::Json;

// Null, which has no members, unless the body is an object.
Json objectOf(std::string_view body) {
    auto json = Json::tryParse(body);
    return json && json->isObject() ? std::move(*json) : Json();
}

// Services are free to send a number as a text or the other way round.
std::string textOf(const Json& value) {
    // Both 8080 and "8080" give the text 8080. Null, booleans, arrays and objects give an empty
    // one.
    if (value.isText()) return value.text();
    return value.isNumber() ? value.dump() : "";
}

// Goes through the text, so 0 and "0" both count. A missing value becomes an empty text, which is
// no JSON number, and so is not zero.
bool isZero(const Json& value) {
    const auto number = Json::tryParse(textOf(value));
    return number && number->isNumber() && number->number() == 0;
}

std::string deviceQuery() {
    return fmt::format("imei={}&terminalType={}&terminalDetail={}&mac={}", getUUID(), getPlatformType(), getMODEL(),
                       getMAC());
}

}  // namespace

std::string RootConfig::url() {
    return fmt::format("http://{}:{}/GblConfigServlet", Config::ROOT_SERVER_IP, Config::ROOT_SERVER_PORT);
}

std::optional<RootConfig> RootConfig::parse(std::string_view body) {
    const Json json = objectOf(body);
    RootConfig config{textOf(json["loginIp"]), Tool::toInt(textOf(json["loginPort"])), textOf(json["versionGmPath"]),
                      textOf(json["sidPath"]), textOf(json["shortcutPath"])};
    // Only the login server is indispensable here; the three paths may be empty.
    if (config.loginServerIP.empty() || config.loginServerPort <= 0) return std::nullopt;
    return config;
}

std::string RootConfig::versionCheckUrl(std::string_view installedVersion) const {
    return fmt::format("{}&channel={}&version={}", versionPackPath, Config::PUBLISH_CHANNEL, installedVersion);
}

std::string RootConfig::oneKeyLoginUrl() const {
    return fmt::format("{}?{}", shortcutPath, deviceQuery());
}

std::string RootConfig::sidLoginUrl(std::string_view sessionId) const {
    // Encoding keeps an `&` or `=` inside the session id from being read as part of the query.
    return fmt::format("{}?{}&sid={}&channel={}", sidPath, deviceQuery(), encodeURI(sessionId),
                       Config::PUBLISH_CHANNEL);
}

std::optional<VersionCheck> VersionCheck::parse(std::string_view body) {
    const Json json = objectOf(body);
    if (json.isNull()) return std::nullopt;
    const Json& demand = json["needUpdate"];
    // Whatever is present and not `false` counts as a demand, even a text.
    return VersionCheck{textOf(json["verZip"]), textOf(json["verTxt"]), textOf(json["verRedirect"]),
                        !demand.isNull() && demand != Json(false)};
}

std::optional<TokenAnswer> TokenAnswer::parse(std::string_view body) {
    const Json json = objectOf(body);
    TokenAnswer answer{isZero(json["suc"]), textOf(json["msg"])};
    // Without a message there is neither a token nor a reason to show, so the answer is dropped
    // whatever `suc` says.
    if (answer.msg.empty()) return std::nullopt;
    return answer;
}

}  // namespace salient
