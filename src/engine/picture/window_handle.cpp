// This is a file of its own because X11 also has types called Window and Screen.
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

// Sets the functions that X11 calls for errors.
void handleDisplayErrors() {
  // Do not end the program when the display refuses a request: the caller sees that there is no result.
  XSetErrorHandler([](Display*, XErrorEvent*) { return 0; });
  // A copy of the error output, which works even while SilencedTerminal hides all output.
  static const int errors = dup(STDERR_FILENO);
  // Without this function, X11 would call exit(), which destroys objects that other threads still use.
  XSetIOErrorHandler([](Display*) -> int {
    dprintf(errors, "The game has ended: its display is gone\n");
    std::_Exit(1);
  });
}

// Tells a minimised window that the mouse button was released. X11 does not, and SDL would ignore the next
// press.
void simulateButtonRelease(SDL_Window* window) {
  const auto handles = handlesOf(window);
  XEvent release{};
  release.xbutton.type = ButtonRelease;
  release.xbutton.window = handles.window;
  release.xbutton.button = Button1;
  XSendEvent(handles.display, handles.window, False, ButtonReleaseMask, &release);
}

// Returns the name of the graphics chip; empty if it is unknown.
std::string graphicsChip() {
  using namespace std::literals;
  // Load the graphics driver, which knows the chip's name. Loading it here costs no extra time: the game
  // needs the driver anyway.
  void* const driver = dlopen("libGL.so.1", RTLD_LAZY);
  // This connection is never closed: some displays reset themselves when the last connection ends.
  Display* const display = XOpenDisplay(nullptr);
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
