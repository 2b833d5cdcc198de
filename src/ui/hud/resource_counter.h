#pragma once
#include "data/config/app.h"
#include "data/enums/growing.h"
#include "engine/motion/tween.h"
#include "ui/hud/resource_flights.h"
#include "ui/widgets/text_counter.h"

namespace PlayerView {
// How much the player has of something: what he owns, less what is still to fly here.
class ResourceCounter : public Component {
 public:
  data::ResourceType Resource{};
  Ref<SceneObject> Icon;
  Ref<AnimatedTextCounter> Amount;
  WORDS(Resource)
  FIELDS(Resource, Icon, Amount)

  void expect(double amount);  // the purse has it already, and shows it when it has flown here
  void expectNothing();        // it counts at once what nobody has let fly
  // Lets it fly here from a place of the screen, given in shares. What has fallen in the street lies there
  // first, for some seconds.
  void fly(double amount, Vector2 from, ResourceGainVisualizer&, bool fromMenu = false, float lies = 0);
  void pulse();
  void _OpenStore();  // or says what it is good for, as long as there is none
  void reset();       // to what the player owns, whatever is still on its way

 private:
  void enabled() override { reset(); }
  void update() override;
  void onLanded(double amount, bool fromMenu);

  double m_expected = 0, m_inFlight = 0;
  bool m_isShown = false;  // a first number does not count up from nothing
  Tween m_pulse;
  CALLS(_OpenStore)
  COMPONENT(ResourceCounter)
};

// The more, the more coins fly, but never many; a weak device shows fewer.
int resourceSpritesFor(double amount, App::DeviceQualityType, int chance);
}  // namespace PlayerView
