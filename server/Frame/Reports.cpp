#include "server/Frame/Reports.h"

#include <set>

namespace salient::server {
namespace {

/// Filled before main and only read afterwards.
auto& reportTypes() {
    static std::set<PackType> types;
    return types;
}

}  // namespace

ReportType::ReportType(PackType type) {
    reportTypes().insert(type);
}

bool ReportType::includes(PackType type) {
    return reportTypes().contains(type);
}

}  // namespace salient::server
