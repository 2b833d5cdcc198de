#include "services/promotion/cross_promotion.h"

#include <charconv>
#include <cmath>

#include "core/root/binder.h"
#include "data/localisation/localisation.h"
#include "engine/device/application.h"
#include "engine/device/screen.h"
#include "engine/formats/bytes.h"
#include "engine/formats/json.h"
#include "engine/formats/utf8.h"
#include "engine/system/log.h"
#include "platform/device/parameters.h"
#include "platform/device/project_config.h"
#include "platform/storage/key_value_storage.h"

namespace Service {
namespace {
constexpr auto LastIdKey = "xp:li", LastTimeKey = "xp:lt";

struct Promotion {
  std::string url;
  int id = 0;
};
// Returns none if the request has failed, or if the answer has no URL or no id.
std::optional<Promotion> readPromotion(const online::Exchange& exchange) {
  const auto& answer = exchange.response();
  if (exchange.timedOut() || !answer.error.empty() || answer.status != 200 || answer.body.empty()) return {};
  try {
    const Json json = readJson(answer.body, "promotion");
    const Json* told = json.find("ResponseObject");
    const auto url = told ? told->get<std::string>("url") : std::nullopt;
    const Json* id = told ? told->find("id") : nullptr;
    if (!url || !id) return {};
    Promotion promotion{*url};
    if (const auto* text = id->as<std::string>())
      std::from_chars(text->data(), text->data() + text->size(), promotion.id);
    else
      promotion.id = int(id->nearestWholeNumber().value_or(0));
    return promotion;
  } catch (const std::runtime_error& e) {
    logWarning(e.what());
    return {};
  }
}
}  // namespace

void CrossPromo::enabled() {
  on(application().paused, &CrossPromo::onPaused);
  on(App::Binder::EventBus.OnBeginHardReset, &CrossPromo::Pause);
  on(App::Binder::EventBus.OnBootFlowComplete, &CrossPromo::onBootFlowComplete);
}

void CrossPromo::onBootFlowComplete() {
  Resume();
  if (m_isLoaded) OnWebViewLoaded(true);
}

void CrossPromo::onPaused(bool paused) {
  if (!paused && !m_webView && !m_paused) Restart();
}

void CrossPromo::Stop() {
  m_asking.stop();
  if (m_webView) m_webView->Hide();
  m_heard.clear();
  m_backKey.release();
  m_webView.reset();
  m_shown = m_isLoaded = false;
}

void CrossPromo::Restart() {
  Stop();
  if (m_site.empty() || platform::projectConfig().AppShortName.empty()) return;
  PreviousPromo = platform::storage().TryGetValue<int32_t>(LastIdKey).value_or(0);
  DiffTime = std::llrint(clock().utc) - platform::storage().TryGetValue<int64_t>(LastTimeKey).value_or(0);
  start(m_asking, OpenWebLink(GetUrl()));
}

std::string CrossPromo::GetUrl() const {
  const auto& project = platform::projectConfig();
  const auto& device = platform::parameters();
  const std::pair<const char*, std::string> facts[] = {
      {"sessions", std::to_string(platform::SessionCount())},
      {"last_id", std::to_string(PreviousPromo)},
      {"platform", urlEncode(device.OS)},
      {"hardware", urlEncode(device.DeviceName)},
      {"version", urlEncode(project.AppVersion)},
      {"resolution", std::to_string(screen().width) + "x" + std::to_string(screen().height)},
      {"seconds_since_last", std::to_string(DiffTime)},
      {"os_version", urlEncode(device.OsVersion)},
      {"locale", urlEncode(device.Locale)},
      {"xpromo_version", "2"},
      {"language", lowerCase(data::localisation().SelectedLanguage().ShortCode)}};
  std::string address = m_site + "/xpromo/?games[]=" + urlEncode(project.AppShortName);
  for (auto& [name, value] : facts) address += "&" + std::string(name) + "=" + value;
  return address;
}

Routine<> CrossPromo::OpenWebLink(std::string requestUrl) {
  constexpr int patience = 40;
  const auto exchange = m_transport.send({.address = std::move(requestUrl), .timeout = patience});
  co_await until([&exchange] { return exchange.done(); });
  const auto promotion = readPromotion(exchange);
  if (!promotion) co_return;
  m_lastPromoId = promotion->id;
  m_webView = std::make_unique<platform::WebView>();
  m_heard.push_back(
      m_webView->WebViewLoaded.connect([this](bool successful) { OnWebViewLoaded(successful); }));
  m_heard.push_back(m_webView->WebViewClosed.connect([this] { OnWebViewClosed(); }));
  m_backKey = App::Binder::BackKey.addListener(App::BackKeyRank::CrossPromotion, [this] {
    OnWebViewClosed();
    return App::BackKeyAnswer::Hidden;
  });
  m_webView->Load(promotion->url);
  // Close a page that has failed to load: otherwise it would use up each press of the back key.
  if (m_webView && !m_isLoaded) Stop();
}

void CrossPromo::OnWebViewLoaded(bool successful) {
  m_isLoaded = successful;
  if (!successful || m_paused || m_shown) return;
  m_shown = true;
  m_webView->Show();
}

void CrossPromo::OnWebViewClosed() {
  if (!m_shown) return;
  const int id = m_lastPromoId;
  Stop();
  platform::storage().SetValue(LastIdKey, int32_t{id});
  platform::storage().SetValue(LastTimeKey, int64_t{std::llrint(clock().utc)});
}
}  // namespace Service
