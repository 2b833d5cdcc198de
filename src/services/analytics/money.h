#pragma once
#include <string>

namespace Service {
// An amount of one currency that the player has got or paid, and for what.
struct CurrencyExchange {
  std::string currency, exchangedFor;
  double amount = 0, balance = 0;  // balance: what the player has after this exchange
};
void CurrencyGained(const CurrencyExchange&);
void CurrencySpent(const CurrencyExchange&);

// Reports coins that were earned, or spent on squad stats, since the last call.
void SendPlayerProgressEvent();
}  // namespace Service
