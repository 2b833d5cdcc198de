#pragma once
#include <vector>

#include "engine/scene/component.h"
#include "view/room/camera_occluder.h"

namespace PlayerView {
// Stands beside the eye of the fight. Whichever camera shows through it, in a fight or in a scene, nothing of
// the city hides whom it looks at, and none stands in a house: what is in the way gives way, until nobody has
// been behind it for a while.
class ClearSight : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Marks;  // the eye has moved

  FIELDS()
  COMPONENT(ClearSight)

 private:
  struct InTheWay {
    Ref<CameraOccluder> what;
    double last;  // when somebody was behind it
  };
  void lateUpdate() override;
  void look();
  void look(Vector3 at, float radius);
  bool isNewView() const;  // what is in the way was never seen: it need not fade
  void giveWay(CameraOccluder&, bool isBeforeLens) const;
  void letBack();

  std::vector<InTheWay> m_inTheWay;
  Vector3 m_eye;
  bool m_isCut = false;  // another camera has taken over at once, and so does what it sees
  double m_cut = -1, m_nextLook = 0;
};
}  // namespace PlayerView
