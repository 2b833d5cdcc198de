#pragma once
#include <filesystem>
#include <memory>
#include <string>

#include "engine/scene/component.h"

class Drawing;
class Window;

// Shows the scene in a window: the world, and the screens over it. Whoever wants a window adds this to the scene's root;
// without it everything else runs the same.
class Picture : public Component {
 public:
  Picture(int width, int height, const std::string& title);
  ~Picture();

  void poll();                                // at a frame's start: touches, keys, size, pause, end
  void present() override;                    // draws the frame
  void save(const std::filesystem::path& png);  // what is on the screen now

 private:
  std::unique_ptr<Window> m_window;
  std::unique_ptr<Drawing> m_drawing;
};
