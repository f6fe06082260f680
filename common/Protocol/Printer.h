#pragma once

#include <string>
#include <string_view>

#include "base/Json.h"

// Texts for the log. None of them ever shows a login token or a session id.
namespace salient {

/// A record, an entry a line, indented by four blanks a level, texts quoted.
std::string printRecord(const base::Json& record);

/// A URL with the values of its secret query keys hidden.
std::string printUrl(std::string_view url);

}  // namespace salient
