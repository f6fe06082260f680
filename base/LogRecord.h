#pragma once

#include <string>
#include <vector>

namespace base {

/// Keeps the lines that are logged while it lives, without their time, whether or not the log is on. There is one at a
/// time.
class LogRecord {
public:
    LogRecord();
    ~LogRecord();
    LogRecord(const LogRecord&) = delete;
    LogRecord& operator=(const LogRecord&) = delete;

    std::vector<std::string> lines() const;
};

}  // namespace base
