#include "platform/phone/phone_shop.h"

#include <algorithm>

#include "engine/content/check.h"
#include "engine/content/resources.h"

namespace platform {
namespace {
const bool registeredAtStart = registerTableToCheck<PhonePrice>(PhonePrice::table);

class ToyShop : public PhoneShop {
 public:
  std::optional<PhonePrice> priceOf(const std::string& product) const override {
    static const auto prices = resources().table<PhonePrice>(PhonePrice::table);
    const auto found = std::ranges::find(prices, product, &PhonePrice::m_id);
    return found == prices.end() ? std::nullopt : std::optional(*found);
  }
};
}  // namespace

std::unique_ptr<PhoneShop>& phoneShop() {
  static std::unique_ptr<PhoneShop> shop = std::make_unique<ToyShop>();
  return shop;
}
}  // namespace platform
