#pragma once
#include "data/config/app.h"
#include "data/enums/growing.h"
#include "engine/motion/tween.h"
#include "ui/hud/resource_flights.h"
#include "ui/widgets/text_counter.h"

namespace PlayerView {
// Shows how much of a currency the player owns.
class ResourceCounter : public Component {
 public:
  data::ResourceType Resource{};
  Ref<SceneObject> Icon;
  Ref<AnimatedTextCounter> Amount;
  WORDS(Resource)
  FIELDS(Resource, Icon, Amount)

  // Leaves this amount out of the shown number until it has flown to the counter.
  void hideUntilArrived(double amount);
  // Shows at once the amount that hideUntilArrived() still hides.
  void showHiddenAmount();
  // Lets an amount of coins or gems fly to this counter.
  void flyToCounter(double amount,
                    Vector2 from,  // in shares of the screen
                    ResourceGainVisualizer&,
                    bool fromMenu = false,  // true: plays the arrival sound for menus, not that for fights
                    float delay = 0);       // in seconds
  void pulse();
  // Opens the store. If the store is still locked, says what the currency is for.
  void _OpenStore();
  // Shows at once all that the player owns, also coins that are still in flight.
  void reset();

 private:
  void enabled() override { reset(); }
  void update() override;
  void onLanded(double amount, bool fromMenu);

  double m_hidden = 0, m_inFlight = 0;
  bool m_isShown = false;  // false: the next number appears at once, without counting up from 0
  Tween m_pulse;
  CALLS(_OpenStore)
  COMPONENT(ResourceCounter)
};

// Returns how many images of coins or gems fly to the counter for this amount.
int flyingSpriteCount(double amount, App::DeviceQualityType, int randomVariation);
}  // namespace PlayerView
