#pragma once
#include <vector>

#include "data/world/city_scene.h"
#include "engine/scene/bounds.h"

class Random;
class SceneObject;

// Places houses on blocks of ground, for the tool src/devtools/city_stage.cpp.
namespace CityGeneration {
// Rules by which MaxRectsPacker chooses the free space for a rectangle.
ENUM(FreeRectChoice, BestShortSideFit, BestLongSideFit, BestAreaFit, BottomLeftRule, ContactPointRule)

// Packs rectangles into a larger one.
class MaxRectsPacker {
 public:
  MaxRectsPacker(float width, float height, bool allowRotation);
  // Returns the space reserved for a rectangle; its size is 0 if there is none.
  Rect insert(float width, float height, FreeRectChoice);

 private:
  // Rates a free rectangle for `thing`: the lowest value is the best.
  float penaltyOfFreeRect(const Rect& free, const Rect& thing, FreeRectChoice) const;
  void removeFromFree(const Rect&);

  Rect m_bin;
  bool m_allowRotation;
  std::vector<Rect> m_free, m_used;  // those in m_free can overlap
};

struct Block {
  Vector2 m_center;
  int m_width = 0, m_depth = 0;
};
struct Allotment {
  int x = 0, y = 0, width = 0, depth = 0;
  const data::BuildingData* building = nullptr;
};

// Returns the plots of a block with their houses.
std::vector<Allotment> buildingPlotsOf(const Block&, bool allowRotation, float spacing,
                                       const std::vector<const data::BuildingData*>&, Random&,
                                       FreeRectChoice = FreeRectChoice::BestAreaFit);

// On which sides of a rectangle other rectangles lie, close by or far away.
struct Neighbours {
  bool left = false, right = false, upper = false, lower = false;
  bool areOnAllSides() const { return left && right && upper && lower; }
};
Neighbours neighboursOf(const std::vector<Rect>& areas, const Rect& area);

// Returns the box around (0, 0, 0) and all models of the object. Not used yet.
Bounds GetCombinedBounds(SceneObject&);

// Returns a rectangle of each whole-numbered size. Not used yet.
std::vector<Rect> PossibleAreas(int minWidth, int maxWidth, int minHeight, int maxHeight);
// Returns all whole-numbered positions in the area. Nothing uses it yet.
std::vector<Vector2> PositionsInArea(int x, int y, int width, int height);
}  // namespace CityGeneration
