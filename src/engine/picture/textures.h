#pragma once
#include <map>
#include <memory>
#include <vector>

#include "engine/picture/drawing.h"

class Sheet;

// The sheets that images are cut from, each in the graphics card once, whether screens or the world show it.
class TextureCache {
 public:
  explicit TextureCache(Drawing& drawing) : m_drawing(drawing) {}
  ~TextureCache();

  // None while its pixels are still being read. When the quality changes, the old ones serve meanwhile.
  filament::Texture* find(const Sheet&, bool wait);
  bool has(const Sheet&);  // whoever asks is about to draw from it
  bool isCurrent(const Sheet&) const;
  void add(const Sheet&, filament::Texture*);  // one that was drawn there
  // Takes those out whose sheets are gone, or that nobody has asked for since then, as if their files had
  // never been read: nobody may draw from them any more.
  void dropUnseen(double now, double since);

 private:
  struct Uploaded {
    filament::Texture* texture;
    std::weak_ptr<const Sheet> sheet;
    float share;          // of the pixels in its file; 0 if it has none
    bool isAsked = true;  // for since the last look for what is unseen
    double seen = 0;
    bool isCurrent() const;
  };
  Drawing& m_drawing;
  std::map<unsigned, Uploaded> m_all;          // by sheet
  std::vector<filament::Texture*> m_replaced;  // may still be drawn from
};
