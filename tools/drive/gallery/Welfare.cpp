// The activity window and its panels, and the special events.

#include "client/Com/Routes/Welfare.h"
#include "tools/drive/Driver.h"
#include "tools/drive/Gallery.h"

namespace drive {
namespace {

using namespace salient;

const Exhibit window{"ActivityWindow", "veteran", [](Driver&) { Routes::openActivityWindow(); }};

}  // namespace
}  // namespace drive
