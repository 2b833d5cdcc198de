#pragma once
#include <memory>
#include <vector>

#include "engine/formats/json.h"
#include "engine/scene/event.h"

namespace platform {
// A service that collects statistics about how the game is played. It identifies an event by its name and
// attributes.
class StatisticsService {
 public:
  virtual ~StatisticsService() = default;
  virtual void resumeSession() {}
  virtual void pauseSession() {}
  // Sends an event that happened at `when`, in seconds since 1970, UTC. Returns false if the service is not
  // ready yet: the caller must send the event again a little later.
  virtual bool send(const std::string& event, double when, const Json& attributes) = 0;
  virtual void setUserId(const std::string&) {}
};

// Returns the list of statistics services, which callers may change. It begins with two: one writes
// events.jsonl, the other one adds the player's id to the crash log.
std::vector<std::unique_ptr<StatisticsService>>& statisticsServices();

// Knows which ad has brought a player to the game. The game reports to it when he has reached certain goals.
class AttributionService {
 public:
  virtual ~AttributionService() = default;
  struct Maker {
    std::string key, bundleId;
    bool debugLogging = false;
  };
  virtual void begin(const Maker&) = 0;
  virtual void report(const std::string& event, const Json& attributes) = 0;

  // Passes where the player has come from: {"media_source":"…","af_siteid":"…","campaign":"…"}. Raised during
  // begin(), later, or never.
  Event<const Json&> ReceivedConversionData;
  // These events pass, in this order: why the ad is unknown, the link in an ad that has opened the game, and
  // why such a link is unknown.
  Event<const std::string&> ReceivedConversionDataWithError, AppOpenedAttribution,
      AppOpenedAttributionFailure;
};

// Returns the service that knows which ad has brought the player to the game. To replace the service, assign
// another one.
//
// The built-in one reads the ad from conversion.json in phoneFolder(), and writes what the game reports into
// attribution.jsonl.
std::unique_ptr<AttributionService>& attributionService();
}  // namespace platform
