#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "native/ChannelSdk.h"
#include "native/Device.h"
#include "native/GameSocket.h"
#include "native/HttpClient.h"
#include "native/Updater.h"

/// The bridge to everything outside the process: the game socket, HTTP, the distribution channel, the device and
/// its protected storage. Every call returns at once; every callback runs on the frame loop, inside `poll`.
namespace salient::Game {

/// What the bridge needs to know about its surroundings.
struct Settings {
    std::filesystem::path shippedFolder;                  ///< Holds the "res" folder that came with the game.
    std::filesystem::path writableFolder;                 ///< Receives updates and the protected storage.
    std::shared_ptr<ChannelSdk> channel;                  ///< Null when the game is not distributed through a channel.
    std::function<void(const std::string& url)> browser;  ///< Shows a web page outside the client.
};

/// Keeps the bridge open while it lives. Destroying it ends every exchange without calling anybody back.
class Session {
public:
    explicit Session(Settings settings);
    ~Session();
    Session(const Session&) = delete;
    Session& operator=(const Session&) = delete;
};

/// Runs the callbacks of whatever has arrived, and counts `seconds` against the HTTP time-outs. The frame loop calls
/// it first thing in each frame.
void poll(float seconds);

/// What has been started and has not come back yet. It changes without `poll`, so a loop on a virtual clock can
/// hold its next frame until the answers are there.
struct Traffic {
    bool socketWorking = false;  ///< The socket is being opened, moved or closed, or handed a request.
    bool socketOpen = false;
    int requests = 0;  ///< Requests on the socket without a reply.
    int gets = 0;      ///< HTTP requests without an answer.
    bool downloading = false;
};
Traffic traffic();

/// Opens the game socket, by `domain` unless that is empty. An earlier connection ends without a report.
void NetInitRaw(const std::string& address, int port, const std::string& domain, SocketCallback callback);
/// Sends the JSON text of one request. Without a connection the callback hears `SocketCode::Error`.
void NetReqRaw(std::string_view pack);
/// Moves the socket to another server. The old connection stays in use until the new one stands.
void NetReconnectWithIP(const std::string& address, int port);
/// Closes the socket once what was sent has been written.
void NetDisconnect();

/// One HTTP GET, given up after `timeout` seconds of the frame loop's time.
void HttpReqGet(const std::string& url, HttpCallback callback, float timeout);

/// Fetches and installs a resource update in the writable folder. An update still under way is abandoned.
void startUpdate(UpdateSource source, UpdateListener listener);

/// Makes `callback` the one listener of the channel SDK.
void SDKInit(SdkCallback callback);
/// Starts the SDK, which answers `SdkCode::InitFinish`; both values are "0" when there is no channel.
void SDKDoStart();
/// Shows the channel's login, if there is a channel.
void SDKDoLogin();
/// Hands the JSON text of an order to the channel's payment, if there is a channel.
void SDKDoPay(const std::string& order);

/// Shows an http or https page outside the client. Anything else is refused, and the result is false.
bool OpenWeb(const std::string& url);

/// The identity of this installation.
std::string getUUID();
std::string getSystemMacAddress();
std::string getDeviceModel();
std::string getOSName();
std::string getOSVersion();

/// A secret of the protected storage; empty when there is none.
std::string getProtected(const std::string& key);
/// Stores a secret; an empty one is removed.
void setProtected(const std::string& key, const std::string& value);

/// Puts the shipped database `folder`/`name` in the same place under the writable folder, unless it is there and
/// as new, and gives its path. For platforms whose shipped files SQLite cannot open where they lie.
std::filesystem::path initDataBase(const std::string& folder, const std::string& name);

}  // namespace salient::Game
