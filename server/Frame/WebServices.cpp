/*
 * Serves the HTTP routes from a pool of threads and lets outages be switched on for each service.
 * The methods of `WebServices` change or read the settings through `Site::withSettings`, under the
 * mutex that request threads take as well. A routed request first passes `awaitOutage`, which may
 * hold it, and reaches its own answer only if no outage is set. The payment route goes round this.
 * Construction binds the port before the listening thread starts, and destruction releases waiting
 * requests before it stops the server.
 */
#include "server/Frame/WebServices.h"

#include <httplib.h>

#include <cerrno>
#include <condition_variable>
#include <mutex>
#include <thread>

#include "base/Error.h"
#include "base/Json.h"
#include "server/Frame/Secrets.h"
#include "server/Frame/Store.h"

namespace salient::server {
namespace {

using base::Json;
using httplib::Request;
using httplib::Response;

// Each request that waits in a mute service occupies one of these threads until the outage ends.
constexpr int kThreads = 32;
/// A client on the same machine sends its request at once. One that doesn't finish it holds a thread for so long.
constexpr time_t kSecondsToRead = 1;
constexpr int kStatusForbidden = 403;
constexpr int kStatusUnavailable = 503;
constexpr std::size_t kMaxRequestBody = 4096;

constexpr const char* kVersionPath = "/version";
constexpr const char* kVersionFilePath = "/update/version";
constexpr const char* kPackagePath = "/update/package";
constexpr const char* kTestVersionFilePath = "/resource/Res/client/version.txt";
constexpr const char* kTestPackagePath = "/resource/Res/client/runzip/update.zip";
/// Where the older start screen reports its steps.
constexpr const char* kStepPath = "/point";
constexpr const char* kInstallPath = "/install";
constexpr const char* kOneKeyPath = "/token/device";
constexpr const char* kSessionPath = "/token/session";
constexpr const char* kPaymentPath = "/payment";

// `message` is the token itself when granted, and otherwise the tip for the player.
std::string tokenAnswer(bool isGranted, std::string_view message) {
    return Json::object({{"suc", isGranted ? 1 : 0}, {"msg", message}}).dump();
}

std::string versionFile(std::string_view version, std::string_view package) {
    return Json::object({{"version", version}, {"sha256", sha256(package)}}).dump();
}

}  // namespace

class WebServices::Site {
public:
    struct Settings {
        // Reading with `[]` adds a zero-valued entry for a service that has none, so even a lookup
        // changes the map and needs the lock.
        std::map<Service, Outage> outages;
        // The requests waiting in `awaitOutage` at this moment.
        int muted = 0;
        bool isUpdateForced = false;
        std::string version = "0";  ///< No client is older than this.
        std::string package;
        std::string testPackage;
    };

    Site(int wantedPort, int loginPort, TokenIssuer issuer, PaymentTaker takePayment)
        : loginPort_(loginPort), issuer_(std::move(issuer)) {
        addRoutes();
        // Without a taker the path is not registered, and the library answers 404.
        if (takePayment) addPaymentRoute(std::move(takePayment));
        // The server takes ownership of the pool.
        http_.new_task_queue = [] { return new httplib::ThreadPool(kThreads); };
        // An idle connection would hold a thread, and with it the server's end.
        http_.set_keep_alive_max_count(1);
        http_.set_keep_alive_timeout(1);
        http_.set_read_timeout(kSecondsToRead);
        http_.set_payload_max_length(kMaxRequestBody);
        http_.set_tcp_nodelay(true);
        // The library's default lets two servers share a port, each answering half of the requests.
        http_.set_socket_options([](socket_t socket) {
            // SO_REUSEADDR lets a restarted server have its port back while old connections still
            // linger.
            const int on = 1;
            setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
        });
        const std::string host(Server::kHost);
        // Port 0 lets the system choose, and `port` becomes its choice. A wanted port yields
        // itself, or -1 if it cannot be bound.
        port = wantedPort == 0 ? http_.bind_to_any_port(host) : http_.bind_to_port(host, wantedPort) ? wantedPort : -1;
        // `errno` still holds the reason of the failed bind, so no other call may come between.
        if (port <= 0 && errno == EACCES) {
            throw base::StartError(
                "The port {} of {} is for the system's own services. Choose one above 1023 with --port.", wantedPort,
                host);
        }
        if (port <= 0) {
            throw base::StartError("The port {} of {} is taken. Free it, or choose another one with --port.",
                                   wantedPort, host);
        }
        // Only the listening moves to the thread. The bind happened above, so its failure could be
        // thrown to whoever constructs the site.
        thread_ = std::thread([this] { http_.listen_after_bind(); });
        // A stop before the thread runs would go unnoticed.
        while (!http_.is_running()) std::this_thread::yield();
    }

