/*
 * Reads the device's details from the native layer and trims or encodes them into the text forms
 * that requests carry.
 */
#include "client/Com/Identity.h"

#include <fmt/format.h>

#include "common/Data/Tool.h"
#include "native/Game.h"

namespace salient {
namespace {

// Six pairs of hex digits and five separators: 12 + 5 = 17.
constexpr size_t kMacLength = 17;

bool needsNoEncoding(char c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '.' || c == '-';
}

}  // namespace

std::string getUUID() {
    return Game::getUUID();
}

std::string getMAC() {
    return Game::getSystemMacAddress().substr(0, kMacLength);
}

std::string getMODEL() {
    // Blanks go first, so none is left to become "+".
    return encodeURI(Tool::StringReomve(Game::getDeviceModel(), ' '));
}

std::string getPlatformType() {
    return Tool::StringReomve(Game::getOSName() + '|' + Game::getOSVersion(), ' ');
}

std::string getOSVersion() {
    return encodeURI(Game::getOSVersion());
}

std::string encodeURI(std::string_view text) {
    std::string encoded;
    for (const char c : text) {
        if (needsNoEncoding(c)) {
            encoded += c;
        } else if (c == ' ') {
            encoded += '+';
        } else {
            // The cast keeps bytes above 127 from turning negative; 0xE4 gives "%E4".
            encoded += fmt::format("%{:02X}", static_cast<unsigned char>(c));
        }
    }
    return encoded;
}

}  // namespace salient
