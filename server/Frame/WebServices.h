#pragma once

#include <functional>
#include <memory>

#include "server/Server.h"

namespace salient::server {

/// The HTTP services: root configuration, version check with its downloads, and the two token services. They answer on
/// threads of their own; all methods are safe on any thread.
class WebServices {
public:
    /// Turns the identity of a device or a channel session into a login token.
    using TokenIssuer = std::function<std::string(const std::string& identity)>;

    WebServices(int port, int loginPort, TokenIssuer issuer);
    ~WebServices();

    int port() const;

    void setOutage(Service service, Outage outage);
    void endOutages();
    /// The requests that wait in a mute service.
    int withheld() const;

    void offerUpdate(std::string version, std::string package);
    void forceUpdate(bool isForced);

private:
    class Site;
    std::unique_ptr<Site> site_;
};

}  // namespace salient::server
