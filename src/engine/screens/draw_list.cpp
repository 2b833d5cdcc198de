#include "engine/screens/draw_list.h"

#include <algorithm>
#include <span>
#include <tuple>

namespace {
bool canBeDrawnTogether(const DrawList::Part& a, const DrawList::Part& b) {
  return std::tie(a.sheet, a.clip, a.plain, a.masked) == std::tie(b.sheet, b.clip, b.plain, b.masked);
}

struct PlacedPart {
  std::span<const ScreenVertex> corners;
  Vector2 low, high;  // corners of the rectangle around the part
  int look = 0;       // parts with the same number can be drawn together
  int layer = 0;      // parts in a higher layer are drawn later

  PlacedPart(std::span<const ScreenVertex> all, int itsLook)
      : corners(all), low(all[0].at), high(all[0].at), look(itsLook) {
    for (const ScreenVertex& corner : all) {
      low = {std::min(low.x, corner.at.x), std::min(low.y, corner.at.y)};
      high = {std::max(high.x, corner.at.x), std::max(high.y, corner.at.y)};
    }
  }
  bool overlaps(const PlacedPart& b) const {
    return low.x < b.high.x && b.low.x < high.x && low.y < b.high.y && b.low.y < high.y;
  }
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
  std::vector<Part> looks;
  std::vector<PlacedPart> placed;
  placed.reserve(parts.size());
  const ScreenVertex* from = vertices.data();
  for (const Part& part : parts) {
    const auto look =
        std::ranges::find_if(looks, [&](const Part& known) { return canBeDrawnTogether(known, part); });
    PlacedPart next({from, part.quads * 4}, int(look - looks.begin()));
    if (look == looks.end()) looks.push_back(part);
    from += next.corners.size();
    for (const PlacedPart& below : placed) {
      const int lowest = below.layer + (below.look != next.look);
      if (next.layer < lowest && next.overlaps(below)) next.layer = lowest;
    }
    placed.push_back(next);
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
