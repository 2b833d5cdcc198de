#pragma once
#include "core/root/load_step.h"
#include "engine/scene/component.h"

namespace App {
// What covers the screen while the game comes up or changes its mode. It removes itself after it has faded
// away.
class ISplash : public Component {
 public:
  virtual void begin(GameLoadType) = 0;  // a new one shows itself, at once or fading in
  virtual void UpdateProgressBar(LoadStep) {}
  virtual RoutineHandle AnimateHide() = 0;
};
}  // namespace App
