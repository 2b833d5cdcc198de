#pragma once
#include <functional>
#include <list>
#include <memory>

#include "engine/scene/component.h"
#include "engine/system/random.h"
#include "engine/system/token.h"

namespace Service {
// Regularly requests something that can change on the game server.
struct Refresher {
  std::function<int64_t()> when;  // returns the server time from which on a new request is needed; 0: always
  std::function<bool()> ask;      // sends the request; returns false if that is not possible now
};

// Runs all refreshers, and lets only one send a request in each frame.
class OnlineServiceRefreshController : public Component {
 public:
  // Limits for the random time between two checks of the refreshers, in seconds.
  static constexpr float MIN_REFRESH_TIME = 5, MAX_REFRESH_TIME = 20;
  // A refresher waits this many seconds longer after each of its requests.
  static constexpr int64_t RefreshDelay = 30;

  // Runs this Refresher until the token is released.
  [[nodiscard]] Token AddServiceToList(Refresher);
  // Sets the waiting times of all refreshers back to 0.
  void ResetAll();

 private:
  void update() override;
  bool requestOneDueRefresh();

  struct Holder {
    Refresher service;
    int64_t LastRefreshTime = 0;
    int RefreshCounter = 0;  // requests since the last ResetAll()
  };
  using Holders = std::list<std::shared_ptr<Holder>>;
  std::shared_ptr<Holders> m_refreshers = std::make_shared<Holders>();
  double m_nextRefreshTime = 0;  // when the refreshers are checked next, in seconds since the program began
  // Requests must not change the random numbers of the fight.
  Random m_chance{gameRandom().state};
};
}  // namespace Service
