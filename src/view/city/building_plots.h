#pragma once
#include <vector>

#include "data/world/city_scene.h"
#include "engine/scene/bounds.h"

class Random;
class SceneObject;

// Places houses on blocks of ground. Only the developers' tool src/devtools/city_stage.cpp uses this.
namespace CityGeneration {
// The rule by which MaxRectsPacker chooses among the free rectangles that are large enough.
ENUM(FreeRectChoice, BestShortSideFit, BestLongSideFit, BestAreaFit, BottomLeftRule, ContactPointRule)

// Packs rectangles into a larger one. It stores the free space as rectangles that can overlap.
class MaxRectsPacker {
 public:
  MaxRectsPacker(float width, float height, bool allowRotation);
  // Reserves space for a rectangle, perhaps turned by 90 degrees, and returns that space. Its size is 0 if
  // the rectangle does not fit.
  Rect insert(float width, float height, FreeRectChoice);

 private:
  // Rates a free rectangle for `thing`: the lowest value is the best.
  float penaltyOfFreeRect(const Rect& free, const Rect& thing, FreeRectChoice) const;
  void removeFromFree(const Rect&);

  Rect m_bin;
  bool m_allowRotation;
  std::vector<Rect> m_free, m_used;
};

struct Block {
  Vector2 m_center;
  int m_width = 0, m_depth = 0;
};
struct Allotment {
  int x = 0, y = 0, width = 0, depth = 0;
  const data::BuildingData* building = nullptr;
};

struct MaxRectsPackAllotmentsExtractor {
  FreeRectChoice m_allotmentFittingHeuristics = FreeRectChoice::BestAreaFit;
  // Chooses houses for a block and returns their plots, except plots with other plots on all four sides.
  // `spacing`: metres between two houses.
  std::vector<Allotment> Execute(const Block&, bool allowRotation, float spacing,
                                 const std::vector<const data::BuildingData*>&, Random&) const;
};

// On which sides of an area there are other areas, at any distance.
struct Neighbours {
  bool left = false, right = false, upper = false, lower = false;
  bool areOnAllSides() const { return left && right && upper && lower; }
};
Neighbours GetNeightbours(const std::vector<Rect>& areas, const Rect& area);

// Returns the smallest box around the world's origin (0, 0, 0) and the active models in an object. Nothing
// uses it yet.
Bounds GetCombinedBounds(SceneObject&);

namespace Combinatorics {
// Returns rectangles of all whole-numbered sizes within these limits. Nothing uses it yet.
std::vector<Rect> PossibleAreas(int minWidth, int maxWidth, int minHeight, int maxHeight);
// Returns all whole-numbered positions in the area. Nothing uses it yet.
std::vector<Vector2> PositionsInArea(int x, int y, int width, int height);
}  // namespace Combinatorics
}  // namespace CityGeneration
