#pragma once

// The engine's everyday names, for the whole client. The rest are written in full: `engine::Sprite`.

#include "engine/Scene/Director.h"

namespace engine::ui {}
namespace engine::transition {}

namespace salient {

namespace act = engine::act;
namespace Anchor = engine::Anchor;
namespace transition = engine::transition;
namespace ui = engine::ui;

using engine::Action;
using engine::Color;
using engine::Director;
using engine::Ease;
using engine::Layer;
using engine::Node;
using engine::Owner;
using engine::Rect;
using engine::Ref;
using engine::Scene;
using engine::Size;
using engine::Subscription;
using engine::TimeBase;
using engine::Touch;
using engine::Vec2;

}  // namespace salient
