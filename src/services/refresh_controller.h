#pragma once
#include <functional>
#include <list>
#include <memory>

#include "engine/scene/component.h"
#include "engine/system/random.h"
#include "engine/system/token.h"

namespace Service {
// Regularly requests something from the game server that changes there while the player plays.
struct IRefreshService {
  std::function<int64_t()> when;  // returns the server time from which on a new request is needed; 0: always
  std::function<bool()> ask;      // sends the request; returns false if that is not possible now
};

// Calls the refreshers, which request new data from the server. At most one sends a request in each frame.
class OnlineServiceRefreshController : public Component {
 public:
  // If no request was due or possible, the game looks again after a random time between these (seconds).
  static constexpr float MIN_REFRESH_TIME = 5, MAX_REFRESH_TIME = 20;
  // After its n-th request since the last ResetAll(), a refresher waits at least n times this many seconds.
  static constexpr int64_t RefreshDelay = 30;

  // Regularly calls this IRefreshService until the token is released. A permanent IRefreshService belongs in
  // service_plan.cpp.
  [[nodiscard]] Token AddServiceToList(IRefreshService);
  // Ends the delays between requests, so that requests that are due are sent soon.
  void ResetAll();

 private:
  void update() override;
  bool requestOneDueRefresh();

  struct RefreshServiceHolder {
    IRefreshService service;
    int64_t LastRefreshTime = 0;
    int RefreshCounter = 0;  // requests since the last ResetAll()
  };
  using Holders = std::list<std::shared_ptr<RefreshServiceHolder>>;
  std::shared_ptr<Holders> m_refreshers = std::make_shared<Holders>();
  double m_nextRefreshTime = 0;  // when the refreshers are checked next, in seconds since the program began
  // Random numbers only for this class: requests must not change the random numbers of the fight.
  Random m_chance{gameRandom().state};
};
}  // namespace Service
