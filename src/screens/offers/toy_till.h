#pragma once
#include <functional>
#include <optional>

#include "engine/motion/animator.h"
#include "engine/screens/smart_text.h"

namespace PlayerView {
namespace StoreUtils {
// Returns the price of a product in the phone's shop, such as "€4.99"; empty if the shop does not sell it.
std::string GetPricing(const std::string& productId);
}  // namespace StoreUtils

// Lets the player pay for a product, then calls `deliver`. Returns true if he has paid and got the goods.
Routine<bool> payInPhoneShop(std::string productId,
                             std::string goods,  // names of the goods for the bill, such as "300 gems"
                             std::function<Routine<bool>()> deliver);  // requests the goods from the server

// Replaces the phone's shop. Shows a bill with the price and an equal discount: the player pays nothing.
class ToyTill : public Component {
 public:
  Ref<SmartText> m_total, m_product, m_price, m_discount, m_pays;
  FIELDS(m_total, m_product, m_price, m_discount, m_pays)

  void showGoodsAndPrice(const std::string& goods, double euros);
  Routine<bool> untilAnswered();
  Routine<> playLeaving(bool sold);
  void showBusy();

  void _Take() { m_answer = true; }
  void _Leave() { m_answer = false; }

 private:
  std::optional<bool> m_answer;
  CALLS(_Take, _Leave)
  COMPONENT(ToyTill)
};
}  // namespace PlayerView
