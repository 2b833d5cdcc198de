#pragma once
#include <memory>
#include <optional>
#include <string>

#include "engine/fields/demands.h"
#include "engine/fields/fields.h"

namespace platform {
// The price of a product in the phone's shop.
struct PhonePrice {
  static constexpr std::string_view table = "Data/Catalogues/PhonePrices";
  FreeText m_id;
  Positive<double> m_euros;
  WORDS(m_id, m_euros)
  FIELDS(m_id, m_euros)
};

// The phone's own shop, where players pay real money for what a game sells.
class PhoneShop {
 public:
  virtual ~PhoneShop() = default;
  // Returns none if the shop does not sell the product.
  virtual std::optional<PhonePrice> priceOf(const std::string& product) const = 0;
};

// Returns the phone's shop, which knows the prices of products; assign another one to replace it.
std::unique_ptr<PhoneShop>& phoneShop();
}  // namespace platform
