#pragma once
#include <functional>
#include <vector>

#include "engine/screens/image.h"

namespace PlayerView {
// Some of what the player has gained on its way to a counter. Places are shares of the screen.
struct ResourceFlight {
  std::vector<Sprite> sprites;  // each flies as one of them
  Colour colour;
  int count = 1;
  Vector2 from, to;
  float durationMin = 0.6f, durationMax = 0.6f;  // seconds
  float bow = 40;                                // how far a way may bend, on a screen 1242 wide
  double amount = 0;                             // that they carry together
  float lies = 0;                                // seconds before they set off; until then they are unseen

  struct Landing {
    int landed = 0, all = 0;
    double amount = 0;
  };
  std::function<void(const Landing&)> whenLanded =
      {};  // each time that some arrive; at once if nobody sees them
};

// Lets them fly, in the player's time. Its object fills the screen.
class ResourceGainVisualizer : public Component {
 public:
  static constexpr int MAX_SPRITES_PER_ANIMATION_OBJECT = 48;
  FIELDS()

  void launch(ResourceFlight);
  void emptyAllActiveAnimationResourceChunks();  // they fly on and bring nothing
  bool HasActiveAnimations() const { return !m_flights.empty(); }
  int NumActiveAnimations() const { return static_cast<int>(m_flights.size()); }

 private:
  struct Flying {
    Ref<SceneObject> sprite;
    Vector2 offset;  // of the middle of its way
    float lifetime = 0, elapsed = 0;
  };
  struct Active {
    ResourceFlight flight;
    std::vector<Flying> flying;
    std::vector<double> chunks;  // that the next ones to land bring
  };
  void update() override;
  void disabled() override;
  void place(const Active&, const Flying&);
  void move(Active&, float seconds);

  std::vector<Active> m_flights;
  COMPONENT(ResourceGainVisualizer)
};
}  // namespace PlayerView
