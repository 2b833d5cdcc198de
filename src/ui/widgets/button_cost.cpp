#include "ui/widgets/button_cost.h"

#include <array>

#include "data/localisation/localisation_utility.h"
#include "player/rewards/price.h"
#include "ui/widgets/prizes.h"

namespace PlayerView {
DEFINE_COMPONENT(SuperButtonCost)

void SuperButtonCost::SetCost(const GameLogic::Price& price) {
  m_text->text = isFree(price) ? data::L("UI_PROMPT_FREE") : amountsAsText(price);
}

void SuperButtonCost::SetTextColours(int buttonState) {
  const std::array colours{m_disabledColour, m_standardColour, m_loadingColour,
                           m_ctaColour,      m_ctsColour,      m_socialColour};
  m_text->colour = colours.at(size_t(buttonState));
}
}  // namespace PlayerView
