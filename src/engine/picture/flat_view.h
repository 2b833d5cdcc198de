#pragma once
#include <map>
#include <memory>
#include <vector>

#include "engine/picture/drawing.h"
#include "engine/picture/textures.h"

class Canvas;
class Sheet;
struct DrawList;

// Draws all screens over the world, in their order. What has not changed stays with the graphics card.
class ScreenRenderer {
 public:
  ScreenRenderer(Drawing&, TextureCache&);
  ~ScreenRenderer();

  // Once a frame, before it is drawn; yes if something looks different.
  bool show(double time, bool waitForPictures);
  bool isComplete() const { return !m_incomplete; }

 private:
  struct Corners {
    filament::VertexBuffer* buffer = nullptr;
    size_t room = 0;  // for vertices
    const Canvas* canvas = nullptr;
    unsigned version = 0;
  };
  void upload(Corners&, const DrawList&);
  bool reads(const std::vector<Canvas*>&, bool isHidden, double time);
  void build(const std::vector<const DrawList*>&, double time, bool waitForPictures);
  void makeIndices(size_t quads);
  filament::Texture* textureOf(const Sheet&, bool wait);
  bool renewLetters();

  Drawing& m_drawing;
  TextureCache& m_textures;
  // A material, and one instance for each part that it has drawn so far.
  struct Paint {
    filament::Material* material;
    std::vector<filament::MaterialInstance*> instances;
    size_t used = 0;  // in this frame
    filament::MaterialInstance& next();
  };
  Paint m_flat, m_masked, m_plain;
  filament::IndexBuffer* m_indices = nullptr;
  size_t m_quads = 0;              // that the indices reach
  filament::Texture* m_nothing;    // stands for pictures that are still being read
  std::vector<Corners> m_corners;  // a buffer for each canvas, from back to front
  filament::Texture* m_letters = nullptr;
  unsigned m_lettersGeneration = 0;
  bool m_incomplete = false;             // a picture was missing
  double m_time = 0;                     // of the last frame that was drawn
  bool m_isSlow = false;                 // it was long ago: reading takes less than another frame
  std::map<unsigned, double> m_awaited;  // large pictures that are being read, by sheet, and since when
  utils::Entity m_entity;
};
