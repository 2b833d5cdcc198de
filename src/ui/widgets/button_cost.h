#pragma once
#include "engine/screens/smart_text.h"

namespace GameLogic {
struct Price;
}

namespace PlayerView {
// Shows the price on a button. Does not check whether the player can pay it.
class SuperButtonCost : public Component {
 public:
  Ref<SmartText> m_text;
  Colour m_disabledColour, m_standardColour, m_loadingColour, m_ctaColour, m_ctsColour, m_socialColour;
  FIELDS(m_text, m_disabledColour, m_standardColour, m_loadingColour, m_ctaColour, m_ctsColour,
         m_socialColour)

  void SetCost(const GameLogic::Price&);
  // Sets the colour of the price. `buttonState`: a SuperButton::ButtonState, or 0 for a disabled button.
  void SetTextColours(int buttonState);

 private:
  COMPONENT(SuperButtonCost)
};
}  // namespace PlayerView
