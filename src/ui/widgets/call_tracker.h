#pragma once
#include "engine/screens/controls.h"
#include "services/analytics/call_to_action.h"

namespace PlayerView {
// Stands on a button that asks the player to do something, and tells the statistics when he does. That it was
// seen, its screen says.
class CTAButtonTracker : public Component {
 public:
  FreeText m_event;  // what it is called
  Service::CTACategory m_CTACategory{};
  FreeText m_subCategory;
  Service::FlowPlacement m_flowPlacement{};
  Ref<Button> m_conversionButton;
  WORDS(m_event, m_CTACategory)
  FIELDS(m_event, m_CTACategory, m_subCategory, m_flowPlacement, m_conversionButton)

  void TriggerImpression() const { GenerateEvent(online::CountType::Impression); }
  void TriggerClick() const { GenerateEvent(online::CountType::Click); }
  void TriggerConversion() const { GenerateEvent(online::CountType::Conversion); }

 private:
  void enabled() override;
  void onClick() { TriggerConversion(); }
  void GenerateEvent(online::CountType) const;
  COMPONENT(CTAButtonTracker)
};
}  // namespace PlayerView
