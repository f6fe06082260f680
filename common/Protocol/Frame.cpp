/*
 * Prefixes payloads with their length and splits them out again; one feed can complete several
 * frames, so call next until it returns nothing.
 */
#include "common/Protocol/Frame.h"

#include <utility>

#include "base/Error.h"

namespace salient {
namespace {

constexpr std::size_t kLengthSize = 4;

}  // namespace

std::string encodeFrame(std::string_view payload) {
    base::require(payload.size() <= kMaxFramePayload, "a frame cannot carry {} bytes", payload.size());
    std::string frame;
    frame.reserve(kLengthSize + payload.size());
    // A payload of 300 bytes starts with 0, 0, 1, 44.
    for (const int shift : {24, 16, 8, 0}) frame += static_cast<char>(payload.size() >> shift);
    frame += payload;
    return frame;
}

void FrameReader::feed(std::string_view bytes) {
    if (isBroken_) return;
    // Spent frames go here, not in next, so the remainder moves once per feed.
    buffer_.erase(0, std::exchange(consumed_, 0));
    buffer_ += bytes;
}

std::optional<std::string> FrameReader::next() {
    const std::string_view rest = std::string_view(buffer_).substr(consumed_);
    if (rest.size() < kLengthSize) return std::nullopt;
    std::size_t length = 0;
    // Without the cast, bytes from 0x80 up could sign-extend and corrupt the length.
    for (const char byte : rest.substr(0, kLengthSize)) length = length << 8 | static_cast<unsigned char>(byte);
    // Judged by the length alone, before the payload arrives.
    isBroken_ = length > maxPayload_;
    if (isBroken_ || rest.size() - kLengthSize < length) return std::nullopt;
    consumed_ += kLengthSize + length;
    return std::string(rest.substr(kLengthSize, length));
}

}  // namespace salient
