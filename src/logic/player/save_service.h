#pragma once
#include "engine/scene/component.h"

namespace GameLogic {
// Saves the profile some seconds after the last change that asked for it, so that many changes go together.
class SaveService : public Component {
 public:
  static constexpr double SaveDelay = 5;

  void QueueSave() { m_nextSave = SaveDelay; }
  void cancel() { m_nextSave = 0; }  // another save takes all along

 private:
  void update() override;

  double m_nextSave = 0;  // seconds left; 0 if nothing waits
};
}  // namespace GameLogic
