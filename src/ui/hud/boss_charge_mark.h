#pragma once
#include "engine/scene/component.h"
#include "engine/screens/image.h"

namespace PlayerView {
// Shows over a boss's head that it charges a skill, and for how long the player can still interrupt it.
class BossChargeMark : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Marks;

  Ref<SceneObject> Mark;
  Ref<Image> Left;  // empties like a clock
  FIELDS(Mark, Left)

 private:
  void lateUpdate() override;
  COMPONENT(BossChargeMark)
};
}  // namespace PlayerView
