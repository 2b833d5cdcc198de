#pragma once
#include "engine/fields/fields.h"
#include "engine/fields/per_member.h"
#include "engine/scene/component.h"
#include "engine/system/token.h"

namespace PlayerView {
// Decides whether touch input is on. Code that switches it off or on holds a token for one `Layer`, such as
// MenuTransition. If several layers have tokens, the one that comes first in the enumeration decides. Without
// any token, input is on.
class InputSystem : public Component {
 public:
  ENUM_MEMBER(Layer, TechPopup, LocalNotificationDialog, ContextTutorial, FtueTutorial, MenuTransition,
              MenuHeroNamingPopup, LocationEndTransition, GameplayTransition)

  [[nodiscard]] Token disable(Layer layer) { return m_off[layer].hold(); }
  [[nodiscard]] Token enable(Layer layer) { return m_on[layer].hold(); }
  bool isDisabled(Layer layer) const { return m_off[layer].on(); }
  bool InputEnabled() const;

 private:
  void update() override;
  void disabled() override;

  PerMember<Layer, Switch> m_off, m_on;
};
}  // namespace PlayerView
