#pragma once
#include "engine/screens/image.h"
#include "engine/screens/smart_text.h"

namespace PlayerView {
// Shows the districts that pass in a super frenzy. Nothing in the game uses it yet.
class SuperFrenzyFloorProgressionRibbon : public Component {
 public:
  Ref<SceneObject> Last, Past, Present, Future;  // the signs of four districts in a row, from left to right
  FIELDS(Last, Past, Present, Future)

  void setFloor(int floor, bool instant);

 private:
  void created() override;
  void update() override;
  void fillStop(SceneObject& stop, int floor);
  float m_visualizedFloor = 1, m_visualizedFloorTarget = 1;
  int m_filledFor = -1;
  // The horizontal positions of the ribbon's four slots for districts, from left to right.
  std::array<float, 4> m_places{};
  COMPONENT(SuperFrenzyFloorProgressionRibbon)
};
}  // namespace PlayerView
