#pragma once
#include <set>

#include "services/analytics/analytics.h"

namespace Service {
// Reports the player's milestones to the attribution service, to find out which adverts bring lasting
// players.
class AttributionManager : public Component {
 public:
  // Names of events that are reported even if they are no milestone. There are none so far.
  std::set<std::string, std::less<>> EventsToTrack;
  // The highest number that an `Analytics` step of the lessons has; -1: not known yet.
  int lastLesson = -1;

  std::string ConversionError;   // why it is unknown which advert has brought the player
  std::string AttributionLink;   // the link in the advert that has opened the game
  std::string AttributionError;  // why `AttributionLink` is empty

  void AttachCommonSegmentationParams(AnalyticEvent*);

  // Returns the name of the milestone that the player reaches with this event, or an empty text.
  std::string ProcessAppEvent(const AnalyticEvent&) const;

 private:
  void enabled() override;
  void onSent(const AnalyticEvent&);
  void NotifyReceivedConversionData(const Json&);
  void NotifyReceivedConversionDataWithError(const std::string& error);
  void NotifyAppOpenedAttribution(const std::string& link) { AttributionLink = link; }
  void NotifyAppOpenedAttributionFailure(const std::string& error) { AttributionError = error; }

  // Which advert has brought the player; none until the service reports it.
  std::optional<Json> m_conversionData;
};
}  // namespace Service
