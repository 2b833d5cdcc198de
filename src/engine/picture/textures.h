#pragma once
#include <map>
#include <memory>
#include <vector>

#include "engine/picture/drawing.h"

class Sheet;

// Holds the textures from which images are drawn, on screens and in the world.
class TextureCache {
 public:
  explicit TextureCache(Drawing& drawing) : m_drawing(drawing) {}
  ~TextureCache();

  // Returns the texture of a sheet. Without `wait`, the result can be null: the sheet's image may still be
  // loading.
  filament::Texture* find(const Sheet&, bool wait);
  // Returns whether the sheet has a texture. If so, freeUnused() counts this call as a use of the texture.
  bool markUsedIfLoaded(const Sheet&);
  bool hasCurrentQuality(const Sheet&) const;
  void add(const Sheet&, filament::Texture*);  // adds a texture that the graphics card has drawn
  // Frees unneeded textures, such as those of images last used before `since`. No object in the scene may
  // still use these textures.
  void freeUnused(double now, double since);

 private:
  struct Uploaded {
    filament::Texture* texture;
    std::weak_ptr<const Sheet> sheet;
    // Scale of the texture, compared with the image in its file. 0: the graphics card has drawn the texture.
    float share;
    bool isAsked = true;  // whether the texture was used since the last freeUnused()
    double seen = 0;
    bool hasCurrentQuality() const;
  };
  Drawing& m_drawing;
  std::map<unsigned, Uploaded> m_all;          // key: the id of the Sheet that was uploaded
  std::vector<filament::Texture*> m_replaced;  // old textures that the last frame may still use
};
