#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>

namespace salient {

/// The most that a frame may carry, in bytes.
inline constexpr std::size_t kMaxFramePayload = 4 << 20;
/// The most that a request may. Anybody can send one, and the server reads it whole before it knows who.
inline constexpr std::size_t kMaxRequestPayload = 64 << 10;

/// A frame: the payload's length in four bytes, big-endian, then the payload. Throws if that is too long.
std::string encodeFrame(std::string_view payload);

/// Cuts a stream of bytes into frames, however the socket split or joined them.
class FrameReader {
public:
    explicit FrameReader(std::size_t maxPayload = kMaxFramePayload) : maxPayload_(maxPayload) {}

    void feed(std::string_view bytes);
    /// The payload of the next whole frame; nothing while there is none.
    std::optional<std::string> next();
    /// `next` met an oversized frame. The stream cannot be followed past it and has to be closed.
    bool isBroken() const { return isBroken_; }
    /// Part of a frame is waiting for the rest.
    bool isMidFrame() const { return buffer_.size() > consumed_; }

private:
    std::size_t maxPayload_;
    std::string buffer_;
    std::size_t consumed_ = 0;
    bool isBroken_ = false;
};

}  // namespace salient
