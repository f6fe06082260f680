#pragma once

#include <string>
#include <vector>

#include "client/Test/TemplateScene.h"

namespace salient {

/// A scene that has its own sprite sheets loaded for as long as it shows.
class TestNewScene : public Scene {
public:
    explicit TestNewScene(std::vector<std::string> uifiles = {});

protected:
    void onExit() override;

private:
    std::vector<std::string> uifiles_;
};

/// One without sheets of its own.
class TestNewSceneTwo : public TemplateScene {};

}  // namespace salient