    ~Site() {
        // Must come before the stop: requests in a mute service would otherwise hold their
        // threads, and the join would wait for them.
        withSettings([this](Settings&) { isStopping_ = true; });
        http_.stop();
        thread_.join();
    }

    // Set before the thread starts and not changed afterwards, so `url` reads it without the lock.
    int port = 0;

    template <class Work>
    std::invoke_result_t<Work, Settings&> withSettings(Work work) {
        const std::lock_guard lock(mutex_);
        // Notifying before the work is sound because the lock is held: a woken thread can check
        // its condition only after `work` has finished. `work` must not call `withSettings` again,
        // since the mutex is not recursive.
        changed_.notify_all();
        return work(settings_);
    }

private:
    void addRoutes() {
        route("/GblConfigServlet", Service::Root, [this](const Request&) { return rootConfiguration(); });
        route(kVersionPath, Service::Version, [this](const Request&) { return versionCheck(); });
        route(kOneKeyPath, Service::Token, [this](const Request& request) { return token(request, "imei"); });
        route(kSessionPath, Service::Token, [this](const Request& request) { return token(request, "sid"); });
        route(kStepPath, Service::Root, [](const Request&) { return "ok"; });
        route(kInstallPath, Service::Download, [](const Request&) { return "Install the newest version of Salient."; });
        route(kPackagePath, Service::Download,
              [this](const Request&) { return withSettings([](Settings& now) { return now.package; }); });
        route(kVersionFilePath, Service::Download, [this](const Request&) {
            // Version and package are read under one lock, so the hash cannot belong to another
            // update than the version.
            return withSettings([](Settings& now) { return versionFile(now.version, now.package); });
        });
        route(kTestPackagePath, Service::Download,
              [this](const Request&) { return withSettings([](Settings& now) { return now.testPackage; }); });
        route(kTestVersionFilePath, Service::Download, [this](const Request&) {
            return withSettings([](Settings& now) { return versionFile("1", now.testPackage); });
        });
    }

    void addPaymentRoute(PaymentTaker take) {
        http_.Get(kPaymentPath, [take = std::move(take)](const Request& request, Response& response) {
            // Stays false if `take` throws, so the notice is then answered with "fail".
            bool isTaken = false;
            base::guarded(
                [&] { isTaken = take(request.get_param_value("tradeID"), request.get_param_value("extraInfo")); });
            response.set_content(isTaken ? "success" : "fail", "text/plain");
        });
    }

    void route(const char* path, Service service, std::function<std::string(const Request&)> answer) {
        http_.Get(path, [this, service, answer](const Request& request, Response& response) {
            std::string body;
            switch (awaitOutage(service)) {
                case Outage::None:
                    // `body` is assigned only when the answer is complete, so a failure sends 503
                    // with an empty body.
                    if (!base::guarded([&] { body = answer(request); })) response.status = kStatusUnavailable;
                    break;
                case Outage::Fail: body = "fail"; break;
                case Outage::Garbage: body = "<html>under construction</html>"; break;
                case Outage::Down:
                // A request that sat out a mute outage ends here too: it gets 503 and not a late
                // answer.
                case Outage::Mute: response.status = kStatusUnavailable; break;
                case Outage::Refuse:
                    // The token services keep status 200 and report the refusal in the body, as
                    // "suc" 0 with a tip. The other services send the same body with 403.
                    if (service != Service::Token) response.status = kStatusForbidden;
                    body = tokenAnswer(false, "登录服务暂停，请稍后再试");
                    break;
            }
            response.set_content(body, "text/plain; charset=utf-8");
        });
    }

