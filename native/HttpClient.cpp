#include "native/HttpClient.h"

#include <algorithm>
#include <atomic>
#include <thread>
#include <utility>

#include "base/Error.h"
#include "native/Fetch.h"

namespace salient {

struct HttpClient::Request {
    HttpCallback callback;  // Empty once it has been called.
    float secondsLeft = 0;
    FetchedText answer;  // The worker's until `done`.
    std::atomic<bool> done = false;
    std::jthread worker;
};

HttpClient::HttpClient() = default;
HttpClient::~HttpClient() = default;

void HttpClient::get(const std::string& url, HttpCallback callback, float timeout) {
    auto& request = *requests_.emplace_back(std::make_unique<Request>());
    request.callback = std::move(callback);
    request.secondsLeft = timeout;
    request.worker = std::jthread([&request, url](const std::stop_token& stop) {
        request.answer = fetchText({.url = url, .maxBytes = kMaxBody}, stop);
        request.done = true;
    });
}

void HttpClient::deliver(float seconds) {
    // Requests that the callbacks make are appended, and wait for the next delivery.
    for (size_t i = 0, count = requests_.size(); i < count; ++i) {
        Request& request = *requests_[i];
        request.secondsLeft -= seconds;
        const bool answered = request.done;
        if (!request.callback || (!answered && request.secondsLeft > 0)) continue;

        request.worker.request_stop();
        const FetchedText answer = answered ? std::move(request.answer) : FetchedText{HttpStatus::kTimedOut, ""};
        base::guarded([&] { std::exchange(request.callback, nullptr)(answer.status, answer.body); });
    }
    // A worker that was given up may be stuck in a name lookup; joining it any earlier would stall the frame.
    std::erase_if(requests_, [](const auto& request) { return !request->callback && request->done; });
}

int HttpClient::unanswered() const {
    return static_cast<int>(
        std::ranges::count_if(requests_, [](const auto& request) { return request->callback && !request->done; }));
}

}  // namespace salient
