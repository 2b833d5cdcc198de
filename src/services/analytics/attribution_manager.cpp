#include "services/analytics/attribution_manager.h"

#include <algorithm>

#include "engine/system/log.h"
#include "platform/device/project_config.h"
#include "platform/phone/analytics_provider.h"
#include "services/binder.h"

namespace Service {
namespace {
struct Wanted {
  std::string_view attribute;
  Json value;
};
// A goal that the player has reached when a certain analytics event is sent.
struct Milestone {
  std::string_view event;  // name of the event; empty: any
  std::vector<Wanted> wanted;
  const char* name;
};
const std::vector<Milestone>& milestones() {
  constexpr auto districtsWon = "ov:LevelEnds", worlds = "ov:WorldProgress", rank = "ov:PlayerProgress";
  static const std::vector<Milestone> all{
      {EventIDs::SESSION_START, {{"Coldboot", true}}, "app_opening"},
      {EventIDs::IVI_COMPLETED, {}, "ivicompleted"},
      {"", {{"CTA_Category", "IVI"}, {"CountType", "Conversion"}}, "ivicompleted"},
      {EventIDs::LEVEL_END, {{districtsWon, 18}, {worlds, 0}}, "boss_killed_2"},
      {EventIDs::LEVEL_END, {{districtsWon, 6}, {worlds, 0}}, "boss_killed_1"},
      {EventIDs::PRESTIGE, {{districtsWon, 0}, {worlds, 1}}, "prestige_1"},
      {EventIDs::PLAYER_LEVEL_UP, {{rank, 7}}, "renown_7"},
      {EventIDs::PLAYER_LEVEL_UP, {{rank, 5}}, "renown_5"},
      {EventIDs::PLAYER_LEVEL_UP, {{rank, 3}}, "renown_3"}};
  return all;
}

Json asTexts(const Json& attributes) {
  Json texts = Json::Object();
  for (auto& [name, value] : *attributes.as<Json::Object>()) {
    const auto* text = value.as<std::string>();
    texts[name] = text ? *text : value.text();
  }
  return texts;
}
}  // namespace

void AttributionManager::enabled() {
  const auto analytics = Binder::System<Analytics>;
  on(analytics->Describing, &AttributionManager::AttachCommonSegmentationParams);
  on(analytics->Sent, &AttributionManager::onSent);
  auto& service = *platform::attributionService();
  on(service.ReceivedConversionData, &AttributionManager::NotifyReceivedConversionData);
  on(service.ReceivedConversionDataWithError, &AttributionManager::NotifyReceivedConversionDataWithError);
  on(service.AppOpenedAttribution, &AttributionManager::NotifyAppOpenedAttribution);
  on(service.AppOpenedAttributionFailure, &AttributionManager::NotifyAppOpenedAttributionFailure);
  const auto& config = platform::projectConfig();
  service.begin({config.AttributionKey, config.BundleIdentifier, config.AttributionDebugLogging});
}

namespace {
void logIfWanted(const std::string& answer) {
  if (platform::projectConfig().AttributionDebugLogging) logInfo("attribution service: " + answer);
}
}  // namespace

void AttributionManager::NotifyReceivedConversionData(const Json& data) {
  logIfWanted(data.text());
  if (data.as<Json::Object>()) m_conversionData = data;
}
void AttributionManager::NotifyReceivedConversionDataWithError(const std::string& error) {
  logIfWanted(error);
  ConversionError = error;
}

void AttributionManager::AttachCommonSegmentationParams(AnalyticEvent* event) {
  const auto say = [&](const char* attribute, const char* member) {
    event->add(attribute,
               m_conversionData ? m_conversionData->get<std::string>(member).value_or("None") : "Unknown");
  };
  say("MediaSource", "media_source");
  say("AdNetworkPublisherID", "af_siteid");
  say("AdCampaign", "campaign");
}

std::string AttributionManager::ProcessAppEvent(const AnalyticEvent& event) const {
  const auto has = [&](const Wanted& wanted) {
    const Json* value = event.find(wanted.attribute);
    return value && *value == wanted.value;
  };
  if (event.Name == EventIDs::FUNNEL_NUF) return has({"Progression", lastLesson}) ? "nufcompleted" : "";
  const Json* result = event.find("Result");
  const auto* how = result ? result->as<std::string>() : nullptr;
  if (event.Name == EventIDs::LEVEL_END && how && how->find("Lose") != how->npos) return "";
  const auto found = std::ranges::find_if(milestones(), [&](const Milestone& milestone) {
    return (milestone.event.empty() || milestone.event == event.Name) &&
           std::ranges::all_of(milestone.wanted, has);
  });
  return found == milestones().end() ? "" : found->name;
}

// Reports the milestone that the player reaches with this event, or else the event itself if `EventsToTrack`
// contains it.
void AttributionManager::onSent(const AnalyticEvent& event) {
  const std::string milestone = ProcessAppEvent(event);
  auto& service = *platform::attributionService();
  if (!milestone.empty())
    service.report(milestone, Json::Object());
  else if (EventsToTrack.contains(event.Name))
    service.report(event.Name, asTexts(event.Attributes));
}
}  // namespace Service
