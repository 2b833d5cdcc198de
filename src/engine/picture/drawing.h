#pragma once
// The Filament engine, and the window into which it draws. Only files in this folder may include this header.
#include <cstdint>
#include <filament/Engine.h>
#include <filament/Fence.h>
#include <filament/Material.h>
#include <filament/Scene.h>
#include <filament/Texture.h>
#include <filament/View.h>
#include <math/vec3.h>
#include <span>
#include <utils/Entity.h>
#include <vector>

#include "engine/formats/png.h"

// Draws the world and the screens with Filament. Destroy all that you have made with `engine` before this
// object.
class Drawing {
 public:
  explicit Drawing(void* window);
  Drawing(const Drawing&) = delete;
  ~Drawing();

  // Returns true if the caller must not draw this frame, because Filament still reads the data of an earlier
  // one. Counts the skipped frames: call it once a frame.
  bool skipFrameIfBusy();
  // Draws the world, then the screens on top. Copies the pixels to `into` if it is set. Returns false if the
  // frame was skipped.
  bool draw(int width, int height, std::span<filament::View* const> world, Pixels* into = nullptr);
  // Draws a frame into a new texture, not into the window. The first row of the texture is the lowest.
  filament::Texture* drawFrameToTexture(int width, int height, std::span<filament::View* const> world);

  // In each frame, destroy old objects before you make new ones. Otherwise, the driver Mesa may draw the new
  // ones black.
  filament::Engine& engine;
  // The view for screens, in pixels from the lower left corner. z must be from -1 to 0, but does not decide
  // what is in front.
  filament::View& flat;
  filament::Scene& worldScene;
  filament::Scene& flatScene;

  // Loads a compiled material. `package`: the bytes that the build makes from a file such as
  // materials/flat.mat.
  filament::Material* makeMaterial(std::span<const uint8_t> package);
  // Makes a buffer from an array, which must be a constant: Filament reads it later. The same holds for
  // makeIndexBuffer().
  filament::VertexBuffer* makeVertexBuffer(std::span<const filament::math::float3> constantPositions);
  filament::IndexBuffer* makeIndexBuffer(std::span<const uint16_t> constantIndices);
  // Makes a texture; its first row is the upper edge, and its colours stay sRGB.
  filament::Texture* makeTexture(Pixels, bool mipmaps = false);
  // Replaces a part of a texture. x and y are pixels from the texture's upper left corner.
  void update(filament::Texture&, Pixels, int x, int y);
  // Makes a white texture with one byte per pixel, the opacity. Fill it with update().
  filament::Texture* makeOpacityTexture(int width, int height);
  void update(filament::Texture&, std::vector<uint8_t> opacity, int x, int y, int width);

 private:
  void setScreenViewSize(int width, int height);

  filament::Renderer* m_renderer;
  filament::SwapChain* m_surface;
  utils::Entity m_flatEye;
  filament::Fence* m_unread = nullptr;
  int m_skippedFrames = 0;  // number of frames skipped since one was last drawn
};
