/*
 * Plays the part of a channel's SDK by holding a login or an order open until the caller settles
 * it. Login results go to the callback given to `start`, while a completed payment goes as an HTTP
 * GET to the payment service, whose URL must be set beforehand.
 */
#include "native/SimulatedChannel.h"

#include <fmt/format.h>

#include "base/Error.h"
#include "base/Json.h"
#include "native/Game.h"

namespace salient {
namespace {

constexpr float kNoticeTimeout = 20;

}  // namespace

void SimulatedChannel::start(SdkCallback report) {
    report_ = std::move(report);
    login_ == Login::Own ? report_(SdkCode::InitFinish, "simulated", "1") : report_(SdkCode::InitFinish, "0", "0");
}

void SimulatedChannel::login() {
    // Before `start`, or without a login of its own, the channel ignores the request.
    loginOpen_ = report_ != nullptr && login_ == Login::Own;
}

void SimulatedChannel::pay(const std::string& order) {
    orders_.push_back(order);
    // The order is open before the handler runs, so the handler may complete or decline it at
    // once.
    orderOpen_ = true;
    if (onOrder_) onOrder_();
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

void SimulatedChannel::completePayment() {
    closeOrder();
    // A newer order replaces an unsettled one as the open order, so the last is the one to
    // complete.
    const base::Json order = base::Json::parse(orders_.back(), "the order");
    notice_ =
        fmt::format("{}?tradeID={}&extraInfo={}", paymentService_, order["tradeID"].text(), order["extraInfo"].text());
    repeatNotice();
}

void SimulatedChannel::declinePayment() {
    closeOrder();
}

void SimulatedChannel::repeatNotice() {
    base::require(!notice_.empty(), "the channel has sent no notice yet");
    Game::HttpReqGet(
        notice_, [](auto&&...) {}, kNoticeTimeout);
}

void SimulatedChannel::closeLogin(SdkCode outcome, const std::string& sessionId) {
    base::require(loginOpen_, "the channel's login is not open");
    // Cleared before the report, so that the callback may open the login again.
    loginOpen_ = false;
    report_(outcome, sessionId, "");
}

void SimulatedChannel::closeOrder() {
    // Checks and clears in one step, so an order can be settled only once.
    base::require(std::exchange(orderOpen_, false), "the channel has no open order");
}

}  // namespace salient
