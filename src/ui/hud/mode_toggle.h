#pragma once
#include "engine/fields/fields.h"
#include "engine/scene/component.h"

namespace PlayerView {
// Leads to the story or to the boss hunt, whichever of their menus fits the moment.
class ModeToggleUI : public Component {
 public:
  FIELDS()
  void _OpenStory();
  void _OpenBossHunt();
  CALLS(_OpenStory, _OpenBossHunt)

 private:
  void enabled() override;
  COMPONENT(ModeToggleUI)
};
}  // namespace PlayerView
