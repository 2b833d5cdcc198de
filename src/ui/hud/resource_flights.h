#pragma once
#include <functional>
#include <vector>

#include "engine/screens/image.h"

namespace PlayerView {
// Coins, gems and the like that fly to a counter. Positions are shares of the screen.
struct ResourceFlight {
  std::vector<Sprite> sprites;  // each image is one of these, chosen at random
  Colour colour;
  int count = 1;
  Vector2 from, to;
  float durationMin = 0.6f, durationMax = 0.6f;  // range of the random duration of a flight, in seconds
  double amount = 0;                             // how much all images together add to the counter
  float delay = 0;                               // seconds before the images appear and begin to fly

  struct Landing {
    int landed = 0, all = 0;
    double amount = 0;
  };
  // Called each time that images reach the counter, or at once for images that cannot be shown.
  std::function<void(const Landing&)> whenLanded = {};
};

// Lets images, such as coins and gems, fly to their counter in the HUD.
class ResourceGainVisualizer : public Component {
 public:
  static constexpr int MAX_SPRITES_PER_ANIMATION_OBJECT = 48;
  // The same limit during a frenzy, on phones that are not fast.
  static constexpr int MAX_SPRITES_PER_ANIMATION_OBJECT_PERFORMANCE_MODE = 1;
  FIELDS()

  using Component::animate;
  void animate(ResourceFlight);
  // Sets the amounts of all flying images to 0. They fly on, but add nothing to the counter when they arrive.
  void emptyAllActiveAnimationResourceChunks();
  bool HasActiveAnimations() const { return !m_flights.empty(); }
  int NumActiveAnimations() const { return static_cast<int>(m_flights.size()); }

 private:
  struct Flying {
    Ref<SceneObject> sprite;
    // How far the middle of the path is from the straight line, in design pixels (a phone is 1242 wide).
    Vector2 OffsetScreen;
    float lifetime = 0, elapsed = 0;
  };
  struct Active {
    ResourceFlight flight;
    std::vector<Flying> flying;
    // How many coins or gems each flying image adds to the counter when it arrives.
    std::vector<double> chunks;
  };
  void update() override;
  void disabled() override;
  void place(const Active&, const Flying&);
  void move(Active&, float seconds);

  std::vector<Active> m_flights;
  COMPONENT(ResourceGainVisualizer)
};
}  // namespace PlayerView
