#pragma once

#include <string>
#include <string_view>

// The device's identity in the forms that the servers expect.
namespace salient {

std::string getUUID();
/// At most 17 characters.
std::string getMAC();
/// Without blanks, and encoded for a URL.
std::string getMODEL();
/// The system's name and version joined by "|", without blanks.
std::string getPlatformType();
/// Encoded for a URL.
std::string getOSVersion();

/// `text` as a value of a query: a blank becomes "+", and any byte but a letter, a digit, "." or "-" becomes "%XX".
std::string encodeURI(std::string_view text);

}  // namespace salient
