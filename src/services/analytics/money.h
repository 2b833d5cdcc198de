#pragma once
#include <string>

namespace Service {
// An amount of one currency that the player has got or paid, and for what.
struct CurrencyExchange {
  std::string currency, exchangedFor;
  double amount = 0, balance = 0;  // balance: what the player has afterwards
};
void CurrencyGained(const CurrencyExchange&);
void CurrencySpent(const CurrencyExchange&);

// Reports the coins earned, and spent on squad stats, since the last call: single reports would be too many.
void SendPlayerProgressEvent();
}  // namespace Service
