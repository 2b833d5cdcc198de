#pragma once
#include <string>

#include "engine/formats/png.h"

struct SDL_Window;

// Returns the name of the graphics chip; empty if it is unknown.
std::string graphicsChip();

// The window that stands for the phone's screen.
class Window {
 public:
  // Opens a window of this size, or a smaller one if the display is too small.
  Window(int width, int height, const std::string& title);
  Window(const Window&) = delete;
  ~Window();

  void setIcon(Pixels);
  void poll();              // gives the game all touches, keys and window events since the last call
  bool needsRedraw = true;  // set by window events, for example after the window was covered
  void* handle() const;     // the X11 window, into which Filament draws

 private:
  SDL_Window* m_window = nullptr;
};
