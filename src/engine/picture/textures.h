#pragma once
#include <map>
#include <memory>

#include "engine/picture/drawing.h"

class Sheet;

// The sheets that images are cut from, each in the graphics card once, whether screens or the world show it.
class Textures {
 public:
  explicit Textures(Drawing& drawing) : m_drawing(drawing) {}
  ~Textures();

  filament::Texture* find(const Sheet&, bool wait);  // none while its pixels are still being read
  void dropDead();  // takes those out whose sheets are gone; nobody may draw from them any more

 private:
  struct Uploaded {
    filament::Texture* texture;
    std::weak_ptr<const void> sheet;
  };
  Drawing& m_drawing;
  std::map<unsigned, Uploaded> m_all;  // by sheet
};
