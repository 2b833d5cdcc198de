#include "ui/widgets/button_cost.h"

#include "data/localisation/numbers.h"
#include "data/localisation/texts.h"

namespace PlayerView {
DEFINE_COMPONENT(SuperButtonCost)

namespace {
void show(Text& text, bool shown, std::string says) {
  text.object().setActive(shown);
  if (shown) text.text = std::move(says);
}
}  // namespace

void SuperButtonCost::SetCost(const SuperButtonCostData& cost) {
  Clear();
  m_items->setActive(!cost.Items.empty());
  if (cost.IsFree()) return m_freeText->object().setActive(true);
  show(*m_softCurrencyText, cost.SoftCurrency >= 1, data::GetSoftCurrencyString(cost.SoftCurrency));
  show(*m_premiumCurrencyText, cost.PremiumCurrency > 0,
       data::GetPremiumCurrencyString(cost.PremiumCurrency));
  for (size_t i = 0; i < std::min(cost.Items.size(), m_items->children().size()); ++i) {
    const auto& [id, value] = cost.Items[i];
    show(*m_items->children()[i]->find<Text>(), value > 0,
         data::FormatIcon(id) + data::FormatCurrency(value));
  }
}

void SuperButtonCost::Clear() {
  for (auto& text : texts()) text->object().setActive(false);
}

void SuperButtonCost::SetTextColours(int look) {
  const std::array colours{m_disabledColour, m_standardColour, m_loadingColour,
                           m_ctaColour,      m_ctsColour,      m_socialColour};
  for (auto& text : texts()) text->colour = colours.at(look);
}

std::vector<Ref<Text>> SuperButtonCost::texts() const {
  std::vector<Ref<Text>> all{m_softCurrencyText, m_premiumCurrencyText, m_freeText};
  for (auto& item : m_items->children()) all.push_back(item->find<Text>());
  return all;
}
}  // namespace PlayerView
