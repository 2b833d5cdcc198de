#pragma once
#include <array>
#include <string>
#include <vector>

#include "engine/screens/text.h"

namespace PlayerView {
struct ItemCost {
  FreeText Id;  // also the name of its icon
  int Value = 0;
  WORDS(Id, Value)
  FIELDS(Id, Value)
};

// What a button asks for. Nothing at all is free.
struct SuperButtonCostData {
  int PremiumCurrency = 0;
  double SoftCurrency = 0;
  std::vector<ItemCost> Items;
  LINES(Items)
  FIELDS(PremiumCurrency, SoftCurrency, Items)

  static SuperButtonCostData Free() { return {}; }
  static SuperButtonCostData Gems(int amount) { return {.PremiumCurrency = amount, .Items = {}}; }
  static SuperButtonCostData Coins(double amount) { return {.SoftCurrency = amount, .Items = {}}; }
  static SuperButtonCostData FromId(std::string id, int amount) {
    return {.Items = {{std::move(id), amount}}};
  }
  bool IsFree() const { return PremiumCurrency < 1 && SoftCurrency < 1 && Items.empty(); }
};

// The price on a button. It does not know what the player owns: the button tells by its own look whether he
// can pay.
class SuperButtonCost : public Component {
 public:
  Ref<Text> m_softCurrencyText, m_premiumCurrencyText, m_freeText;
  Ref<SceneObject> m_items;  // a text for each further price, as many as there is room for
  Colour m_disabledColour, m_standardColour, m_loadingColour, m_ctaColour, m_ctsColour, m_socialColour;
  FIELDS(m_softCurrencyText, m_premiumCurrencyText, m_freeText, m_items, m_disabledColour, m_standardColour,
         m_loadingColour, m_ctaColour, m_ctsColour, m_socialColour)

  void SetCost(const SuperButtonCostData&);
  void Clear();
  void SetTextColours(int look);  // by what the button looks like: 0 if it cannot be used now

 private:
  std::vector<Ref<Text>> texts() const;
  COMPONENT(SuperButtonCost)
};
}  // namespace PlayerView
