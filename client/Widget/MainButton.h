#pragma once

#include "client/Com/Engine.h"

namespace engine {
class Label;
namespace ui {
class Button;
}
}  // namespace engine

// The button that a popup is for.
namespace salient::MainButton {

struct CaptionColors {
    Color ink;  ///< while it can be used; a light rim lifts it off the brass
    Color grey;
};

/// Lights the button and lets it take touches, or greys it.
void setUsable(ui::Button& button, engine::Label& caption, bool usable, const CaptionColors& colors);

}  // namespace salient::MainButton
