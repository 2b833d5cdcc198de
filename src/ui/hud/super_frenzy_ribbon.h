#pragma once
#include "engine/screens/image.h"
#include "engine/screens/text.h"

namespace PlayerView {
// Districts that fly by: the stops glide one place to the left for each.
class SuperFrenzyFloorProgressionRibbon : public Component {
 public:
  Ref<SceneObject> Last, Past, Present, Future;  // stops, from left to right
  FIELDS(Last, Past, Present, Future)

  void setFloor(int floor, bool instant);

 private:
  void created() override;
  void update() override;
  void fill(SceneObject& stop, int floor);
  float m_visualizedFloor = 1, m_visualizedFloorTarget = 1;
  int m_filledFor = -1;
  std::array<float, 4> m_places{};  // where they rest
  COMPONENT(SuperFrenzyFloorProgressionRibbon)
};
}  // namespace PlayerView
