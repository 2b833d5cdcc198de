#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "engine/formats/json.h"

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
  // Answers at any time, or never: {"media_source":"…","af_siteid":"…","campaign":"…"}
  virtual void begin(const std::string& bundleId, std::function<void(const Json&)> answered) = 0;
  virtual void report(const std::string& event, const Json& attributes) = 0;
};

// The stand-in. The phone's file conversion.json says where the player has come from; without it nobody
// knows. What is reported stands in attribution.jsonl.
std::unique_ptr<AttributionService>& attributionService();
}  // namespace platform
