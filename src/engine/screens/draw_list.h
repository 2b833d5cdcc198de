#pragma once
#include <array>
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
};

// Fills a DrawList. Brings quads with the same image together, which saves draw calls. Quads that overlap
// keep their order, so the screen looks the same.
//
// Call add() for all quads, from back to front, then arrange(). After that, call nextVertices() once for each
// add(), in the same order, and write the vertices there.
class DrawListWriter {
 public:
  // What DrawList::Part has, but without copies, and the smallest rectangle around the quads.
  struct NewQuads {
    const std::shared_ptr<const Sheet>& sheet;
    const std::optional<Rect>& clip;
    bool plain = false, masked = false;
    size_t count = 0;
    Rect bounds;
  };
  explicit DrawListWriter(DrawList& list) : m_list(list) {}
  void add(const NewQuads&);
  void arrange();  // decides what is drawn together, and in which order
  ScreenVertex* nextVertices(size_t quads);

 private:
  // Quads that are drawn together, because they have the same look and were added one after the other.
  struct Run {
    Rect bounds;
    size_t quads = 0;
    size_t look = 0;   // index in m_looks
    size_t layer = 0;  // runs in a higher layer are drawn later
  };
  // Where several runs lie: the pixels whose centres are in their bounds. There is an array for each number,
  // so that the processor can compare eight runs at once.
  struct Places {
    static constexpr size_t size = 16;
    std::array<int16_t, size> left{}, bottom{};
    std::array<int16_t, size> right{}, top{};  // the first pixels outside
    std::array<int16_t, size> look{}, layer{};
    int16_t lowest = 0, highest = 0;  // the smallest `bottom` and the largest `top`
  };
  size_t numberOfLook(const NewQuads&);
  void placeLastRun();
  size_t& groupOf(const Run& run) { return m_groups[run.layer * m_looks.size() + run.look]; }

  DrawList& m_list;
  std::vector<DrawList::Part> m_looks;  // parts that cannot be drawn together
  std::vector<Run> m_runs;
  std::vector<Places> m_places;  // of all runs but the last one, which can still grow
  size_t m_layers = 0;
  // For each look in each layer: how many quads it has; after arrange(), the index of its next quad.
  std::vector<size_t> m_groups;
  size_t m_next = 0;     // index of the run to which nextVertices() belongs
  size_t m_written = 0;  // how many quads of that run have been written
};
