#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "engine/scene/colour.h"
#include "engine/scene/vector.h"

class Sheet;

// A corner of what is drawn. Places are pixels of the screen from its lower left corner; u and v are shares
// of the sheet from its upper left.
struct ScreenVertex {
  Vector2 at, uv;
  Vector2 mask{-1, -1};  // where on the icons' sheet the mask lies; below zero: none
  uint32_t colour = 0xffffffff;
  struct Look {
    uint8_t flat = 0;  // 255: only the sheet's opacity counts, as for shadows
    uint8_t grey = 0;  // how much of its colour it loses
    uint8_t unused[2] = {};
    friend bool operator==(Look, Look) = default;
  } look;
};

// Everything that one canvas draws, in order: four vertices make a quad. Parts differ in their sheet or in
// where they are cut.
struct DrawList {
  struct Part {
    std::shared_ptr<const Sheet> sheet;  // none: the letters', which has a white corner for plain colours
    std::optional<Rect> clip;            // in pixels
    bool plain = false;                  // large areas of colour: no sheet is needed
    bool masked = false;                 // some of its vertices have a mask
    size_t quads = 0;
  };
  std::vector<ScreenVertex> vertices;
  std::vector<Part> parts;
  unsigned version = 0;  // changes whenever something else is to be seen

  void clear();
  // Room for more quads, in the last part if they fit there.
  ScreenVertex* add(std::shared_ptr<const Sheet>, const std::optional<Rect>& clip, size_t quads,
                    bool plain = false);
};
