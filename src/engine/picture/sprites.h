#pragma once
#include <array>
#include <map>
#include <memory>
#include <vector>

#include "engine/picture/drawing.h"
#include "engine/picture/trail.h"
#include "engine/picture/world_sprite.h"
#include "engine/screens/sprites.h"

class Camera;

// Draws all that is flat in the world: sprites and trails. Those from the same sheet
// go to the graphics card as one mesh, made anew each frame.
class Sprites {
 public:
  explicit Sprites(Drawing&);
  ~Sprites();

  void show(const Camera&, uint8_t seenBy);  // once a frame; they face this camera

 private:
  struct Corner {
    Vector3 place;
    float u, v;
    std::array<float, 4> colour;
  };
  // What comes from one sheet. Buffers take turns, because the library still reads the last frame's.
  struct Batch {
    std::shared_ptr<const Sheet> sheet;
    std::vector<Corner> corners;
    filament::VertexBuffer* buffers[3] = {};
    size_t room = 0;
    int turn = 0;
    filament::MaterialInstance* paint = nullptr;
    filament::Texture* texture = nullptr;
    utils::Entity entity;
  };
  struct Frame {
    Vector3 right, up;
  };
  void add(Batch&, Vector3 middle, Frame, std::array<float, 4> colour, Rect uv);
  void add(const WorldSprite&, const Camera&);
  void add(const Trail&, const Camera&);
  void submit(Batch&, uint8_t seenBy);
  void grow(Batch&);
  void free(Batch&);
  Batch& batch(const std::shared_ptr<const Sheet>&);

  Drawing& m_drawing;
  filament::Material* m_material;
  filament::IndexBuffer* m_quads;
  filament::Texture* m_white;
  std::map<unsigned, Batch> m_batches;  // by sheet; 0 has none
};
