/*
 * Formats records and URLs for the log and masks the values of secret keys. printEntries and
 * printEntry call each other to descend through nested arrays and objects, appending to one shared
 * string, while the URL path splits the query itself and shares only the key check.
 */
#include "common/Protocol/Printer.h"

#include <fmt/format.h>

#include <algorithm>

namespace salient {
namespace {

constexpr int kIndent = 4;
constexpr std::string_view kHidden = "***";

/// The token services answer with the token in `msg`, one-key login takes the device id as the credential, and who
/// knows an order's `extraInfo` can have it paid.
bool isSecret(std::string_view key) {
    // Keys are compared whole and by case, at each depth.
    constexpr std::string_view kSecrets[] = {"token", "sid", "msg", "imei", "extraInfo"};
    return std::ranges::find(kSecrets, key) != std::end(kSecrets);
}

void printEntries(std::string& out, const base::Json& record, int depth);

void printEntry(std::string& out, std::string_view key, const base::Json& value, int depth) {
    out += fmt::format("{:{}}{} = ", "", depth * kIndent, key);
    // Tested before the value's kind, so a list or an object under a secret key is hidden as a
    // whole.
    if (isSecret(key)) {
        out += kHidden;
    } else if (value.isArray() || value.isObject()) {
        out += "{\n";
        printEntries(out, value, depth + 1);
        out += fmt::format("{:{}}}}", "", depth * kIndent);
    } else {
        out += value.dump();
    }
    out += '\n';
}

void printEntries(std::string& out, const base::Json& record, int depth) {
    if (record.isArray()) {
        // Elements have no key and are numbered from 1.
        for (std::size_t i = 0; i < record.size(); ++i) printEntry(out, std::to_string(i + 1), record.at(i), depth);
    } else {
        for (const auto& [key, value] : record.members()) printEntry(out, key, value, depth);
    }
}

}  // namespace

std::string printRecord(const base::Json& record) {
    if (!record.isArray() && !record.isObject()) return record.dump() + '\n';
    std::string out;
    printEntries(out, record, 0);
    return out;
}

std::string printUrl(std::string_view url) {
    std::string out;
    while (!url.empty()) {
        const std::string_view part = url.substr(0, url.find_first_of("?&"));
        const std::string_view key = part.substr(0, part.find('='));
        out += isSecret(key) ? fmt::format("{}={}", key, kHidden) : std::string(part);
        // Copies the separator; at the end of the URL this is an empty piece.
        out += url.substr(part.size(), 1);
        // The last part has no separator, and removing more than is left would be undefined. For
        // "a?sid=5&x=1" the parts are "a", "sid=5" and "x=1", giving "a?sid=***&x=1".
        url.remove_prefix(std::min(part.size() + 1, url.size()));
    }
    return out;
}

}  // namespace salient
