#pragma once

#include "engine/Render/Bitmap.h"

namespace engine {

class Director;
class Renderer;

/// Pictures without a window or a display. OpenGL is started for the first picture, so until then it costs nothing.
namespace Offscreen {

/// The director's visible rectangle as it is now, stretched over so many pixels. See `Bitmap::savePng`.
Bitmap capture(Director& director, PixelSize size);
/// A finished record, likewise.
Bitmap capture(const Renderer& picture, PixelSize size);
/// Draws as a window would and, like a window, reads nothing back: for measuring.
void show(Director& director, PixelSize size);

}  // namespace Offscreen
}  // namespace engine
