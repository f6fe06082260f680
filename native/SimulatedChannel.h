#pragma once

#include <string>
#include <vector>

#include "native/ChannelSdk.h"

namespace salient {

/// A channel without screens, for tests and scripted play. Its login stays open until the caller, acting as the
/// player, signs in or cancels.
class SimulatedChannel final : public ChannelSdk {
public:
    void start(SdkCallback report) override;
    void login() override;
    void pay(const std::string& order) override;
    void stop() override;

    bool isLoginOpen() const { return loginOpen_; }
    /// Completes the open login with a session id.
    void signIn(const std::string& sessionId);
    void cancelLogin();
    void signOut();

    /// The orders paid so far, oldest first.
    const std::vector<std::string>& orders() const { return orders_; }

private:
    void closeLogin(SdkCode outcome, const std::string& sessionId);

    SdkCallback report_;
    bool loginOpen_ = false;
    std::vector<std::string> orders_;
};

}  // namespace salient
