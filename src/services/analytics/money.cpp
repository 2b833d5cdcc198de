#include "services/analytics/money.h"

#include "data/enums/resource_type.h"
#include "player/commands/claims.h"
#include "player/game_state.h"
#include "player/profile/player.h"
#include "services/analytics/analytics.h"

namespace Service {
namespace {
void sendExchange(const char* name, const CurrencyExchange& exchange) {
  AnalyticEvent event{name};
  event.add("CurrencyType", exchange.currency)
      .add("ExchangedFor", exchange.exchangedFor)
      .add("Amount", exchange.amount)
      .add("Balance", exchange.balance);
  send(std::move(event));
}
}  // namespace

void CurrencyGained(const CurrencyExchange& exchange) { sendExchange("Currency Gained", exchange); }
void CurrencySpent(const CurrencyExchange& exchange) { sendExchange("Currency Spent", exchange); }

void SendPlayerProgressEvent() {
  auto& level = GameLogic::player().tracking.level;
  const double coins = GameLogic::player().wallet.getResourceAmount(data::ResourceType::Coin);
  const auto gained = [coins](const char* how, double amount) {
    if (amount > 0) CurrencyGained({"currency_soft", how, amount, coins});
  };
  gained("defeating_entities", level.CoinsEarnedActive);
  gained(GameLogic::TRACKING_AWAY, level.CoinsEarnedPassive);
  for (auto& [stat, upgrades] : level.SquadStatUpgradeTracking) {
    if (upgrades.EndRank == 0) continue;  // not upgraded since the last report
    const std::string name(nameOf(stat)), what = "LevelUp_" + name;
    const std::string way = std::to_string(upgrades.StartRank) + "_" + std::to_string(upgrades.EndRank);
    CurrencySpent({"currency_soft", what, upgrades.CoinsSpentUpgrading, coins});
    CurrencyGained(
        {way + "_" + name, what, double(upgrades.EndRank - upgrades.StartRank), double(upgrades.EndRank)});
  }
  level.CoinsEarnedActive = level.CoinsEarnedPassive = 0;
  GameLogic::player().tracking.restartUpgradeTracking(GameLogic::player().squad.Stats);
}
}  // namespace Service
