#include <cmath>

#include "base/Error.h"
#include "client/Widget/Geometry.h"
#include "tools/drive/Probe.h"
#include "tools/drive/Target.h"

namespace drive {
namespace {

using namespace salient;

/// How many points to the right of the centre the town has been dragged.
const Probe townShift{"townShift", [](auto&&...) {
                          const std::vector<Node*> ground = findTarget("CurrentLayer");
                          base::require(!ground.empty(), "the town is not on show");
                          return std::lround(ground.front()->x() - VisibleRect::center().x);
                      }};

}  // namespace
}  // namespace drive
