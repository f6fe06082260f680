/*
 * Runs one HTTP GET through libcurl on the calling thread and streams the answer into a sink.
 * `fetch` creates the handle, `configure` sets it up, `perform` drives it until it ends or a stop
 * is asked for, and `receive` meanwhile gets each piece. `receive` and `fetch` share a `Body`,
 * through which a transfer that curl merely sees as failed is recognised as too large.
 */
#include "native/Fetch.h"

#include <curl/curl.h>

#include <memory>

namespace salient {
namespace {

constexpr const char* kProtocols = "http,https";
constexpr long kMaxRedirects = 5;
constexpr int kPollMilliseconds = 1000;

using Easy = std::unique_ptr<CURL, decltype(&curl_easy_cleanup)>;
using Multi = std::unique_ptr<CURLM, decltype(&curl_multi_cleanup)>;

struct Body {
    CURL* handle;
    const BodySink& sink;
    std::uint64_t room;
    bool tooLarge = false;
};

int statusOf(CURL* handle) {
    long status = 0;
    curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
    return static_cast<int>(status);
}

size_t receive(char* data, size_t, size_t size, void* context) {
    auto& body = *static_cast<Body*>(context);
    // Returning another count than `size` makes curl fail the transfer. With room for 10 bytes,
    // two pieces of 6 end here at the second, as only 4 are left.
    if (size > body.room) {
        body.tooLarge = true;
        return 0;
    }
    body.room -= size;
    // The body of any other status counts against the room but never reaches the sink.
    if (statusOf(body.handle) != HttpStatus::kOk) return size;

    curl_off_t total = 0;
    curl_easy_getinfo(body.handle, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &total);
    // curl gives -1 for an unknown length, which becomes 0.
    return body.sink({data, size}, total > 0 ? static_cast<std::uint64_t>(total) : 0) ? size : 0;
}

bool isLoopback(std::string_view url) {
    // The colon ends the host, so that a longer name beginning with localhost does not match.
    return url.starts_with("http://127.0.0.1:") || url.starts_with("http://localhost:");
}

void configure(CURL* handle, const Fetch& request, Body& body) {
    curl_easy_setopt(handle, CURLOPT_URL, request.url.c_str());
    curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, kProtocols);
    curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR, kProtocols);
    curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(handle, CURLOPT_MAXREDIRS, kMaxRedirects);
    curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
    // A look-up cannot be interrupted, and nobody is to wait for one that has been given up.
    curl_easy_setopt(handle, CURLOPT_QUICK_EXIT, 1L);
    curl_easy_setopt(handle, CURLOPT_CONNECTTIMEOUT_MS, static_cast<long>(request.connectTimeout.count()));
    // Less than one byte a second for the whole stall time counts as a time-out.
    curl_easy_setopt(handle, CURLOPT_LOW_SPEED_LIMIT, 1L);
    curl_easy_setopt(handle, CURLOPT_LOW_SPEED_TIME, static_cast<long>(request.stallTimeout.count()));
    curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, receive);
    curl_easy_setopt(handle, CURLOPT_WRITEDATA, &body);
    // A proxy named in the environment cannot reach a server on this machine.
    if (isLoopback(request.url)) curl_easy_setopt(handle, CURLOPT_PROXY, "");
}

// Like curl_easy_perform, but wakes at once when asked to stop.
CURLcode perform(CURL* handle, const std::stop_token& stop) {
    const Multi multi(curl_multi_init(), curl_multi_cleanup);
    if (!multi || curl_multi_add_handle(multi.get(), handle) != CURLM_OK) return CURLE_FAILED_INIT;
    // Declared after `multi`, so it is destroyed first and cannot wake a handle that is gone.
    const std::stop_callback wake(stop, [&] { curl_multi_wakeup(multi.get()); });

    int running = 1;
    while (!stop.stop_requested() && curl_multi_perform(multi.get(), &running) == CURLM_OK && running > 0) {
        curl_multi_poll(multi.get(), nullptr, 0, kPollMilliseconds, nullptr);
    }
    int queued = 0;
    const CURLMsg* message = curl_multi_info_read(multi.get(), &queued);
    // No message means that the loop ended before the transfer did.
    const CURLcode result = message ? message->data.result : CURLE_ABORTED_BY_CALLBACK;
    curl_multi_remove_handle(multi.get(), handle);
    return result;
}

}  // namespace

int fetch(const Fetch& request, const BodySink& sink, const std::stop_token& stop) {
    static const CURLcode library = curl_global_init(CURL_GLOBAL_DEFAULT);
    const Easy handle(library == CURLE_OK ? curl_easy_init() : nullptr, curl_easy_cleanup);
    if (!handle) return HttpStatus::kFailed;

    Body body{handle.get(), sink, request.maxBytes};
    configure(handle.get(), request, body);
    const CURLcode result = perform(handle.get(), stop);
    // Asked first, because curl reports only a failed write for it.
    if (body.tooLarge) return HttpStatus::kTooLarge;
    if (result == CURLE_OPERATION_TIMEDOUT) return HttpStatus::kTimedOut;
    return result == CURLE_OK ? statusOf(handle.get()) : HttpStatus::kFailed;
}

FetchedText fetchText(const Fetch& request, const std::stop_token& stop) {
    FetchedText text;
    const auto append = [&](std::string_view piece, std::uint64_t) {
        text.body += piece;
        return true;
    };
    text.status = fetch(request, append, stop);
    // A transfer may break off after some pieces have arrived.
    if (text.status != HttpStatus::kOk) text.body.clear();
    return text;
}

}  // namespace salient
