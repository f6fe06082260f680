#pragma once

#include <string>
#include <vector>

#include "client/Com/Engine.h"

namespace salient {

/// The paths of sprite sheets' plists.
using SheetList = std::vector<std::string>;

/// The plain shell, on which the others build: a scene that has loaded its screen's sheets and shows tap ripples.
class NewScene : public Scene {
public:
    explicit NewScene(const SheetList& uifiles = {}) : NewScene(uifiles, true) {}

protected:
    NewScene(const SheetList& uifiles, bool hasRipples);

    /// Starts the menus' music, unless some music is playing.
    static void playMenuMusic();
};

}  // namespace salient
