#include "engine/picture/window.h"

#include <SDL.h>
#include <algorithm>
#include <stdexcept>
#include <utility>

#include "engine/device/application.h"
#include "engine/device/clipboard.h"
#include "engine/device/input.h"
#include "engine/device/screen.h"

// These functions are defined in window_handle.cpp.
void* handleOf(SDL_Window*);
void handleDisplayErrors();
void simulateButtonRelease(SDL_Window*);

namespace {

[[noreturn]] void fail(const char* what) {
  throw std::runtime_error(std::string(what) + ": " + SDL_GetError());
}

Key keyOf(const SDL_Keysym& key) {
  // Keys that open the console, by their position on the keyboard. What is written on them differs between
  // countries.
  constexpr SDL_Scancode console[] = {SDL_SCANCODE_GRAVE, SDL_SCANCODE_BACKSLASH, SDL_SCANCODE_NONUSBACKSLASH,
                                      SDL_SCANCODE_F12};
  if (std::ranges::count(console, key.scancode)) return Key::Console;
  switch (key.sym) {
    case SDLK_ESCAPE:
    case SDLK_AC_BACK: return Key::Back;
    case SDLK_RETURN:
    case SDLK_KP_ENTER: return Key::Enter;
    case SDLK_BACKSPACE: return Key::Backspace;
    case SDLK_LEFT: return Key::Left;
    case SDLK_RIGHT: return Key::Right;
    case SDLK_UP: return Key::Up;
    case SDLK_DOWN: return Key::Down;
    case SDLK_TAB: return Key::Tab;
    case SDLK_SPACE: return Key::Space;
    case SDLK_f: return Key::F;
    case SDLK_x: return Key::X;
    case SDLK_z: return Key::Z;
    default: return Key::Other;
  }
}

// Returns the size, made smaller if the display is too small. `window`: a visible window whose frame has to
// fit, too.
SDL_Point shrunkToFitDisplay(int width, int height, SDL_Window* window = nullptr) {
  SDL_Rect room;
  int top = 0, left = 0, bottom = 0, right = 0;
  if (window) SDL_GetWindowBordersSize(window, &top, &left, &bottom, &right);
  if (SDL_GetDisplayUsableBounds(0, &room) != 0) return {width, height};
  const double fits =
      std::min({1.0, double(room.w - left - right) / width, double(room.h - top - bottom) / height});
  return {int(width * fits), int(height * fits)};
}

// Gives the window the size of the phone's screen, which a script can change.
void resizeToScreen(SDL_Window* window) {
  int width = 0, height = 0;
  SDL_GetWindowSize(window, &width, &height);
  if (width != screen().width || height != screen().height)
    SDL_SetWindowSize(window, screen().width, screen().height);
}

Vector2 mousePosition(int x, int y) { return {float(x) + 0.5f, float(screen().height - y) - 0.5f}; }
FingerAt fingerOf(const SDL_TouchFingerEvent& touch) {
  const Vector2 size{float(screen().width), float(screen().height)};
  return {Vector2{touch.x, 1 - touch.y} * size, touch.fingerId + 1};
}

// Types the text that is in the clipboard, without line breaks and tabs.
void typeClipboardText() {
  char* copied = SDL_GetClipboardText();
  std::string text = copied;
  SDL_free(copied);
  std::erase_if(text, [](unsigned char letter) { return letter < ' '; });
  input().typed(text);
}

// Tells the game that the window was minimised or restored.
void reportMinimised(bool isMinimised) {
  static bool wasMinimised = false;
  // Ignore repeated reports: SDL also reports a window as restored when it is no longer maximised.
  if (std::exchange(wasMinimised, isMinimised) != isMinimised) application().paused(isMinimised);
}

void windowEvent(const SDL_WindowEvent& event) {
  switch (event.event) {
    case SDL_WINDOWEVENT_SIZE_CHANGED: screen().resize(event.data1, event.data2); break;
    case SDL_WINDOWEVENT_MINIMIZED:
      reportMinimised(true);
      simulateButtonRelease(SDL_GetWindowFromID(event.windowID));
      break;
    case SDL_WINDOWEVENT_RESTORED: reportMinimised(false); break;
    case SDL_WINDOWEVENT_FOCUS_GAINED: application().focused(true); break;
    case SDL_WINDOWEVENT_FOCUS_LOST: application().focused(false); break;
    default: break;
  }
}
}  // namespace

