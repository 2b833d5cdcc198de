#pragma once
#include <string>

#include "engine/formats/png.h"

struct SDL_Window;

std::string graphicsChip();  // as its driver calls it, if it says so

// The window that stands for the phone's screen. What fingers and keys do in it reaches the game through
// input(), its size through screen(), putting it away and closing it through application().
class Window {
 public:
  Window(int width, int height,
         const std::string& title);  // smaller, in the same shape, if the display is too small
  Window(const Window&) = delete;
  ~Window();

  void setIcon(Pixels);
  void poll();              // passes on what has happened since the last call
  bool needsRedraw = true;  // something lay over it, or it has another size: it has to be drawn again
  void* handle() const;     // the display system's own, to draw into

 private:
  SDL_Window* m_window = nullptr;
};
