#pragma once
#include "engine/screens/text.h"

namespace GameLogic {
struct Price;
}

namespace PlayerView {
// The price on a button. It does not know what the player owns: the button tells by its own look whether he
// can pay.
class SuperButtonCost : public Component {
 public:
  Ref<Text> m_text;
  Colour m_disabledColour, m_standardColour, m_loadingColour, m_ctaColour, m_ctsColour, m_socialColour;
  FIELDS(m_text, m_disabledColour, m_standardColour, m_loadingColour, m_ctaColour, m_ctsColour,
         m_socialColour)

  void SetCost(const GameLogic::Price&);
  void SetTextColours(int look);  // by what the button looks like: 0 if it cannot be used now

 private:
  COMPONENT(SuperButtonCost)
};
}  // namespace PlayerView
