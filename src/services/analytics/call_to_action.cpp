#include "services/analytics/call_to_action.h"

#include "engine/formats/json_records.h"
#include "engine/system/log.h"
#include "platform/storage/key_value_storage.h"
#include "services/analytics/analytics.h"
#include "services/binder.h"

namespace Service {
namespace {
struct CTAHistory {
  int NumberOfImpressionsThisSession = 0, ImpressionCount = 0, ConversionCount = 0;
  FIELDS(NumberOfImpressionsThisSession, ImpressionCount, ConversionCount)
};

// Without the prefix, a name from a server could overwrite other stored values.
std::string historyKey(const std::string& name) { return "analytics_cta/" + name; }

CTAHistory GetHistory(const std::string& name) {
  const auto text = platform::storage().TryGetValue<std::string>(historyKey(name));
  try {
    if (text) return fromJson<CTAHistory>(readJson(*text, name), name);
  } catch (const std::runtime_error& e) {
    logWarning(e.what());
  }
  return {};
}

void storeHistory(const std::string& name, const CTAHistory& history) {
  auto& storage = platform::storage();
  storage.SetValue(historyKey(name), toJson(history).text());
  storage.Flush();
}
}  // namespace

void CTAAnalytics::GenerateCTAEvent(const CallToAction& call, online::CountType type) {
  const auto analytics = Binder::System<Analytics>;
  if (!analytics) return;
  CTAHistory history = GetHistory(call.name);
  int& thisSession = analytics->Impressions[call.name];
  history.ConversionCount += type == online::CountType::Conversion;
  history.ImpressionCount += type == online::CountType::Impression;
  thisSession += type == online::CountType::Impression;
  history.NumberOfImpressionsThisSession = thisSession;
  AnalyticEvent event{"CTA_Event"};
  event.add("ImpressionName", call.name)
      .add("CountType", nameOf(type))
      .add("CTA_Category", call.category)
      .add("CTA_SubCategory", call.subcategory)
      .add("ImpressionsThisSession", thisSession)
      .add("FlowPlacement", nameOf(call.placement))
      .add("SecondsIntoSession", analytics->Session().SecondsThisSession(analytics->clock().utc))
      .add("RecentScreen", call.recentScreen)
      .add("RecentGameMode", "n/a")
      .add("ov:ImpressionCount", history.ImpressionCount)
      .add("ov:ConversionCount", history.ConversionCount);
  analytics->Send(event);
  storeHistory(call.name, history);
}
}  // namespace Service
