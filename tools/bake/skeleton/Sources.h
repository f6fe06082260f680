#pragma once

#include <map>
#include <string>
#include <vector>

#include "base/Json.h"
#include "tools/bake/Sources.h"

namespace bake {

/// A skeleton as its author wrote it, once inheritance, parameters and families have been worked out.
struct SkeletonSource {
    std::string name;
    std::string file;
    base::Json body;
};

/// Gathers the definitions of all source files, since any may extend any other. See docs/skeletons.md.
class SkeletonSources {
public:
    /// All of content/skeletons.
    static SkeletonSources of(const Sources& content);

    /// Takes in one file's definitions. Throws if a name is taken.
    void add(const std::string& file, const base::Json& definitions);

    /// Every skeleton to be baked. Throws an error that names the file and the skeleton at fault.
    std::vector<SkeletonSource> expand() const;

private:
    base::Json inherited(const std::string& name, int depth) const;

    std::map<std::string, SkeletonSource> definitions_;
};

}  // namespace bake
