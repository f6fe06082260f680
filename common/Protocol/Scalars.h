#pragma once

#include "base/Json.h"
#include "common/Protocol/Shape.h"

// What the two encodings share.
namespace salient::reflect {

/// A scalar as JSON of its own kind; an id is text.
base::Json writeScalar(Value value);

/// Reads a scalar from whatever spells it. False if `json` does not, or if it is out of the type's range.
bool readScalar(const base::Json& json, Value value);

}  // namespace salient::reflect
