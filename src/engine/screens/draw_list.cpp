#include "engine/screens/draw_list.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <span>
#include <tuple>

namespace {
bool canBeDrawnTogether(const DrawList::Part& a, const DrawList::Part& b) {
  return std::tie(a.sheet, a.clip, a.plain, a.masked) == std::tie(b.sheet, b.clip, b.plain, b.masked);
}

struct PlacedPart {
  std::span<const ScreenVertex> corners;
  int look = 0;   // parts with the same number can be drawn together
  int layer = 0;  // parts in a higher layer are drawn later
};

struct Box {
  Vector2 low, high;
};

Box boxAround(std::span<const ScreenVertex> corners) {
  Box box{corners[0].at, corners[0].at};
  for (const ScreenVertex& corner : corners) {
    box.low = {std::min(box.low.x, corner.at.x), std::min(box.low.y, corner.at.y)};
    box.high = {std::max(box.high.x, corner.at.x), std::max(box.high.y, corner.at.y)};
  }
  return box;
}

// Finds the layer of each part with a coarse grid of the screen: parts that share a square count as
// overlapping.
class Layers {
 public:
  explicit Layers(const Box& screen)
      : m_low(screen.low),
        m_perUnit{columns / std::max(screen.high.x - screen.low.x, 1.f),
                  rows / std::max(screen.high.y - screen.low.y, 1.f)} {}

  // Returns the lowest layer in which the part is drawn after all that lies below it.
  int place(const Box& part, int look) {
    const Vector2 low = inSquares(part.low), high = inSquares(part.high);
    const int left = std::clamp(int(low.x), 0, columns - 1), bottom = std::clamp(int(low.y), 0, rows - 1);
    // A part that ends where the next square begins does not touch it.
    const int right = std::clamp(int(std::ceil(high.x)) - 1, left, columns - 1),
              top = std::clamp(int(std::ceil(high.y)) - 1, bottom, rows - 1);
    int layer = 0;
    for (int row = bottom; row <= top; ++row)
      for (int column = left; column <= right; ++column) {
        const Highest& below = m_squares[size_t(row * columns + column)];
        layer = std::max(layer, below.layer + (below.look != look));
      }
    for (int row = bottom; row <= top; ++row)
      for (int column = left; column <= right; ++column)
        m_squares[size_t(row * columns + column)] = {layer, look};
    return layer;
  }

 private:
  static constexpr int columns = 64, rows = 128;
  struct Highest {
    int layer = -1, look = -1;
  };
  Vector2 inSquares(const Vector2& at) const {
    return {(at.x - m_low.x) * m_perUnit.x, (at.y - m_low.y) * m_perUnit.y};
  }

  Vector2 m_low, m_perUnit;
  std::array<Highest, size_t(columns* rows)> m_squares;
};
}  // namespace

void DrawList::clear() {
  vertices.clear();
  parts.clear();
}

ScreenVertex* DrawList::add(std::shared_ptr<const Sheet> sheet, const std::optional<Rect>& clip, size_t quads,
                            bool plain) {
  parts.push_back({.sheet = std::move(sheet), .clip = clip, .plain = plain, .quads = quads});
  vertices.resize(vertices.size() + 4 * quads);
  return &vertices[vertices.size() - 4 * quads];
}

void DrawList::joinParts() {
  if (vertices.empty()) return;
  std::vector<Part> looks;
  std::vector<PlacedPart> placed;
  placed.reserve(parts.size());
  Layers layers(boxAround(vertices));
  const ScreenVertex* from = vertices.data();
  for (const Part& part : parts) {
    const std::span corners(from, part.quads * 4);
    from += corners.size();
    const auto known =
        std::ranges::find_if(looks, [&](const Part& other) { return canBeDrawnTogether(other, part); });
    const int look = int(known - looks.begin());
    if (known == looks.end()) looks.push_back(part);
    placed.push_back({corners, look, layers.place(boxAround(corners), look)});
  }
  std::ranges::stable_sort(placed, {}, [](const PlacedPart& p) { return std::pair(p.layer, p.look); });

  std::vector<ScreenVertex> ordered;
  ordered.reserve(vertices.size());
  parts.clear();
  const PlacedPart* last = nullptr;
  for (const PlacedPart& part : placed) {
    if (!last || last->layer != part.layer || last->look != part.look) {
      parts.push_back(looks[size_t(part.look)]);
      parts.back().quads = 0;
    }
    parts.back().quads += part.corners.size() / 4;
    ordered.insert(ordered.end(), part.corners.begin(), part.corners.end());
    last = &part;
  }
  vertices = std::move(ordered);
}
