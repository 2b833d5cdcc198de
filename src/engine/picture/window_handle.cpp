// Alone in its file: X11 has a Window and a Screen of its own.
#include <SDL.h>
#include <SDL_syswm.h>
#include <stdexcept>

void* handleOf(SDL_Window* window) {
  SDL_SysWMinfo info;
  SDL_VERSION(&info.version);
  if (!SDL_GetWindowWMInfo(window, &info)) throw std::runtime_error(SDL_GetError());
  return reinterpret_cast<void*>(info.info.x11.window);
}
