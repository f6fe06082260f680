#include "native/SimulatedChannel.h"

#include "base/Error.h"

namespace salient {

void SimulatedChannel::start(SdkCallback report) {
    report_ = std::move(report);
    report_(SdkCode::InitFinish, "simulated", "1");
}

void SimulatedChannel::login() {
    loginOpen_ = report_ != nullptr;
}

void SimulatedChannel::pay(const std::string& order) {
    orders_.push_back(order);
}

void SimulatedChannel::stop() {
    report_ = nullptr;
    loginOpen_ = false;
}

void SimulatedChannel::signIn(const std::string& sessionId) {
    closeLogin(SdkCode::LoginSuccess, sessionId);
}

void SimulatedChannel::cancelLogin() {
    closeLogin(SdkCode::LoginFail, "");
}

void SimulatedChannel::signOut() {
    base::require(report_ != nullptr, "the channel has not been started");
    report_(SdkCode::LogoutSuccess, "", "");
}

void SimulatedChannel::closeLogin(SdkCode outcome, const std::string& sessionId) {
    base::require(loginOpen_, "the channel's login is not open");
    loginOpen_ = false;
    report_(outcome, sessionId, "");
}

}  // namespace salient
