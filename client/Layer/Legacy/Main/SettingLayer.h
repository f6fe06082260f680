#pragma once

#include "client/Com/Engine.h"

namespace salient {

/// The settings on the older shell.
class SettingLayer : public Layer {
public:
    static std::unique_ptr<Scene> scene();

    SettingLayer();
};

}  // namespace salient
