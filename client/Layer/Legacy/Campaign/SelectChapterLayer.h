#pragma once

#include "client/Com/Engine.h"

namespace salient {

/// The older entry to the campaign: a carousel of the big chapters.
class SelectChapterLayer : public Layer {
public:
    SelectChapterLayer();
};

}  // namespace salient
