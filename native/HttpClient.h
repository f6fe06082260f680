#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace salient {

/// HTTP's own statuses, and negative ones for a request that got none.
namespace HttpStatus {
inline constexpr int kOk = 200;
inline constexpr int kFailed = -1;
inline constexpr int kTimedOut = -2;
inline constexpr int kTooLarge = -3;
}  // namespace HttpStatus

using HttpCallback = std::function<void(int status, const std::string& body)>;

/// Runs small HTTP GETs in the background. Their time-outs count the time that `deliver` is told has passed.
class HttpClient {
public:
    /// The largest body accepted, in bytes.
    static constexpr size_t kMaxBody = size_t{1} << 20;

    HttpClient();
    ~HttpClient();

    void get(const std::string& url, HttpCallback callback, float timeout);

    /// Calls back, once each, for the requests that have been answered or have run out of time.
    void deliver(float seconds);
    /// How many requests are still waiting for the server.
    int unanswered() const;

private:
    struct Request;
    std::vector<std::unique_ptr<Request>> requests_;
};

}  // namespace salient
