#pragma once
#include <memory>
#include <vector>

#include "engine/formats/json.h"
#include "engine/scene/event.h"

namespace platform {
// A company that learns how games are played. It knows events by their names and attributes.
class StatisticsService {
 public:
  virtual ~StatisticsService() = default;
  virtual void resumeSession() {}
  virtual void pauseSession() {}
  // When it happened is in UTC. False if the service is not ready yet: then it is told again a little later.
  virtual bool send(const std::string& event, double when, const Json& attributes) = 0;
  virtual void setUserId(const std::string&) {}
};

// The stand-ins, until others take their places: one writes events.jsonl, by the other the crash log names
// the player.
std::vector<std::unique_ptr<StatisticsService>>& statisticsServices();

// Knows which advert has led a player here, and is told when he has come far enough to have been worth it.
class AttributionService {
 public:
  virtual ~AttributionService() = default;
  struct Maker {
    std::string key, bundleId;
    bool debugLogging = false;
  };
  virtual void begin(const Maker&) = 0;
  virtual void report(const std::string& event, const Json& attributes) = 0;

  // At any time once it has begun, or never: {"media_source":"…","af_siteid":"…","campaign":"…"}, the link of
  // an advert that has opened the game, and why it cannot tell.
  Event<const Json&> ReceivedConversionData;
  Event<const std::string&> ReceivedConversionDataWithError, AppOpenedAttribution,
      AppOpenedAttributionFailure;
};

// The stand-in. The phone's file conversion.json says where the player has come from, and its "link" which
// advert has opened the game; without it nobody knows. What is reported stands in attribution.jsonl.
std::unique_ptr<AttributionService>& attributionService();
}  // namespace platform
