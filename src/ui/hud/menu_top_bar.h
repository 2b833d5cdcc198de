#pragma once
#include "engine/motion/tween.h"
#include "engine/screens/image.h"
#include "engine/screens/smart_text.h"
#include "ui/hud/resource_flights.h"

namespace PlayerView {
// Shows the player's rank, energy, coins and gems in one row. Nothing in the game uses it yet.
class MenuHudTop : public Component {
 public:
  Ref<SmartText> EnergyText, CoinsText, DiamondsText, LevelText;
  Ref<Image> LevelRadialProgress;
  Ref<ResourceGainVisualizer> Flights;
  FIELDS(EnergyText, CoinsText, DiamondsText, LevelText, LevelRadialProgress, Flights)

  void pulsateElement(SceneObject&);

 private:
  void update() override;
  Tween m_pulse;
  COMPONENT(MenuHudTop)
};
}  // namespace PlayerView
