#pragma once
#include <memory>
#include <optional>
#include <string>

#include "engine/fields/demands.h"
#include "engine/fields/fields.h"

namespace platform {
// What the phone's shop asks for a product.
struct PhonePrice {
  static constexpr std::string_view table = "Data/Catalogues/PhonePrices";
  FreeText m_id;
  Positive<double> m_euros;
  WORDS(m_id, m_euros)
  FIELDS(m_id, m_euros)
};

// The phone's own shop, where players pay for what a game sells.
class PhoneShop {
 public:
  virtual ~PhoneShop() = default;
  virtual std::optional<PhonePrice> priceOf(const std::string& product) const = 0;  // none: not sold there
};

// The stand-in, until another one takes its place. Its prices are rows, and it charges nothing: the game
// shows a toy till in its place, which says so.
std::unique_ptr<PhoneShop>& phoneShop();
}  // namespace platform
