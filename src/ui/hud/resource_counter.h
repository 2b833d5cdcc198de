#pragma once
#include "data/config/app.h"
#include "data/enums/growing.h"
#include "engine/motion/tween.h"
#include "ui/hud/resource_flights.h"
#include "ui/widgets/text_counter.h"

namespace PlayerView {
// Shows how much the player owns of a currency. Leaves out amounts that still have to fly to the counter.
class ResourceCounter : public Component {
 public:
  data::ResourceType Resource{};
  Ref<SceneObject> Icon;
  Ref<AnimatedTextCounter> Amount;
  WORDS(Resource)
  FIELDS(Resource, Icon, Amount)

  // Leaves `amount` out of the displayed number for now. Call flyToCounter() or showHiddenAmount() later to
  // add the amount.
  void hideUntilArrived(double amount);
  // Shows at once the amount that hideUntilArrived() still hides.
  void showHiddenAmount();
  // Lets an amount of coins or gems fly to this counter.
  void flyToCounter(double amount,
                    Vector2 from,  // where coins or gems start, in shares of the screen's width and height
                    ResourceGainVisualizer&,
                    bool fromMenu = false,  // true: plays the arrival sound for menus, not that for fights
                    float delay = 0);
  void pulse();
  // Opens the store. If the store is still locked, says what the currency is for.
  void _OpenStore();
  // Shows the player's full amount at once, including coins or gems that are still flying to the counter.
  void reset();

 private:
  void enabled() override { reset(); }
  void update() override;
  void onLanded(double amount, bool fromMenu);

  double m_hidden = 0, m_inFlight = 0;
  bool m_isShown = false;
  Tween m_pulse;
  CALLS(_OpenStore)
  COMPONENT(ResourceCounter)
};

// Returns how many images of coins or gems fly to the counter for this amount. For large amounts, this is a
// fixed number plus `randomVariation`. Slow devices show fewer.
int flyingSpriteCount(double amount, App::DeviceQualityType, int randomVariation);
}  // namespace PlayerView
