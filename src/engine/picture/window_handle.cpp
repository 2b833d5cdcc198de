// Alone in its file: X11 has a Window and a Screen of its own.
#include <SDL.h>
#include <SDL_syswm.h>
#include <cstdio>
#include <cstdlib>
#include <stdexcept>
#include <unistd.h>

namespace {
auto handlesOf(SDL_Window* window) {
  SDL_SysWMinfo info;
  SDL_VERSION(&info.version);
  if (!SDL_GetWindowWMInfo(window, &info)) throw std::runtime_error(SDL_GetError());
  return info.info.x11;
}
}  // namespace

void* handleOf(SDL_Window* window) { return reinterpret_cast<void*>(handlesOf(window).window); }

// X11 would end the program in both cases, from whichever thread asked, while the others go on.
void outliveTheDisplay() {
  XSetErrorHandler([](Display*, XErrorEvent*) { return 0; });  // who was refused something has got nothing
  static const int errors = dup(STDERR_FILENO);                // heard also while libraries are hushed
  XSetIOErrorHandler([](Display*) -> int {
    dprintf(errors, "The game has ended: its display is gone\n");
    std::_Exit(1);
  });
}

// To a window that is put away nobody tells that the button was released: its next press would not count.
void releaseButton(SDL_Window* window) {
  const auto handles = handlesOf(window);
  XEvent release{};
  release.xbutton.type = ButtonRelease;
  release.xbutton.window = handles.window;
  release.xbutton.button = Button1;
  XSendEvent(handles.display, handles.window, False, ButtonReleaseMask, &release);
}
