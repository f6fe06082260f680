#pragma once

#include <string>

/// The build's settings. The few that are not constant are set by the start-up, before the first screen, and
/// never again.
namespace salient::Config {

/// Switches the log on.
inline bool debug = false;
/// The tactical map hides its next button.
inline constexpr bool mapDebug = true;
/// A new account goes straight to its name, without the comic and the opening battle.
inline bool skipFirst = false;
/// The tutorial and all weak guides count as done.
inline bool HELP_OFF = false;
/// The battle formulas write to the log.
inline constexpr bool debug_fight = false;
/// The VIP screen may start a payment.
inline bool charge = false;
/// The login road looks for a resource update.
inline bool hotUpdate = true;

/// Where the root configuration service is.
inline std::string ROOT_SERVER_IP;
inline std::string ROOT_SERVER_PORT;

/// What the older start screen goes to without the root configuration: the login server, and a service that counts its
/// steps. Empty when they are not known.
inline std::string LOGIN_SERVER_IP;
inline int LOGIN_SERVER_PORT = 0;
inline std::string LOGIN_SERVER_DOMAIN;
inline std::string HTTP_SERVER_IP;
inline std::string HTTP_SERVER_PORT;

/// The developers' own servers, which only the test screens talk to.
inline std::string TEST_SOCKET_IP = "127.0.0.1";
inline std::string TEST_SOCKET_PORT = "19000";
inline std::string TEST_UPDATE_IP = "127.0.0.1";
inline std::string TEST_UPDATE_PORT = "8888";
/// The SHA-256 of the one package that the update test installs; with none, it installs nothing.
inline std::string TEST_PACKAGE_SHA256;

inline constexpr const char* PUBLISH_CHANNEL = "qv";
/// Also the resource version of a new installation.
inline constexpr const char* PUBLISH_CLIENT_VER = "1.0.0";
inline constexpr const char* SERVERLIST_ID = "1";

}  // namespace salient::Config
