#include "player/commands/deal.h"

#include "data/enums/resource_type.h"
#include "engine/screens/controls.h"
#include "player/binder.h"
#include "player/commands/resources.h"
#include "player/gameplay_holds.h"
#include "player/profile/player.h"
#include "player/profile/save_service.h"

namespace GameLogic {
namespace {
// Takes the price from the wallet (`sign` -1) or returns it (1). Raises no events: nothing is bought yet.
void changeWallet(Wallet& wallet, const Price& price, int sign) {
  for (const auto& [type, amount] : price.resources)
    wallet.setResourceAmount(type, wallet.getResourceAmount(type) + sign * amount);
  for (const auto& [type, amount] : price.potions)
    wallet.setPotionAmount(type, wallet.getPotionAmount(type) + sign * amount);
  if (price.materials > 0)
    wallet.MonsterEvoMaterials[price.monsterId][price.material] += sign * price.materials;
}

// If the price has gems, lets the clicked button ignore taps for a moment: a double tap must not pay twice.
void guardClickedButtonIfPaidInGems(const Price& price) {
  const auto gems = price.resources.find(data::ResourceType::Diamond);
  if (gems != price.resources.end() && gems->second > 0) markActionOfClickedButtonChanged();
}
}  // namespace

bool isPurchaseRunning() { return gameplayHolds().deal.on(); }

void pay(const Price& price) {
  for (const auto& [type, amount] : price.resources) {
    if (amount > 0)
      CmdGainResources({.type = type, .amount = -amount, .analyticsSourceOrSinkId = price.what});
  }
  for (const auto& [type, amount] : price.potions) {
    if (amount > 0) CmdGainPotions(type, -amount, false);
  }
  if (price.materials > 0) CmdGainEvoMaterials(price.monsterId, price.material, -price.materials);
}

bool payAtOnce(const Price& price) {
  if (isPurchaseRunning() || !canPay(price)) return false;
  guardClickedButtonIfPaidInGems(price);
  pay(price);
  saveSoon();
  return true;
}

Deal::Deal(Price price, MenuDuringDeal menu) : m_price(std::move(price)), m_player(Binder::GameState.Player) {
  if (!m_player || isPurchaseRunning() || !canPay(m_price)) return;
  if (isPrecious(m_price)) checkClickedButtonSpends("pays");
  guardClickedButtonIfPaidInGems(m_price);
  m_open = gameplayHolds().deal.hold();
  if (menu == MenuDuringDeal::Stays) m_menuStays = gameplayHolds().menuMustStay.hold();
  m_waits = holdFightWithOverlay();
  changeWallet(m_player->wallet, m_price, -1);
}

Deal::~Deal() {
  if (m_open) refund();
}

void Deal::refund() {
  changeWallet(m_player->wallet, m_price, 1);
  m_open.release();
  m_waits.release();
  m_menuStays.release();
}

void Deal::close() {
  if (!m_open) return;
  refund();
  pay(m_price);
  saveSoon();
}
}  // namespace GameLogic
