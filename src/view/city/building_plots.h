#pragma once
#include <vector>

#include "data/world/city_scene.h"
#include "engine/scene/bounds.h"

class Random;
class SceneObject;

// Fills a block of ground with houses, for whoever lays out new districts.
namespace CityGeneration {
// A free rectangle is chosen by the side that is left over, by what is left over of its area, by how low the
// thing comes to lie, or by how much it touches others.
ENUM(FreeRectChoice, BestShortSideFit, BestLongSideFit, BestAreaFit, BottomLeftRule, ContactPointRule)

// Packs rectangles into a larger one. It keeps all free rectangles, however they overlap.
class MaxRectsPacker {
 public:
  MaxRectsPacker(float width, float height, bool allowRotation);
  Rect insert(float width, float height, FreeRectChoice);  // of no size if it does not fit

 private:
  float worth(const Rect& free, const Rect& thing, FreeRectChoice) const;  // less is better
  void take(const Rect&);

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

// The plots of a block that can be reached: those with others on all four sides are left out.
std::vector<Allotment> buildingPlotsOf(const Block&, bool allowRotation, float spacing,
                                       const std::vector<const data::BuildingData*>&, Random&,
                                       FreeRectChoice = FreeRectChoice::BestAreaFit);

// On which sides of an area others lie, however far away.
struct Neighbours {
  bool left = false, right = false, upper = false, lower = false;
  bool allAround() const { return left && right && upper && lower; }
};
Neighbours neighboursOf(const std::vector<Rect>& areas, const Rect& area);

// Round all models below an object, and the origin.
Bounds GetCombinedBounds(SceneObject&);

std::vector<Rect> PossibleAreas(int minWidth, int maxWidth, int minHeight, int maxHeight);
std::vector<Vector2> PositionsInArea(int x, int y, int width, int height);
}  // namespace CityGeneration
