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
  // ReceivedConversionDataWithError passes why it is unknown which ad has brought the player to the game.
  // AppOpenedAttribution passes the link of the ad that has opened the game, AppOpenedAttributionFailure why
  // there is no such link.
  Event<const std::string&> ReceivedConversionDataWithError, AppOpenedAttribution,
      AppOpenedAttributionFailure;
};

// Returns the attribution service. Another one can be assigned to it.
//
// The built-in one reads conversion.json in the phone's folder, which names the ad that has brought the
// player. "link" in this file is the link of the ad that has opened the game. Without the file, the service
// reports a failure. It writes the game's reports into attribution.jsonl.
std::unique_ptr<AttributionService>& attributionService();
}  // namespace platform
