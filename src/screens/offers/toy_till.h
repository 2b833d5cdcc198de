#pragma once
#include <functional>
#include <optional>

#include "engine/motion/animator.h"
#include "engine/screens/text.h"

namespace PlayerView {
// What the phone's shop asks for a product, "€4.99"; empty if it does not sell it.
std::string priceOf(const std::string& productId);

// Lets the player pay for something that he has chosen. `deliver` asks the server for it while he waits; true
// if he has bought it and it was delivered.
//   if (!co_await payAtTill(product, "300 gems", [id] { return GameLogic::CmdBuyOffer(id); })) co_return;
Routine<bool> payAtTill(std::string productId, std::string goods, std::function<Routine<bool>()> deliver);

// Stands in for the phone's own shop. Its bill says first of all that nothing is charged.
class ToyTill : public Component {
 public:
  Ref<Text> m_total, m_product, m_price, m_discount, m_pays;
  FIELDS(m_total, m_product, m_price, m_discount, m_pays)

  void write(const std::string& goods, double euros);
  Routine<bool> asks();
  Routine<> leaves(bool sold);
  void works();

  void _Take() { m_answer = true; }
  void _Leave() { m_answer = false; }

 private:
  std::optional<bool> m_answer;
  CALLS(_Take, _Leave)
  COMPONENT(ToyTill)
};
}  // namespace PlayerView
