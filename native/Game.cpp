/*
 * Holds the single open bridge and forwards the free functions to its parts. `Session` creates and
 * destroys it; in between, calls start work on the socket, HTTP, the updater or the channel SDK,
 * and `poll` brings the outcomes back to the frame loop. Reports of the SDK wait in a queue of
 * their own until then. The functions reach the bridge through `bridge()`, which throws when no
 * session is open.
 */
#include "native/Game.h"

#include <algorithm>
#include <deque>
#include <optional>

#include "base/Error.h"
#include "base/File.h"
#include "native/ProtectedStore.h"
#include "native/UpdateStage.h"

namespace salient::Game {
namespace {

namespace fs = std::filesystem;

struct SdkReport {
    SdkCode code;
    std::string first;
    std::string second;
};

struct Bridge {
    // Members are built in the order of their declaration. The store needs the folder from the
    // settings and the device needs the store, so these three must stay in this order.
    explicit Bridge(Settings given)
        : settings(std::move(given)), store(settings.writableFolder / "protected"), device(Device::identify(store)) {}

    Settings settings;
    ProtectedStore store;
    Device device;
    GameSocket socket;
    HttpClient http;
    std::shared_ptr<Updater> updater;
    SdkCallback sdkCallback;
    std::deque<SdkReport> sdkReports;
};

std::optional<Bridge> current;

Bridge& bridge() {
    base::require(current.has_value(), "the native bridge is not open");
    return *current;
}

void queueSdkReport(SdkCode code, const std::string& first, const std::string& second) {
    // Only stores the report, since the SDK may call at any moment, even from within `start`.
    bridge().sdkReports.push_back({code, first, second});
}

void deliverSdkReports() {
    // Takes the queue out first: a callback may cause new reports, which then wait for the next
    // `poll` and do not disturb this loop. Reports without a listener are dropped.
    for (const SdkReport& report : std::exchange(bridge().sdkReports, {})) {
        // A copy, since the callback may register its successor.
        if (const SdkCallback callback = bridge().sdkCallback) {
            base::guarded(callback, report.code, report.first, report.second);
        }
    }
}

bool isWebAddress(std::string_view url) {
    // Unsigned, so that the bytes of UTF-8 letters count as above 0x7F and not as negative, which
    // would pass for control characters.
    const auto isBlankOrControl = [](unsigned char c) { return c <= ' ' || c == 0x7F; };
    return (url.starts_with("http://") || url.starts_with("https://")) && std::ranges::none_of(url, isBlankOrControl);
}

}  // namespace

Session::Session(Settings settings) {
    base::require(!current, "the native bridge is open already");
    // Runs before anything of the bridge uses the writable folder.
    UpdateStage::recover(settings.writableFolder);
    current.emplace(std::move(settings));
}

Session::~Session() {
    // Stopped while the bridge still exists, so that a last report finds its queue.
    if (current->settings.channel) current->settings.channel->stop();
    current.reset();
}

void poll(float seconds) {
    deliverSdkReports();
    bridge().socket.deliver();
    bridge().http.deliver(seconds);
    // A copy, since the listener may start the next update.
    if (const auto updater = bridge().updater) updater->deliver();
}

Traffic traffic() {
    // Read once, so that the three socket values belong to the same moment.
    const GameSocket::Status socket = bridge().socket.status();
    return {.socketWorking = socket.working,
            .socketOpen = socket.open,
            .requests = socket.unanswered,
            .gets = bridge().http.unanswered(),
            .downloading = bridge().updater && bridge().updater->isWorking()};
}

void NetInitRaw(const std::string& address, int port, const std::string& domain, SocketCallback callback) {
    bridge().socket.open(domain.empty() ? address : domain, port, std::move(callback));
}

void NetReqRaw(std::string_view pack) {
    bridge().socket.send(pack);
}

void NetReconnectWithIP(const std::string& address, int port) {
    bridge().socket.move(address, port);
}

void NetDisconnect() {
    bridge().socket.close();
}

void HttpReqGet(const std::string& url, HttpCallback callback, float timeout) {
    bridge().http.get(url, std::move(callback), timeout);
}

void startUpdate(UpdateSource source, UpdateListener listener) {
    // Both would use the same stage, so the old one has to be gone first.
    bridge().updater.reset();
    bridge().updater =
        std::make_shared<Updater>(std::move(source), bridge().settings.writableFolder, std::move(listener));
}

void SDKInit(SdkCallback callback) {
    bridge().sdkCallback = std::move(callback);
}

void SDKDoStart() {
    if (const auto& channel = bridge().settings.channel) {
        channel->start(queueSdkReport);
    } else {
        // Queued like a real report, so the listener hears it in the next `poll` and not inside
        // this call.
        queueSdkReport(SdkCode::InitFinish, "0", "0");
    }
}

void SDKDoLogin() {
    if (const auto& channel = bridge().settings.channel) channel->login();
}

void SDKDoPay(const std::string& order) {
    if (const auto& channel = bridge().settings.channel) channel->pay(order);
}

bool OpenWeb(const std::string& url) {
    if (!isWebAddress(url) || !bridge().settings.browser) return false;
    bridge().settings.browser(url);
    return true;
}

std::string getUUID() {
    return bridge().device.uuid;
}

std::string getSystemMacAddress() {
    return bridge().device.macAddress;
}

std::string getDeviceModel() {
    return bridge().device.model;
}

std::string getOSName() {
    return bridge().device.osName;
}

std::string getOSVersion() {
    return bridge().device.osVersion;
}

std::string getProtected(const std::string& key) {
    return bridge().store.get(key);
}

void setProtected(const std::string& key, const std::string& value) {
    bridge().store.set(key, value);
}

fs::path initDataBase(const std::string& folder, const std::string& name) {
    const fs::path shipped = bridge().settings.shippedFolder / folder / name;
    fs::path placed = bridge().settings.writableFolder / folder / name;
    // Existence is asked first, as asking for the time of a missing file throws. A copy as old as
    // the template or newer stays; an older one is overwritten with all that was changed in it.
    if (!fs::exists(placed) || fs::last_write_time(placed) < fs::last_write_time(shipped)) {
        const auto content = base::readFile(shipped);
        base::require(content.has_value(), "the template database {} is missing", shipped.string());
        base::writeFile(placed, *content);
    }
    return placed;
}

}  // namespace salient::Game
