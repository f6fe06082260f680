#include "base/Log.h"

#include <atomic>
#include <mutex>

#include "base/Error.h"
#include "base/LogRecord.h"

namespace base {
namespace {

std::atomic<bool> logEnabled = false;
std::atomic<bool> isRecording = false;
std::mutex recordMutex;
std::vector<std::string> recorded;

}  // namespace

void setLogEnabled(bool enabled) {
    logEnabled = enabled;
}

bool isLogEnabled() {
    return logEnabled || isRecording;
}

void detail::log(fmt::string_view format, fmt::format_args args) {
    const std::string line = fmt::vformat(format, args);
    if (logEnabled) std::fputs((line + '\n').c_str(), stderr);
    if (!isRecording) return;
    const std::lock_guard lock(recordMutex);
    recorded.push_back(line);
}

LogRecord::LogRecord() {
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
    return recorded;
}

}  // namespace base
