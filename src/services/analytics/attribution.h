#pragma once
#include <set>

#include "services/analytics/analytics.h"

namespace Service {
// Tells whoever has advertised the game when a player has come far enough to have been worth it, and knows
// which advert has led him here.
class Attribution : public Component {
 public:
  std::set<std::string, std::less<>> EventsToTrack;  // are passed on as they are
  int lastLesson = -1;                               // of the first lessons

  // Why nobody knows where the player has come from, the advert's link that has opened the game, and why
  // there is none; empty until the service says so.
  std::string ConversionError, AttributionLink, AttributionError;

  void AttachCommonSegmentationParams(AnalyticEvent*);

  // As the attribution service calls it; empty: it is no milestone.
  std::string ProcessAppEvent(const AnalyticEvent&) const;

 private:
  void enabled() override;
  void onSent(const AnalyticEvent&);
  void NotifyReceivedConversionData(const Json&);
  void NotifyReceivedConversionDataWithError(const std::string& error) { ConversionError = error; }
  void NotifyAppOpenedAttribution(const std::string& link) { AttributionLink = link; }
  void NotifyAppOpenedAttributionFailure(const std::string& error) { AttributionError = error; }

  std::optional<Json> m_conversionData;  // where the player has come from; none until it is known
};
}  // namespace Service
