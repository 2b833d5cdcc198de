#pragma once
#include <memory>
#include <vector>

#include "engine/formats/json.h"
#include "engine/scene/event.h"

namespace platform {
// A service that collects statistics about how the game is played.
class StatisticsService {
 public:
  virtual ~StatisticsService() = default;
  virtual void resumeSession() {}
  virtual void pauseSession() {}
  // Sends an event; `when` is in seconds since 1970. Returns false if it must be sent again later.
  virtual bool send(const std::string& event, double when, const Json& attributes) = 0;
  virtual void setUserId(const std::string&) {}
};

// Returns the list of statistics services, which callers may change.
std::vector<std::unique_ptr<StatisticsService>>& statisticsServices();

// Knows which ad has brought a player to the game.
class AttributionService {
 public:
  virtual ~AttributionService() = default;
  struct Maker {
    std::string key, bundleId;
    bool debugLogging = false;
  };
  virtual void begin(const Maker&) = 0;
  virtual void report(const std::string& event, const Json& attributes) = 0;

  // Passes data of the ad that brought the player, such as "campaign". Subscribe before begin().
  Event<const Json&> ReceivedConversionData;
  Event<const std::string&> ReceivedConversionDataWithError,  // passes the reason why the data is missing
      AppOpenedAttribution,         // raised when an ad has opened the game; passes the ad's link
      AppOpenedAttributionFailure;  // passes the reason why the ad's link is missing
};

// Returns the attribution service; assign another one to replace it.
std::unique_ptr<AttributionService>& attributionService();
}  // namespace platform
