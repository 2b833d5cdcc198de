#pragma once
#include <filesystem>
#include <memory>
#include <string>

#include "engine/formats/png.h"
#include "engine/scene/component.h"

class Sheet;

// Shows the scene in a window: the world as its cameras see it, and the screens over it. Whoever wants a
// window adds this to the scene's root; without it everything else runs the same.
class Picture : public Component {
 public:
  Picture(int width, int height, const std::string& title);
  ~Picture() override;

  void setIcon(std::string_view sprite);        // where the desktop lists its windows
  void poll();                                  // at a frame's start: touches, keys, size, pause, end
  void present() override;                      // draws the frame
  std::shared_ptr<const Sheet> still();         // what is to be seen now, for an image
  Pixels pixels();                              // the same for whoever counts its pixels
  bool isComplete() const;                      // no image is still being read
  void save(const std::filesystem::path& png);  // the same as fine as can be

 private:
  struct Parts;
  std::unique_ptr<Parts> m_parts;
};
