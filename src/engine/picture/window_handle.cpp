// Alone in its file: X11 has a Window and a Screen of its own.
#include <GL/glx.h>
#include <GL/glxext.h>
#include <SDL.h>
#include <SDL_syswm.h>
#include <cstdio>
#include <cstdlib>
#include <dlfcn.h>
#include <stdexcept>
#include <string>
#include <string_view>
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

// The graphics driver is asked on a line of its own, and loaded as it is to be anyway. Not every one answers.
std::string graphicsChip() {
  using namespace std::literals;
  void* const driver = dlopen("libGL.so.1", RTLD_LAZY);
  Display* const display = XOpenDisplay(nullptr);  // stays: behind the last who leaves some begin anew
  if (!driver || !display) return "";
  const auto extensions =
      reinterpret_cast<decltype(&glXQueryExtensionsString)>(dlsym(driver, "glXQueryExtensionsString"));
  const auto find = reinterpret_cast<decltype(&glXGetProcAddressARB)>(dlsym(driver, "glXGetProcAddressARB"));
  if (!extensions || !find) return "";
  const int screen = DefaultScreen(display);
  const char* known = extensions(display, screen);
  if (!known || std::string_view(known).find("GLX_MESA_query_renderer"sv) == std::string_view::npos)
    return "";
  const auto ask = reinterpret_cast<PFNGLXQUERYRENDERERSTRINGMESAPROC>(
      find(reinterpret_cast<const GLubyte*>("glXQueryRendererStringMESA")));
  const char* chip = ask ? ask(display, screen, 0, GLX_RENDERER_DEVICE_ID_MESA) : nullptr;
  return chip ? chip : "";
}
