#pragma once
#include "engine/system/token.h"
#include "ui/menus/menu.h"

namespace PlayerView {
// Returns the URL of customer support, with the facts about player and device that support needs.
std::string supportUrl(const Clock&);

// Asks whether the player likes the game, and then for a rating or for a message to customer support.
class RatePopupContent : public MenuContent {
 public:
  Ref<SceneObject> InitialState, PositiveState, NegativeState;
  FIELDS(InitialState, PositiveState, NegativeState)

  void onPreShow() override;
  std::string title() const override;
  bool AllowsClosingViaBackButton() const override { return false; }
  bool onBackButtonClicked() override;

  void OnThumbsUpPressed();
  void OnThumbsDownPressed();
  void OnRateButtonClicked();
  void OnDontRateButtonClicked();
  void OnContactUsClicked();
  void OnDontContactButtonClicked();

 private:
  void show(const SceneObject& state);
  CALLS(OnThumbsUpPressed, OnThumbsDownPressed, OnRateButtonClicked, OnDontRateButtonClicked,
        OnContactUsClicked, OnDontContactButtonClicked)
  COMPONENT(RatePopupContent)
};
}  // namespace PlayerView
