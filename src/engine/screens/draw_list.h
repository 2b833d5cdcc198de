#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "engine/scene/colour.h"
#include "engine/scene/vector.h"

class Sheet;

// One corner of a quad.
struct ScreenVertex {
  // In a DrawList, pixels from the screen's lower left corner. In a Mesh, relative to the pivot.
  Vector2 at;
  Vector2 uv;  // as shares of the sheet's size, from its upper left corner
  // If the quad is cut to the shape of an icon: this corner's texture coordinates in iconSheet(). -1: the
  // quad is not cut.
  Vector2 mask{-1, -1};
  uint32_t colour = 0xffffffff;
  struct Look {
    uint8_t flat = 0;  // 0: the image has its own colours; 255: only its opacity is used, as for shadows
    uint8_t grey = 0;  // how much colour is taken away; 255: all
    uint8_t unused[2] = {};
    friend bool operator==(Look, Look) = default;
  } look;
};

// Everything that one canvas draws, in order. Four vertices make a quad, and a Part is a series of quads that
// are drawn together.
struct DrawList {
  struct Part {
    // The image that the quads show parts of. Null: the LetterSheet, with all glyphs and a white point for
    // plain colours.
    std::shared_ptr<const Sheet> sheet;
    std::optional<Rect> clip;  // nothing is drawn outside these pixels; none: no limit
    bool plain = false;        // whether this part is a large area of a colour or gradient, without an image
    bool masked = false;       // whether some quads of this part are cut to the shape of an icon
    size_t quads = 0;
  };
  std::vector<ScreenVertex> vertices;
  std::vector<Part> parts;
  unsigned version = 0;  // changes whenever the canvas looks different

  void clear();
  // Adds quads, and returns the first of their vertices, which the caller has to fill in.
  ScreenVertex* add(std::shared_ptr<const Sheet>, const std::optional<Rect>& clip, size_t quads,
                    bool plain = false);
  // Brings parts with the same image together, which saves draw calls. Parts that overlap keep their order,
  // so the screen looks the same.
  void joinParts();
};
