#pragma once
// What draws: the library's engine, and the window in which the world and the screens over it appear. Only
// files of this folder include this.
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

// Destroy what you made through its engine before it goes. In each frame destroy what is gone before you make
// what is new: when Mesa frees uniforms that the last frame drew with, it loses those that are set next, and
// what was made just before is black for a frame.
class Drawing {
 public:
  explicit Drawing(void* window);
  Drawing(const Drawing&) = delete;
  ~Drawing();

  // Yes as long as the library has not even read what was made for a frame that was left out. Whoever makes
  // more all the same fills the memory with it.
  bool skipsFrame();
  // One frame: the views of the world, then the flat view over them. With `into`, its pixels too. No if the
  // graphics card still has too much to do.
  bool draw(int width, int height, std::span<filament::View* const> world, Pixels* into = nullptr);
  // The same as a texture that never leaves the graphics card, with its rows from below. The window keeps
  // what it shows.
  filament::Texture* still(int width, int height, std::span<filament::View* const> world);

  filament::Engine& engine;
  // For screens: pixels from the lower left corner, z from 0 (behind) to -1 (in front), no light and no
  // post-processing.
  filament::View& flat;
  filament::Scene& worldScene;
  filament::Scene& flatScene;

  // A compiled material of materials/: `static const uint8_t flat[] = { #include "flat.inc" };`
  filament::Material* material(std::span<const uint8_t> package);
  // A shape that never changes. The card reads the arrays later, so they must be constants of the program.
  filament::VertexBuffer* corners(std::span<const filament::math::float3>);
  filament::IndexBuffer* triangles(std::span<const uint16_t>);
  // For the flat view, which mixes colours as people see them. Rows lie from the top: v = 0 is the upper
  // edge.
  filament::Texture* texture(Pixels, bool smallerCopies = false);
  // Replaces a part of it: x and y count from its upper left corner.
  void update(filament::Texture&, Pixels, int x, int y);
  // White of a byte a pixel, which says how opaque it is; empty until it is updated.
  filament::Texture* opacity(int width, int height);
  void update(filament::Texture&, std::vector<uint8_t> opacity, int x, int y, int width);

 private:
  void fitFlat(int width, int height);

  filament::Renderer* m_renderer;
  filament::SwapChain* m_surface;
  utils::Entity m_flatEye;
  filament::Fence* m_unread = nullptr;  // behind what was made for it
  int m_skippedFrames = 0;              // frames since the last one that was drawn
};
