#pragma once
#include <functional>
#include <list>
#include <memory>

#include "engine/scene/component.h"
#include "engine/system/random.h"
#include "engine/system/token.h"

namespace Service {
// Keeps something up to date that changes on the game server while the player plays.
struct Refresher {
  std::function<int64_t()> when;  // server time from which on the value is out of date; 0: always
  std::function<bool()> ask;      // sends the request; returns false if that is not possible now
};

// Lets refreshers ask the server one at a time, and each of them less often the more it has asked already.
class OnlineServiceRefreshController : public Component {
 public:
  // Seconds until the next check if nothing was out of date.
  static constexpr float MIN_REFRESH_TIME = 5, MAX_REFRESH_TIME = 20;
  // A refresher waits so many seconds longer after each of its requests.
  static constexpr int64_t RefreshDelay = 30;

  // Adds a refresher until the token is released. Its turn comes after those that were added earlier.
  // Refreshers that the game always needs are lines in service_plan.cpp instead.
  [[nodiscard]] Token AddServiceToList(Refresher);
  // Lets all refreshers ask again without waiting. Called when the player opens another screen or tab.
  void ResetAll();

 private:
  void update() override;
  bool refreshOne();

  struct Holder {
    Refresher service;
    int64_t LastRefreshTime = 0;
    int RefreshCounter = 0;  // requests since the last ResetAll()
  };
  using Holders = std::list<std::shared_ptr<Holder>>;
  std::shared_ptr<Holders> m_refreshers = std::make_shared<Holders>();
  double m_nextRefreshTime = 0;  // in seconds since the program began
  // Its own random numbers: requests must not change those of the fight.
  Random m_chance{gameRandom().state};
};
}  // namespace Service
