#pragma once
#include "screens/store/store.h"

namespace PlayerView {
// The shop's button for the offerwall, where players earn gems by trying other companies' offers.
class PremiumStoreContent : public StoreSection {
 public:
  Ref<SceneObject> m_offerwallButton;
  FIELDS(m_offerwallButton)

  void Initialise() override;
  void ShowOfferwall();
  CALLS(ShowOfferwall)
  COMPONENT(PremiumStoreContent)
};

// A notice shown for four seconds. Then the offerwall opens, a list of apps with which players earn gems.
class OfferwallPopupContent : public Shows<menus::Offerwall> {
 public:
  FIELDS()
  std::string title() const override;
  Routine<> onShow() override;
  bool onBackgroundOverlayClicked() override { return true; }
  bool AllowsClosingViaBackButton() const override { return false; }

 private:
  Routine<> closeAfterDelay();
  RoutineHandle m_leaving;
  COMPONENT(OfferwallPopupContent)
};
}  // namespace PlayerView
