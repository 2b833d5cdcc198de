#pragma once
#include "engine/fields/fields.h"
#include "engine/fields/per_member.h"
#include "engine/scene/component.h"
#include "engine/system/token.h"

namespace PlayerView {
// Decides whether touch input is on. If several layers switch it off or on, the first one in `Layer` decides.
class InputSystem : public Component {
 public:
  ENUM_MEMBER(Layer, TechPopup, LocalNotificationDialog, ContextTutorial, FtueTutorial, MenuTransition,
              MenuHeroNamingPopup, LocationEndTransition, GameplayTransition)

  [[nodiscard]] Token disable(Layer requestedBy) { return m_off[requestedBy].hold(); }
  [[nodiscard]] Token enable(Layer requestedBy) { return m_on[requestedBy].hold(); }
  bool isDisabledBy(Layer requestedBy) const { return m_off[requestedBy].on(); }
  bool InputEnabled() const;

 private:
  void update() override;
  void disabled() override;

  PerMember<Layer, Switch> m_off, m_on;
};
}  // namespace PlayerView
