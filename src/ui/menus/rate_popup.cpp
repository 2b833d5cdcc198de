#include "ui/menus/rate_popup.h"

#include "data/localisation/localisation_utility.h"
#include "engine/content/call.h"
#include "online/platform/links.h"
#include "online/platform/trivane_manager.h"
#include "online/records/account.h"
#include "platform/device/browser.h"
#include "player/binder.h"
#include "services/analytics/call_to_action.h"
#include "ui/menus/menu_system.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(RatePopupContent)
SPENDING_CALLS(RatePopupContent, OnThumbsUpPressed, OnThumbsDownPressed, OnRateButtonClicked,
               OnContactUsClicked)

namespace {
using enum online::CountType;

void SendAnalytics(online::CountType count, std::string_view subcategory, std::string_view name) {
  Service::CTAAnalytics::GenerateCTAEvent({.name = std::string(name),
                                           .category = "RateGame",
                                           .subcategory = std::string(subcategory),
                                           .placement = Service::FlowPlacement::InGame},
                                          count);
}
bool refusesMenuChanges() { return Binder::System<MenuSystem>->refusesMenuChanges(); }
}  // namespace

std::string supportUrl(const Clock& clock) {
  const auto platform = GameLogic::Binder::TrivaneManager;
  return backend::CustomerSupport(platform ? platform->users.CurrentUser() : nullptr, clock.utc,
                                  clock.unscaledTime);
}

std::string RatePopupContent::title() const { return data::L("MINIPOPUP_RATE_GAME_TITLE"); }

void RatePopupContent::onPreShow() {
  show(*InitialState);
  SendAnalytics(Impression, "HavingFun", "RateGame");
}

void RatePopupContent::show(const SceneObject& state) {
  for (const auto& one : {InitialState, PositiveState, NegativeState}) one->setActive(one.get() == &state);
}

bool RatePopupContent::onBackButtonClicked() {
  InitialState->active() ? OnThumbsUpPressed() : OnDontRateButtonClicked();
  return true;
}

void RatePopupContent::OnThumbsUpPressed() {
  if (refusesMenuChanges()) return;
  SendAnalytics(Conversion, "HavingFun", "ThumbsUp");
  SendAnalytics(Impression, "ThumbsUp", "ThumbsUp");
  show(*PositiveState);
}

void RatePopupContent::OnThumbsDownPressed() {
  if (refusesMenuChanges()) return;
  SendAnalytics(Conversion, "HavingFun", "ThumbsDown");
  SendAnalytics(Impression, "ThumbsDown", "ThumbsDown");
  show(*NegativeState);
}

void RatePopupContent::OnRateButtonClicked() {
  if (refusesMenuChanges()) return;
  SendAnalytics(Conversion, "ThumbsUp", "RateNow");
  platform::openUrl(backend::RateGame());
  _Close();
}

void RatePopupContent::OnDontRateButtonClicked() {
  if (refusesMenuChanges()) return;
  SendAnalytics(Conversion, "ThumbsDown", "NoThanks");
  SendAnalytics(Impression, "ThumbsDown", "ThumbsDown");
  _Close();
}

void RatePopupContent::OnContactUsClicked() {
  if (refusesMenuChanges()) return;
  SendAnalytics(Conversion, "ThumbsDown", "ContactUs");
  platform::openUrl(supportUrl(clock()));
  _Close();
}

void RatePopupContent::OnDontContactButtonClicked() {
  if (refusesMenuChanges()) return;
  SendAnalytics(Conversion, "ThumbsDown", "NoThanks");
  _Close();
}
}  // namespace PlayerView
