#pragma once

#include "common/Protocol/Basepack.h"

namespace salient::server {

/// Marks a request as a report, which the client repeats until it is answered. A repeated one is answered as the first
/// was, and changes nothing.
///
///     const ReportType stageReport{GuanKaFinishRequest::kType};
struct ReportType {
    explicit ReportType(PackType type);
    static bool includes(PackType type);
};

}  // namespace salient::server
