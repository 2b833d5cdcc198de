#include "view/city/building_plots.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/motion/model.h"
#include "engine/system/random.h"

namespace CityGeneration {
namespace {
float right(const Rect& r) { return r.x + r.width; }
float top(const Rect& r) { return r.y + r.height; }
bool holds(const Rect& outer, const Rect& inner) {
  return inner.x >= outer.x && inner.y >= outer.y && right(inner) <= right(outer) && top(inner) <= top(outer);
}
bool overlap(const Rect& a, const Rect& b) {
  return a.x < right(b) && b.x < right(a) && a.y < top(b) && b.y < top(a);
}
bool meet(float from, float to, float otherFrom, float otherTo) { return from <= otherTo && otherFrom <= to; }
float overlapLength(float from, float to, float otherFrom, float otherTo) {
  return std::max(0.f, std::min(to, otherTo) - std::max(from, otherFrom));
}
}  // namespace

MaxRectsPacker::MaxRectsPacker(float width, float height, bool allowRotation)
    : m_bin{0, 0, width, height}, m_allowRotation(allowRotation), m_free{m_bin} {}

float MaxRectsPacker::penaltyOfFreeRect(const Rect& free, const Rect& thing, FreeRectChoice choice) const {
  const float wide = free.width - thing.width, high = free.height - thing.height;
  switch (choice) {
    case FreeRectChoice::BestShortSideFit: return std::min(wide, high);
    case FreeRectChoice::BestLongSideFit: return std::max(wide, high);
    case FreeRectChoice::BestAreaFit: return free.width * free.height - thing.width * thing.height;
    case FreeRectChoice::BottomLeftRule: return top(thing) * 1e4f + thing.x;
    case FreeRectChoice::ContactPointRule: break;
  }
  float touches = 0;
  if (thing.x == 0 || right(thing) == m_bin.width) touches += thing.height;
  if (thing.y == 0 || top(thing) == m_bin.height) touches += thing.width;
  for (auto& used : m_used) {
    if (used.x == right(thing) || right(used) == thing.x)
      touches += overlapLength(thing.y, top(thing), used.y, top(used));
    if (used.y == top(thing) || top(used) == thing.y)
      touches += overlapLength(thing.x, right(thing), used.x, right(used));
  }
  return -touches;
}

Rect MaxRectsPacker::insert(float width, float height, FreeRectChoice choice) {
  Rect best;
  float least = std::numeric_limits<float>::max();
  for (auto& free : m_free) {
    for (const bool turned : {false, true}) {
      if (turned && !m_allowRotation) continue;
      const Rect thing{free.x, free.y, turned ? height : width, turned ? width : height};
      if (!holds(free, thing)) continue;
      if (const float value = penaltyOfFreeRect(free, thing, choice); value < least) {
        least = value;
        best = thing;
      }
    }
  }
  if (best.width > 0 && best.height > 0) removeFromFree(best);
  return best;
}

// Removes a used area from the free space. Free rectangles that overlap the area are replaced by their parts
// outside it.
void MaxRectsPacker::removeFromFree(const Rect& used) {
  std::vector<Rect> left;
  for (auto& free : m_free) {
    if (!overlap(free, used)) {
      left.push_back(free);
      continue;
    }
    if (used.x > free.x) left.push_back({free.x, free.y, used.x - free.x, free.height});
    if (right(used) < right(free))
      left.push_back({right(used), free.y, right(free) - right(used), free.height});
    if (used.y > free.y) left.push_back({free.x, free.y, free.width, used.y - free.y});
    if (top(used) < top(free)) left.push_back({free.x, top(used), free.width, top(free) - top(used)});
  }
  m_free.clear();
  for (size_t i = 0; i < left.size(); ++i) {
    bool isInner = false;
    for (size_t j = 0; j < left.size() && !isInner; ++j)
      isInner = i != j && holds(left[j], left[i]) && (j < i || left[i] != left[j]);
    if (!isInner) m_free.push_back(left[i]);
  }
  m_used.push_back(used);
}

Neighbours GetNeightbours(const std::vector<Rect>& areas, const Rect& area) {
  Neighbours found;
  for (auto& other : areas) {
    if (other == area) continue;
    const bool beside = meet(area.y, top(area), other.y, top(other));
    const bool aligned = meet(area.x, right(area), other.x, right(other));
    if (right(other) <= area.x && beside)
      found.left = true;
    else if (other.x >= right(area) && beside)
      found.right = true;
    else if (other.y >= top(area) && aligned)
      found.upper = true;
    else if (top(other) <= area.y && aligned)
      found.lower = true;
  }
  return found;
}

std::vector<Allotment> MaxRectsPackAllotmentsExtractor::Execute(
    const Block& block, bool allowRotation, float spacing,
    const std::vector<const data::BuildingData*>& buildings, Random& chance) const {
  struct Footprint {
    const data::BuildingData* building;
    float width, depth;
  };
  std::vector<Footprint> candidates;
  for (auto* building : buildings) {
    const Vector3 size = sharedModel(building->m_prefab)->bounds.size();
    if (size.x > 0 || size.y > 0) candidates.push_back({building, size.x + spacing, size.z + spacing});
  }
  MaxRectsPacker packer(float(block.m_width), float(block.m_depth), allowRotation);
  std::vector<Rect> areas;
  std::vector<const data::BuildingData*> placed;
  while (!candidates.empty()) {
    const auto next = candidates.begin() + chance.whole(0, int(candidates.size()));
    const Rect area = packer.insert(next->width, next->depth, m_allotmentFittingHeuristics);
    if (area.width <= 0 || area.height <= 0) {
      candidates.erase(next);
      continue;
    }
    areas.push_back(area);
    placed.push_back(next->building);
  }
  std::vector<Allotment> allotments;
  const int x = int(block.m_center.x) - block.m_width / 2, z = int(block.m_center.y) - block.m_depth / 2;
  for (size_t i = 0; i < areas.size(); ++i) {
    if (GetNeightbours(areas, areas[i]).areOnAllSides()) continue;
    allotments.push_back({x + int(areas[i].x) + 1, z + int(areas[i].y) + 1, int(areas[i].width),
                          int(areas[i].height), placed[i]});
  }
  return allotments;
}

Bounds GetCombinedBounds(SceneObject& source) {
  Bounds all{{}, {}};
  for (auto& model : source.findAllWithin<Model>()) all.include(model->worldBoundsAtRest());
  return all;
}

std::vector<Rect> Combinatorics::PossibleAreas(int minWidth, int maxWidth, int minHeight, int maxHeight) {
  std::vector<Rect> areas;
  for (int height = minHeight; height <= maxHeight; ++height) {
    for (int width = minWidth; width <= maxWidth; ++width)
      areas.push_back({0, 0, float(width), float(height)});
  }
  return areas;
}

std::vector<Vector2> Combinatorics::PositionsInArea(int x, int y, int width, int height) {
  std::vector<Vector2> positions;
  for (int row = 0; row < height; ++row) {
    for (int column = 0; column < width; ++column) positions.push_back({float(x + column), float(y + row)});
  }
  return positions;
}
}  // namespace CityGeneration
