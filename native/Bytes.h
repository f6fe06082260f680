#pragma once

#include <span>
#include <string>
#include <string_view>

/// Small helpers between texts and libsodium's bytes.
namespace salient::bytes {

/// Makes libsodium ready; any number of calls from any thread are fine.
void prepareSodium();

inline const unsigned char* of(std::string_view text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}

inline unsigned char* of(std::string& text) {
    return reinterpret_cast<unsigned char*>(text.data());
}

/// Two lower-case hexadecimal digits a byte.
std::string hex(std::span<const unsigned char> data);

}  // namespace salient::bytes
