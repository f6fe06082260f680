/*
 * Sends log lines to standard error, to a list in memory, or to both, each under its own switch.
 * The log template asks isLogEnabled first, so with both switches off a line is not even
 * formatted. A LogRecord turns the list on while it lives, and a mutex guards the list as threads
 * add lines.
 */
#include "base/Log.h"

#include <atomic>
#include <mutex>

#include "base/Clock.h"
#include "base/Error.h"
#include "base/LogRecord.h"
#include "base/TimeStamp.h"

namespace base {
namespace {

std::atomic<bool> logEnabled = false;
std::atomic<bool> isRecording = false;
std::mutex recordMutex;
std::vector<std::string> recorded;

}  // namespace

std::string timeStamp() {
    const Clock::LocalTime time = Clock::toLocal(Clock::now());
    return fmt::format("{}-{:02}-{:02} {:02}:{:02}:{:02}", time.year, time.month, time.day, time.hour, time.minute,
                       time.second);
}

void setLogEnabled(bool enabled) {
    logEnabled = enabled;
}

bool isLogEnabled() {
    return logEnabled || isRecording;
}

void detail::log(fmt::string_view format, fmt::format_args args) {
    const std::string line = fmt::vformat(format, args);
    if (logEnabled) std::fputs(fmt::format("{} {}\n", timeStamp(), line).c_str(), stderr);
    if (!isRecording) return;
    const std::lock_guard lock(recordMutex);
    recorded.push_back(line);
}

LogRecord::LogRecord() {
    // The list is shared by the whole program, so a second record would wipe the lines of the
    // first.
    require(!isRecording, "the log is being recorded already");
    recorded.clear();
    isRecording = true;
}

// A record may end with the program, when the lines are gone already.
LogRecord::~LogRecord() {
    isRecording = false;
}

std::vector<std::string> LogRecord::lines() const {
    const std::lock_guard lock(recordMutex);
    // Returns a copy made under the lock, since other threads may go on adding lines.
    return recorded;
}

}  // namespace base
