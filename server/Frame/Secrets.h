#pragma once

#include <string>
#include <string_view>

namespace salient::server {

/// SHA-256, in lower-case hexadecimal.
std::string sha256(std::string_view bytes);

/// 256 bits that nobody can guess, in hexadecimal. Never drawn from the seeded generator.
std::string randomToken();

}  // namespace salient::server
