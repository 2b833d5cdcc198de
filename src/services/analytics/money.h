#pragma once
#include <string>

namespace Service {
// What the player gets or pays in one of his currencies, and for what.
struct CurrencyExchange {
  std::string currency, exchangedFor;
  double amount = 0, balance = 0;  // that he has then
};
void CurrencyGained(const CurrencyExchange&);
void CurrencySpent(const CurrencyExchange&);

// The coins of a run, and what the squad has learnt for coins meanwhile: too much to be told one by one.
void SendPlayerProgressEvent();
}  // namespace Service
