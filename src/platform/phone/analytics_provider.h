#pragma once
#include <memory>
#include <vector>

#include "engine/formats/json.h"
#include "engine/scene/event.h"

namespace platform {
// A service that collects statistics about how the game is played.
class AnalyticsProvider {
 public:
  virtual ~AnalyticsProvider() = default;
  virtual void ResumeSession() {}
  virtual void PauseSession() {}
  // Sends an event. `when`: seconds since 1970, UTC. Returns false if the event must be sent again later.
  virtual bool Send(const std::string& event, double when, const Json& attributes) = 0;
  virtual void SetUserID(const std::string&) {}
};

// Returns the list of statistics services. Callers may add others, and remove the built-in ones.
std::vector<std::unique_ptr<AnalyticsProvider>>& analyticsProviders();

// Knows which ad has brought a player to the game. The game reports to it when he has reached certain goals.
class AttributionService {
 public:
  virtual ~AttributionService() = default;
  struct AppSettings {
    std::string key, bundleId;
    bool debugLogging = false;
  };
  virtual void begin(const AppSettings&) = 0;
  virtual void report(const std::string& event, const Json& attributes) = 0;

  // Passes which advert has brought the player: {"media_source":"…","af_siteid":"…","campaign":"…"}.
  // Subscribe before begin().
  Event<const Json&> ReceivedConversionData;
  Event<const std::string&> ReceivedConversionDataWithError,  // passes the text of the error
      AppOpenedAttribution,         // raised when an ad has opened the game; passes the ad's link
      AppOpenedAttributionFailure;  // passes the text of the error; the built-in simulation never raises it
};

// Returns the service that knows which ad has brought the player. Assign another one to replace the built-in
// simulation.
std::unique_ptr<AttributionService>& attributionService();
}  // namespace platform
