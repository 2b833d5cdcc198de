#include "logic/commands/deal.h"

#include <algorithm>

#include "data/economy/costs.h"
#include "data/enums/resource_type.h"
#include "logic/binder.h"
#include "logic/commands/resources.h"
#include "logic/player/player.h"
#include "logic/player/save_service.h"
#include "logic/tables/database.h"
#include "online/records/reward_parts.h"

namespace GameLogic {
namespace {
Switch& openDeal() {
  static Switch open;
  return open;
}

// Without a word to anybody: as long as the deal is open, nothing has happened yet.
void move(Wallet& wallet, const Price& price, int sign) {
  for (const auto& [type, amount] : price.resources)
    wallet.setResourceAmount(type, wallet.getResourceAmount(type) + sign * amount);
  for (const auto& [type, amount] : price.potions)
    wallet.setPotionAmount(type, wallet.getPotionAmount(type) + sign * amount);
  if (price.materials > 0)
    wallet.MonsterEvoMaterials[price.monsterId][price.material] += sign * price.materials;
}
}  // namespace

bool isDealing() { return openDeal().on(); }

Price inGems(double amount, std::string what) {
  return {.resources = {{data::ResourceType::Diamond, amount}}, .what = std::move(what)};
}

Price priceOf(std::string_view cost, std::string what) {
  Price price{.what = std::move(what)};
  const auto* row = tableRow<data::CostDatabase>(std::string(cost));
  if (!row) return price;
  for (auto& part : online::rewardParts()) {
    const int amount = part.inPrice ? row->*part.inPrice : 0;
    if (amount <= 0) continue;
    if (const auto* currency = std::get_if<data::ResourceType>(&part.kind))
      price.resources[*currency] = amount;
    else
      price.potions[std::get<data::PotionType>(part.kind)] = amount;
  }
  return price;
}

bool isFree(const Price& price) {
  const auto isNothing = [](const auto& part) { return part.second <= 0; };
  return std::ranges::all_of(price.resources, isNothing) && std::ranges::all_of(price.potions, isNothing) &&
         price.materials <= 0;
}

bool canPay(const Price& price) {
  const Wallet& wallet = player().wallet;
  const auto has = [&](const auto& part) {
    if constexpr (requires { wallet.getPotionAmount(part.first); })
      return part.second >= 0 && wallet.getPotionAmount(part.first) >= part.second;
    else
      return part.second >= 0 && wallet.getResourceAmount(part.first) >= part.second;
  };
  return std::ranges::all_of(price.resources, has) && std::ranges::all_of(price.potions, has) &&
         price.materials >= 0 &&
         wallet.GetMonsterEvoMaterials(price.monsterId, price.material) >= price.materials;
}

Deal::Deal(Price price) : m_price(std::move(price)), m_player(Binder::GameState.Player) {
  if (!m_player || openDeal().on() || !canPay(m_price)) return;
  m_open = openDeal().hold();
  move(m_player->wallet, m_price, -1);
}

Deal::~Deal() {
  if (m_open) giveBack();
}

void Deal::giveBack() {
  move(m_player->wallet, m_price, 1);
  m_open.release();
}

void Deal::close() {
  if (!m_open) return;
  giveBack();  // and pays as everybody does
  for (const auto& [type, amount] : m_price.resources) {
    if (amount > 0)
      CmdGainResources({.type = type, .amount = -amount, .analyticsSourceOrSinkId = m_price.what});
  }
  for (const auto& [type, amount] : m_price.potions) {
    if (amount > 0) CmdGainPotions(type, -amount, false);
  }
  if (m_price.materials > 0) CmdGainEvoMaterials(m_price.monsterId, m_price.material, -m_price.materials);
  saveSoon();
}
}  // namespace GameLogic
