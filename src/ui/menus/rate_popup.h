#pragma once
#include "engine/system/token.h"
#include "ui/menus/menu.h"

namespace PlayerView {
std::string supportAddress(const Clock&);  // of those who help, with what they need to know

// Asks whether the player likes the game. Who does may say so in the store, who does not may tell us why.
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
