#pragma once
#include <filesystem>
#include <memory>
#include <string>

#include "engine/formats/png.h"
#include "engine/scene/component.h"

class Sheet;

// Shows the world and the screens in a window. The scene's root has this component, unless the game runs
// without a window.
class Picture : public Component {
 public:
  Picture(int width, int height, const std::string& title);
  ~Picture() override;

  void setWindowIcon(std::string_view sprite);
  void pollWindowEvents();  // also reads touches and keys; call it before each frame, also in the background
  void present() override;  // draws the frame in the window; can skip a frame, such as one without changes
  std::shared_ptr<const Sheet> capture();  // draws what is visible now into a new sheet, for an Image to show
  // Draws the current frame and returns its pixels; with best quality even where the machine is too slow for
  // it.
  Pixels drawToPixels(bool bestQuality = false);
  // Returns false while a transition should wait for the new screen and its images.
  bool isFrameComplete() const;
  void save(const std::filesystem::path& png);  // draws the current frame with antialiasing, and saves it

 private:
  struct Parts;
  std::unique_ptr<Parts> m_parts;
};
