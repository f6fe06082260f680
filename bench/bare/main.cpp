// A window that shows one black frame and ends: what the game's launch time and memory are compared with.

#include <GLES2/gl2.h>
#include <SDL.h>

#include "engine/Host/Surface.h"

int main() {
    const engine::Surface surface({.title = "Bare window"}, engine::Surface::Display::System);
    glClear(GL_COLOR_BUFFER_BIT);
    SDL_GL_SwapWindow(surface.window());
}
