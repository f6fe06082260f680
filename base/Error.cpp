/*
 * Builds errors that carry their stack, and records reported ones in memory, on standard error and
 * in an optional log file. Both detail::report and reportCurrentException end in record, which
 * holds one mutex while it counts, keeps and writes. takeReports empties the kept list, and
 * because the flood limit is measured by that list, it also ends a flood.
 */
#include "base/Error.h"

#include <atomic>
#include <boost/stacktrace.hpp>
#include <chrono>
#include <fstream>
#include <mutex>

#include "base/TimeStamp.h"

namespace base {
namespace {

constexpr std::size_t kMaxFrames = 24;
/// An error that repeats every frame must not fill the memory or the disk: only so many are kept, and from then on one
/// is written now and then.
constexpr std::size_t kMaxReports = 200;
constexpr std::chrono::seconds kPauseInAFlood{10};

struct Reports {
    std::mutex mutex;
    std::vector<std::string> messages;
    std::filesystem::path logFile;
    std::atomic<int> quiet = 0;
    std::chrono::steady_clock::time_point lastReport;
};

// Built on first use, so that an error reported while other globals are still being set up finds
// it ready.
Reports& reports() {
    static Reports instance;
    return instance;
}

void record(const std::exception& exception) {
    Reports& state = reports();
    const std::scoped_lock lock(state.mutex);
    const auto now = std::chrono::steady_clock::now();
    const bool isFlood = state.messages.size() >= kMaxReports;
    // With 200 messages kept, a report 3 seconds after the last accepted one is dropped; one 10
    // seconds after it is written, but not kept.
    if (isFlood && now - state.lastReport < kPauseInAFlood) return;
    state.lastReport = now;
    if (!isFlood) state.messages.emplace_back(exception.what());
    // Comes after the message is kept, so that quiet reports still reach takeReports.
    if (state.quiet > 0) return;

    // Other exceptions carry no stack, so their trace is left empty.
    const auto* error = dynamic_cast<const Error*>(&exception);
    const std::string text =
        fmt::format("{} error: {}\n{}", timeStamp(), exception.what(), error ? error->trace() : "");
    std::fputs(text.c_str(), stderr);
    if (!state.logFile.empty()) std::ofstream(state.logFile, std::ios::app) << text;
}

}  // namespace

struct Error::Stack {
    // Leaves out the innermost frame, which belongs to making the error itself.
    boost::stacktrace::stacktrace frames{1, kMaxFrames};
};

// Copies of the exception share one stack, so copying it does not copy the frames.
Error::Error(const std::string& message) : std::runtime_error(message), stack_(std::make_shared<Stack>()) {}

std::string Error::trace() const {
    constexpr std::size_t kMaxLine = 200;
    // One call for the whole stack: each call reads the program's line tables anew.
    std::istringstream lines(boost::stacktrace::to_string(stack_->frames));
    std::string text;
    for (std::string line; std::getline(lines, line);) {
        const bool plumbing =
            line.find(" at /usr/include/") != std::string::npos || line.find("base/Error.") != std::string::npos;
        if (!plumbing) text += fmt::format("  {}\n", line.substr(0, kMaxLine));
    }
    return text;
}

void detail::fail(fmt::string_view format, fmt::format_args args) {
    throw Error(fmt::vformat(format, args));
}

void detail::report(fmt::string_view format, fmt::format_args args) {
    record(Error(fmt::vformat(format, args)));
}

void reportCurrentException() noexcept {
    try {
        // Throws the exception being handled once more to learn its type. Outside a catch block
        // there is none, and this would end the program.
        throw;
    } catch (const std::exception& exception) {
        record(exception);
    } catch (...) {
        record(Error("unknown exception"));
    }
}

void setErrorLog(const std::filesystem::path& file) {
    const std::scoped_lock lock(reports().mutex);
    reports().logFile = file;
}

std::vector<std::string> takeReports() {
    const std::scoped_lock lock(reports().mutex);
    return std::exchange(reports().messages, {});
}

QuietReports::QuietReports() {
    // A count and not a flag, so that writing resumes only when the last of several overlapping
    // objects is gone.
    ++reports().quiet;
}

QuietReports::~QuietReports() {
    --reports().quiet;
}

}  // namespace base
