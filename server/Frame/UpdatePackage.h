#pragma once

#include <map>
#include <string>

namespace salient::server {

/// The bytes of a zip archive of files, given by path and content.
std::string makeUpdatePackage(const std::map<std::string, std::string>& files);

}  // namespace salient::server
