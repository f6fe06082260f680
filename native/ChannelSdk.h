#pragma once

#include <functional>
#include <string>

namespace salient {

/// What a channel SDK has to report.
enum class SdkCode {
    InitFinish = 1,    ///< Ready. Both values are "0" when there is no channel.
    LoginSuccess = 2,  ///< The first value is the session id.
    LoginFail = 3,
    LogoutSuccess = 4,
    SoundCallback = 5,
};

using SdkCallback = std::function<void(SdkCode code, const std::string& first, const std::string& second)>;

/// The login and payment of a distribution channel. An adapter for a real channel implements this.
class ChannelSdk {
public:
    virtual ~ChannelSdk() = default;

    /// Starts the SDK, which reports through `report` from now on, on the frame loop's thread and at any moment.
    virtual void start(SdkCallback report) = 0;
    virtual void login() = 0;
    /// Takes the JSON text of an order. The outcome reaches the game through its server.
    virtual void pay(const std::string& order) = 0;
    /// Forgets `report`: the bridge is closing.
    virtual void stop() = 0;
};

}  // namespace salient
