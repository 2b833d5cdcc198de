#pragma once
#include "engine/fields/fields.h"
#include "engine/scene/component.h"

namespace PlayerView {
// The two buttons that open the menus of the two game modes: the story and boss hunts.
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
