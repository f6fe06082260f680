#pragma once

#include "base/Json.h"
#include "tools/bake/skeleton/Sources.h"

namespace bake {

/// Turns a source into the form that the engine plays, in which nothing is left to work out: bones follow their
/// parents, copies are bones of their own, and every track moves one number of the pose through absolute values.
/// Throws an error that names the file and the skeleton at fault.
base::Json compileSkeleton(const SkeletonSource& source);

/// The same without the motion, which is nearly all the work: enough to check images, parts, animations and events.
base::Json outlineSkeleton(SkeletonSource source);

}  // namespace bake
