#pragma once
#include <string>

#include "engine/formats/png.h"

struct SDL_Window;

// Returns the name of the graphics chip; empty if it is unknown.
std::string graphicsChip();

// The window that stands for the phone's screen. It passes its events to input(), screen() and application().
class Window {
 public:
  // Opens the window. If this size does not fit on the display, the window is smaller, with the same shape.
  Window(int width, int height, const std::string& title);
  Window(const Window&) = delete;
  ~Window();

  void setIcon(Pixels);
  // Passes on all touches, keys and window events since the last call. Applies the settings of screen(), such
  // as its size.
  void poll();
  // Whether the window has to be drawn again, for example because it was covered or resized.
  bool needsRedraw = true;
  void* handle() const;  // the X11 window, into which Filament draws

 private:
  SDL_Window* m_window = nullptr;
};
