#pragma once
#include "screens/store/store.h"

namespace PlayerView {
// The last row of the shop, where there is one: gems for trying what others advertise.
class PremiumStoreContent : public StoreSection {
 public:
  Ref<SceneObject> m_offerwallButton;
  FIELDS(m_offerwallButton)

  void Initialise() override;
  void ShowOfferwall();
  CALLS(ShowOfferwall)
  COMPONENT(PremiumStoreContent)
};

// A few seconds before the page of others opens. It goes by itself.
class OfferwallPopupContent : public Shows<menus::Offerwall> {
 public:
  FIELDS()
  std::string title() const override;
  Routine<> onShow() override;
  bool onBackgroundOverlayClicked() override { return true; }
  bool AllowsClosingViaBackButton() const override { return false; }

 private:
  Routine<> leaveSoon();
  RoutineHandle m_leaving;
  COMPONENT(OfferwallPopupContent)
};
}  // namespace PlayerView
