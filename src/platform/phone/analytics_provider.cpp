#include "platform/phone/analytics_provider.h"

#include "engine/formats/dates.h"
#include "engine/formats/utf8.h"
#include "engine/system/files.h"
#include "engine/system/log.h"
#include "platform/device/crash_log.h"
#include "platform/phone/phone.h"

namespace platform {
namespace {
// Adds a text to an event, as the field `name`. A long text is split into several fields: NAME0, NAME1 …
void addText(Json& line, const std::string& name, const std::string& text) {
  // Services for statistics refuse longer texts.
  constexpr size_t longest = 255;
  if (countCodePoints(text) <= longest) {
    line[name] = text;
    return;
  }
  size_t begin = 0, at = 0;
  for (int piece = 0; begin < text.size(); ++piece, begin = at) {
    for (size_t i = 0; i < longest && at < text.size(); ++i) nextUtf8(text, at);
    line[name + std::to_string(piece)] = text.substr(begin, at - begin);
  }
}

class CloudAnalyticsProvider : public AnalyticsProvider {
 public:
  bool Send(const std::string& event, double when, const Json& attributes) override {
    Json line;
    line["at"] = formatDate(TimeUtil::ToDateTime(when), "yyyy-MM-dd HH:mm:ss.fff");
    line["event"] = event;
    line["user"] = m_user;
    for (const auto& [name, value] : *attributes.as<Json::Object>()) {
      if (const auto* text = value.as<std::string>())
        addText(line, name, *text);
      else
        line[name] = value;
    }
    appendPhoneRecord("events", *line.as<Json::Object>());
    return true;
  }
  void SetUserID(const std::string& id) override { m_user = id; }

 private:
  std::string m_user;
};

class CrashReportAnalyticsProvider : public AnalyticsProvider {
 public:
  bool Send(const std::string&, double, const Json&) override { return true; }
  void SetUserID(const std::string& id) override { ZQTLogger::CrashReport::SetKeyValue("User", id); }
};

class BuiltInAttribution : public AttributionService {
 public:
  void begin(const AppSettings&) override {
    // conversion.json holds the simulated answer of the attribution service: which advert has brought the
    // player to the game.
    const auto path = simulatedPhoneFolder() / "conversion.json";
    try {
      const auto text = readFileIfAny(path);
      if (!text) return ReceivedConversionDataWithError("there is no " + path.filename().string());
      const Json data = readJson(*text, path.string());
      ReceivedConversionData(data);
      if (const auto address = data.get<std::string>("link")) AppOpenedAttribution(*address);
    } catch (const std::runtime_error& e) {
      logWarning(e.what());
      ReceivedConversionDataWithError(e.what());
    }
  }
  void report(const std::string& event, const Json& attributes) override {
    appendPhoneRecord("attribution", {{"event", event}, {"attributes", attributes}});
  }
};
}  // namespace

std::vector<std::unique_ptr<AnalyticsProvider>>& analyticsProviders() {
  static auto services = [] {
    std::vector<std::unique_ptr<AnalyticsProvider>> all;
    all.push_back(std::make_unique<CloudAnalyticsProvider>());
    all.push_back(std::make_unique<CrashReportAnalyticsProvider>());
    return all;
  }();
  return services;
}

std::unique_ptr<AttributionService>& attributionService() {
  static std::unique_ptr<AttributionService> service = std::make_unique<BuiltInAttribution>();
  return service;
}
}  // namespace platform
