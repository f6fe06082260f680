#pragma once

#include <functional>
#include <string>
#include <vector>

#include "native/ChannelSdk.h"

namespace salient {

/// A channel without screens, for tests, scripted play and test payments. What is asked of it stays open until the
/// caller, acting as the player, decides. No money ever moves.
class SimulatedChannel final : public ChannelSdk {
public:
    /// A channel that only takes payments leaves the login to the game.
    enum class Login { Own, None };

    explicit SimulatedChannel(Login login = Login::Own) : login_(login) {}

    void start(SdkCallback report) override;
    void login() override;
    void pay(const std::string& order) override;
    void stop() override;

    bool isLoginOpen() const { return loginOpen_; }
    /// Completes the open login with a session id.
    void signIn(const std::string& sessionId);
    void cancelLogin();
    void signOut();

    /// Where the game's server takes the channel's notices of payment.
    void setPaymentService(std::string url) { paymentService_ = std::move(url); }
    /// The one handler that hears of each new order.
    void onOrder(std::function<void()> handler) { onOrder_ = std::move(handler); }
    /// The orders handed over so far, oldest first.
    const std::vector<std::string>& orders() const { return orders_; }
    bool isOrderOpen() const { return orderOpen_; }
    /// Completes the last order: the server gets its notice.
    void completePayment();
    void declinePayment();
    /// Sends the last notice again, as a channel does that has missed the answer.
    void repeatNotice();

private:
    void closeLogin(SdkCode outcome, const std::string& sessionId);
    void closeOrder();

    Login login_;
    SdkCallback report_;
    bool loginOpen_ = false;
    std::string paymentService_;
    std::function<void()> onOrder_;
    std::vector<std::string> orders_;
    bool orderOpen_ = false;
    std::string notice_;
};

}  // namespace salient
