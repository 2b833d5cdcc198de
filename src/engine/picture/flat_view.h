#pragma once
#include <map>
#include <memory>
#include <vector>

#include "engine/picture/drawing.h"
#include "engine/picture/textures.h"
#include "engine/screens/draw_list.h"

class Canvas;
class Sheet;

// Draws all visible screens over the world.
class ScreenRenderer {
 public:
  ScreenRenderer(Drawing&, TextureCache&);
  ~ScreenRenderer();

  // Updates the screens, and returns whether they must be drawn again. With `waitForPictures`, loads missing
  // images first.
  bool show(double time, bool waitForPictures);
  bool isComplete() const { return !m_incomplete; }

 private:
  struct Corners {
    filament::VertexBuffer* buffer = nullptr;
    size_t room = 0;  // number of vertices that fit into the buffer
    const Canvas* canvas = nullptr;
    unsigned version = 0;
  };
  void upload(Corners&, const DrawList&);
  bool mustWaitForNewImages(const std::vector<Canvas*>&, bool isHidden, double time);
  void build(const std::vector<const DrawList*>&, double time, bool waitForPictures);
  filament::MaterialInstance& materialFor(const DrawList::Part&, const ScreenVertex*, bool isHidden,
                                          bool waitForPictures);
  void makeIndices(size_t quads);
  filament::Texture* textureOrTransparent(const Sheet&, bool waitUntilLoaded);
  bool uploadGlyphsAndDetectReset();

  Drawing& m_drawing;
  TextureCache& m_textures;
  // A material of Filament and its instances: one for each draw call in a frame, so that each can have its
  // own texture.
  struct Paint {
    filament::Material* material;
    std::vector<filament::MaterialInstance*> instances;
    size_t used = 0;  // how many of the `instances` this frame uses
    filament::MaterialInstance& nextInstance();
  };
  Paint m_flat, m_masked, m_plain;
  filament::IndexBuffer* m_indices = nullptr;
  size_t m_quads = 0;              // number of quads for which m_indices is long enough
  filament::Texture* m_nothing;    // transparent; shown in place of images that are still loading
  std::vector<Corners> m_corners;  // vertices of each canvas, from back to front
  filament::Texture* m_letters = nullptr;
  unsigned m_lettersGeneration = 0;
  // Whether the screens must be drawn again, because some images were still loading.
  bool m_incomplete = false;
  double m_time = 0;  // time when show() was last called
  // Whether the last frame took over 0.1 seconds. If so, this frame waits for images that are still loading:
  // the next frame could come just as late.
  bool m_isSlow = false;
  // Large images that are still loading. Key: Sheet::id of the image; value: the time when the image was
  // first missing.
  std::map<unsigned, double> m_awaited;
  utils::Entity m_entity;
};
