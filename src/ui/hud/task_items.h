#pragma once
#include "engine/motion/tween.h"
#include "engine/screens/controls.h"
#include "engine/screens/image.h"
#include "engine/screens/rect.h"
#include "engine/screens/smart_text.h"

namespace data {
enum class TaskPanelItemType : int;
}

namespace PlayerView {
// An icon in the TaskPanel, for something that waits for the player, such as a reward.
class TaskPanelItem : public Component {
 public:
  Ref<SceneObject> Rays, Badge;
  Ref<SceneObject> Film;  // marks a present for which the player has to watch a video
  Ref<Image> Icon, Glow;
  Ref<SmartText> Count, Time;
  FIELDS(Rays, Badge, Film, Icon, Glow, Count, Time)

  data::TaskPanelItemType Kind{};

  void Initialize(data::TaskPanelItemType);
  // Updates the badge and the time left. `endsAt` is in server time; 0: no time is shown.
  void Refresh(int counter, int64_t endsAt = 0);
  void SetRaysActive(bool);
  void slideIn(double delay);

 private:
  void update() override;
  int64_t m_timestamp = 0;
  COMPONENT(TaskPanelItem)
};
}  // namespace PlayerView
