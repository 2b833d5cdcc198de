#pragma once
#include "core/root/load_step.h"
#include "engine/scene/component.h"

namespace App {
// Covers the screen while the game loads. Destroys itself after it has faded out.
class ISplash : public Component {
 public:
  virtual void begin(GameLoadType) {}
  // Whether the splash hides everything behind it at this moment.
  virtual bool coversScreen() const { return true; }
  virtual void UpdateProgressBar(LoadStep) {}
  virtual RoutineHandle AnimateHide() = 0;
};
}  // namespace App
