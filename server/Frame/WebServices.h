#pragma once

#include <functional>
#include <memory>

#include "server/Server.h"

namespace salient::server {

/// The HTTP services: root configuration, version check with its downloads, the two token services and the payment
/// service. They answer on threads of their own; all methods are safe on any thread.
class WebServices {
public:
    /// Turns the identity of a device or a channel session into a login token.
    using TokenIssuer = std::function<std::string(const std::string& identity)>;

    /// Takes a payment notice; false if it grants nothing.
    using PaymentTaker = std::function<bool(const std::string& tradeID, const std::string& extraInfo)>;

    /// Without a `PaymentTaker` there is no payment service.
    WebServices(int port, int loginPort, TokenIssuer issuer, PaymentTaker takePayment);
    ~WebServices();

    int port() const;

    void setOutage(Service service, Outage outage);
    void endOutages();
    /// The requests that wait in a mute service.
    int withheld() const;

    void offerUpdate(std::string version, std::string package);
    void offerTestPackage(std::string package);
    void forceUpdate(bool isForced);

private:
    class Site;
    std::unique_ptr<Site> site_;
};

}  // namespace salient::server