Window::Window(int width, int height, const std::string& title) {
  // Filament draws only into X11 windows. Wayland can show these, too.
  SDL_SetHint(SDL_HINT_VIDEODRIVER, "x11");
  SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");  // touches are not reported as mouse clicks, too
  // Leave the desktop's compositor on. Without it, other windows lose their shadows.
  SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0)
    fail("there is no display (start the game with ./play, or with --headless)");
  handleDisplayErrors();
  copyToClipboard = [](const std::string& text) { SDL_SetClipboardText(text.c_str()); };
  const SDL_Point bare = shrunkToFitDisplay(width, height);
  m_window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, bare.x, bare.y,
                              SDL_WINDOW_RESIZABLE);
  if (!m_window) fail("cannot open a window");
  SDL_PumpEvents();
  // Read the size again, because some displays choose it themselves.
  SDL_GetWindowSize(m_window, &width, &height);
  const SDL_Point framed = shrunkToFitDisplay(width, height, m_window);
  screen().resize(framed.x, framed.y);
}

Window::~Window() {
  copyToClipboard = [](const std::string&) {};
  if (m_window) SDL_DestroyWindow(m_window);
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void* Window::handle() const { return handleOf(m_window); }

void Window::setIcon(Pixels icon) {
  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(icon.rgba.data(), icon.width, icon.height, 32,
                                                            icon.width * 4, SDL_PIXELFORMAT_RGBA32);
  SDL_SetWindowIcon(m_window, surface);
  SDL_FreeSurface(surface);
}

void Window::poll() {
  if (screen().mustStayOn.on() == (SDL_IsScreenSaverEnabled() == SDL_TRUE)) {
    if (screen().mustStayOn.on())
      SDL_DisableScreenSaver();
    else
      SDL_EnableScreenSaver();
  }
  resizeToScreen(m_window);
  SDL_Event event;
  while (SDL_PollEvent(&event)) {
    switch (event.type) {
      case SDL_QUIT: application().quit(); break;
      case SDL_WINDOWEVENT:
        needsRedraw = true;
        windowEvent(event.window);
        break;
      case SDL_FINGERDOWN: input().pressed(fingerOf(event.tfinger)); break;
      case SDL_FINGERMOTION: input().moved(fingerOf(event.tfinger)); break;
      case SDL_FINGERUP: input().released(fingerOf(event.tfinger)); break;
      case SDL_MOUSEBUTTONDOWN:
        if (event.button.button == SDL_BUTTON_LEFT)
          input().pressed(mousePosition(event.button.x, event.button.y));
        break;
      case SDL_MOUSEBUTTONUP:
        if (event.button.button == SDL_BUTTON_LEFT)
          input().released(mousePosition(event.button.x, event.button.y));
        break;
      case SDL_MOUSEMOTION:
        if (event.motion.state & SDL_BUTTON_LMASK)
          input().moved(mousePosition(event.motion.x, event.motion.y));
        break;
      case SDL_MOUSEWHEEL:
        input().wheelTurned(mousePosition(event.wheel.mouseX, event.wheel.mouseY),
                            {float(-event.wheel.x), float(-event.wheel.y)});
        break;
      case SDL_KEYDOWN:
        if (event.key.keysym.sym == SDLK_v && event.key.keysym.mod & KMOD_CTRL) typeClipboardText();
        input().keyDown(keyOf(event.key.keysym));
        break;
      case SDL_KEYUP: input().keyUp(keyOf(event.key.keysym)); break;
      case SDL_TEXTINPUT: input().typed(std::string(event.text.text)); break;
      default: break;
    }
  }
}
