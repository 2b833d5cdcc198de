#pragma once
#include <functional>
#include <list>
#include <memory>

#include "engine/scene/component.h"
#include "engine/system/random.h"
#include "engine/system/token.h"

namespace Service {
// Something that changes on the game server while the player plays.
struct Refresher {
  std::function<int64_t()> when;  // from this time of the game on it is out of date; 0: it always is
  std::function<bool()> ask;      // begins to ask for it; false if that cannot be now
};

// Decides who may ask the server again, so that it is asked neither by all at once nor over and over.
class OnlineServiceRefreshController : public Component {
 public:
  static constexpr float MIN_REFRESH_TIME = 5, MAX_REFRESH_TIME = 20;  // between checks that find nothing
  static constexpr int64_t RefreshDelay = 30;  // more after each time that somebody has asked

  // Is asked after those that were added before, until the token goes. What always refreshes is a line in
  // service_plan.cpp instead.
  [[nodiscard]] Token AddServiceToList(Refresher);
  // The player looks at something else: it is brought up to date without a delay.
  void ResetAll();

 private:
  void update() override;
  bool refreshOne();

  struct Holder {
    Refresher service;
    int64_t LastRefreshTime = 0;
    int RefreshCounter = 0;  // since the player looked elsewhere
  };
  using Holders = std::list<std::shared_ptr<Holder>>;
  std::shared_ptr<Holders> m_refreshers = std::make_shared<Holders>();
  double m_nextRefreshTime = 0;         // since the program began
  Random m_chance{gameRandom().state};  // its own: what is asked changes nothing in the fight
};
}  // namespace Service
