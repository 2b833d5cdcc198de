#pragma once
#include "engine/screens/controls.h"
#include "services/analytics/call_to_action.h"

namespace PlayerView {
// Sends a statistics event when the player taps the button. Nothing in the game uses it yet.
class CTAButtonTracker : public Component {
 public:
  FreeText m_event;  // the name of this button in the statistics
  Service::CTACategory m_CTACategory{};
  FreeText m_subCategory;
  Service::FlowPlacement m_flowPlacement{};
  Ref<Button> m_conversionButton;
  WORDS(m_event, m_CTACategory)
  FIELDS(m_event, m_CTACategory, m_subCategory, m_flowPlacement, m_conversionButton)

  // Counts that the player has seen the button. No screen calls this function yet.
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
