#include "screens/offers/toy_till.h"

#include "core/root/binder.h"
#include "data/localisation/localisation.h"
#include "engine/content/call.h"
#include "engine/content/resources.h"
#include "engine/formats/text.h"
#include "engine/scene/scene.h"
#include "platform/phone/phone_shop.h"
#include "player/commands/execute.h"
#include "services/binder.h"
#include "services/catalogue/product_catalogue.h"
#include "ui/menus/menu_system.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(ToyTill)
SPENDING_CALLS(ToyTill, _Take)

namespace {
// Returns "€4.99" or "4,99 €", depending on the language.
std::string inEuros(double amount) {
  const Culture& culture = data::localisation().culture();
  return StringUtils::Format(culture, culture.euros, amount);
}

// Returns the current price of a product, or nothing if it is not sold.
std::optional<platform::PhonePrice> listedPrice(const std::string& productId) {
  const auto catalogue = Service::Binder::System<Service::ProductCatalogue>;
  const auto* product = catalogue ? catalogue->TryGetProduct(productId) : nullptr;
  const auto* listing = product && product->Enabled() ? product->PurchaseInformation() : nullptr;
  return listing ? listing->Pricing() : std::nullopt;
}
}  // namespace

std::string StoreUtils::GetPricing(const std::string& productId) {
  const auto price = listedPrice(productId);
  return price ? inEuros(price->m_euros) : "";
}

Routine<bool> payInPhoneShop(std::string productId, std::string goods,
                             std::function<Routine<bool>()> deliver) {
  const auto price = listedPrice(productId);
  if (!price) co_return false;
  const Ref<ToyTill> till = resources()
                                .instantiate("Prefabs/UI/ToyTill", Binder::System<MenuSystem>->object())
                                ->findHere<ToyTill>();
  const Token clearsAway([till] {
    if (till) till->object().destroy();
  });
  const Token backKey = App::Binder::BackKey.addListener(App::BackKeyRank::CrossPromotion, [till] {
    if (till) till->_Leave();
    return App::BackKeyAnswer::Done;
  });
  till->showGoodsAndPrice(goods, price->m_euros);
  bool isSold = co_await till->untilAnswered();
  if (isSold) {
    till->showBusy();
    const auto delivered = co_await GameLogic::execute(deliver());
    isSold = delivered.Data();
  }
  co_await till->playLeaving(isSold);
  co_return isSold;
}

void ToyTill::showGoodsAndPrice(const std::string& goods, double euros) {
  m_product->text = goods;
  m_price->text = inEuros(euros);
  m_discount->text = "− " + inEuros(euros);
  m_total->text = m_pays->text = inEuros(0);
}

Routine<bool> ToyTill::untilAnswered() {
  co_await until([this] { return m_answer.has_value(); });
  co_return *m_answer;
}

void ToyTill::showBusy() { object().findHere<Animator>()->play("Busy"); }

Routine<> ToyTill::playLeaving(bool sold) {
  Animator& moves = *object().findHere<Animator>();
  moves.play(sold ? "Done" : "Leaves");
  co_await until([&moves] { return moves.state().name == "Leaves" && moves.state().progress >= 1; });
}
}  // namespace PlayerView