    /// The outage that a request meets; a mute one is returned only when it is over.
    Outage awaitOutage(Service service) {
        std::unique_lock lock(mutex_);
        // Copied before the wait, so the caller still gets `Mute` after the setting has changed.
        const Outage outage = settings_.outages[service];
        if (outage == Outage::Mute) {
            ++settings_.muted;
            // Waiting releases the mutex, so settings can change meanwhile. Every use of
            // `withSettings` wakes this thread, which goes back to waiting unless its own service
            // has changed or the site is stopping.
            changed_.wait(lock, [&] { return isStopping_ || settings_.outages[service] != Outage::Mute; });
            --settings_.muted;
        }
        return outage;
    }

    std::string url(std::string_view path) const { return fmt::format("http://{}:{}{}", Server::kHost, port, path); }

    // Needs no lock, since it reads only constants and the two ports.
    std::string rootConfiguration() const {
        // Clients append "&channel=..." to the version address, so its query must have begun.
        return Json::object({{"loginIp", Server::kHost},
                             {"loginPort", loginPort_},
                             {"nodeJsPath", url(kVersionFilePath)},
                             {"versionGmPath", url(kVersionPath) + "?game=salient"},
                             {"sidPath", url(kSessionPath)},
                             {"shortcutPath", url(kOneKeyPath)}})
            .dump();
    }

    std::string versionCheck() {
        return Json::object({{"verZip", url(kPackagePath)},
                             {"verTxt", url(kVersionFilePath)},
                             {"verRedirect", url(kInstallPath)},
                             {"needUpdate", withSettings([](Settings& now) { return now.isUpdateForced; })}})
            .dump();
    }

    std::string token(const Request& request, const char* identityKey) const {
        const std::string identity = request.get_param_value(identityKey);
        if (identity.empty()) return tokenAnswer(false, "登录信息不完整");
        try {
            // The key becomes a prefix, so the device "imei:7" and the session "sid:7" remain
            // different identities. `mutex_` is not held here, so a slow issuer does not block the
            // settings.
            return tokenAnswer(true, issuer_(fmt::format("{}:{}", identityKey, identity)));
        } catch (const SaveError& error) {
            base::reportCurrentException();
            return tokenAnswer(false, error.tip);
        }
    }

    const int loginPort_;
    const TokenIssuer issuer_;
    // Guards `settings_` and `isStopping_`.
    std::mutex mutex_;
    std::condition_variable changed_;
    Settings settings_;
    bool isStopping_ = false;
    httplib::Server http_;
    std::thread thread_;
};

WebServices::WebServices(int port, int loginPort, TokenIssuer issuer, PaymentTaker takePayment)
    : site_(std::make_unique<Site>(port, loginPort, std::move(issuer), std::move(takePayment))) {}

// Defined here because `Site` must be a complete type when the pointer deletes it.
WebServices::~WebServices() = default;

int WebServices::port() const {
    return site_->port;
}

void WebServices::setOutage(Service service, Outage outage) {
    site_->withSettings([&](Site::Settings& settings) { settings.outages[service] = outage; });
}

void WebServices::endOutages() {
    // An empty map also frees the requests that wait in a mute service.
    site_->withSettings([](Site::Settings& settings) { settings.outages.clear(); });
}

int WebServices::withheld() const {
    return site_->withSettings([](Site::Settings& settings) { return settings.muted; });
}

void WebServices::offerUpdate(std::string version, std::string package) {
    // Both change under one lock, so no request sees the new version with the old package.
    site_->withSettings([&](Site::Settings& settings) {
        settings.version = std::move(version);
        settings.package = std::move(package);
    });
}

void WebServices::offerTestPackage(std::string package) {
    site_->withSettings([&](Site::Settings& settings) { settings.testPackage = std::move(package); });
}

void WebServices::forceUpdate(bool isForced) {
    site_->withSettings([&](Site::Settings& settings) { settings.isUpdateForced = isForced; });
}

}  // namespace salient::server
