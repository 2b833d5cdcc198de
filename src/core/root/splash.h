#pragma once
#include "core/root/load_step.h"
#include "engine/scene/component.h"

namespace App {
// What covers the screen while the game comes up or changes its mode. It removes itself after it has faded
// away.
class ISplash : public Component {
 public:
  virtual void begin(GameLoadType) {}
  virtual bool covers() const { return true; }  // nothing behind it is seen any more
  virtual void UpdateProgressBar(LoadStep) {}
  virtual RoutineHandle AnimateHide() = 0;
};
}  // namespace App
