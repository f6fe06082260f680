#pragma once

#include <chrono>
#include <cstdint>
#include <functional>
#include <stop_token>
#include <string>
#include <string_view>

#include "native/HttpClient.h"

namespace salient {

/// One blocking HTTP GET, for worker threads. Only http and https are spoken, also after a redirect.
struct Fetch {
    std::string url;
    std::uint64_t maxBytes = 0;                   ///< A longer body ends in `HttpStatus::kTooLarge`.
    std::chrono::milliseconds connectTimeout{0};  ///< 0 leaves it to the caller to give up.
    std::chrono::seconds stallTimeout{0};         ///< How long the server may stay silent; 0 as above.
};

/// Takes the next piece of a successful answer's body, and the whole body's size if that is known, else 0.
/// Returning false fails the transfer.
using BodySink = std::function<bool(std::string_view piece, std::uint64_t total)>;

/// Streams the body into `sink` and gives the status. A stop request ends it promptly, as a failure.
int fetch(const Fetch& request, const BodySink& sink, const std::stop_token& stop);

struct FetchedText {
    int status = HttpStatus::kFailed;
    std::string body;  ///< Empty unless the status is `HttpStatus::kOk`.
};
FetchedText fetchText(const Fetch& request, const std::stop_token& stop);

}  // namespace salient
