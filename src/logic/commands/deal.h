#pragma once
#include <memory>

#include "engine/system/token.h"
#include "logic/commands/ask.h"
#include "logic/rewards/price.h"

// What the player buys goes one road:
//   const auto bought = co_await buy(priceOf(thing.m_costId, "Thing"), online::requests::BuyThing{id});
//   if (!bought) co_return false;
//   … and now the thing is his.
namespace GameLogic {
class Player;

void pay(const Price&);  // and everybody hears of it
bool isDealing();        // until it is decided, somebody waits for what he has bought
// What nobody has to be asked for is paid at once, and the fight goes on. False if the player has too little,
// or waits for the end of a deal.
bool payAtOnce(const Price&);

// Holds the price from the first moment on, so that nobody spends it twice. Unless the deal is closed, it
// goes back where it was. The player waits as long as it is open, whatever has to be done first.
class Deal {
 public:
  explicit Deal(Price = {});
  ~Deal();
  Deal(const Deal&) = delete;
  Deal& operator=(const Deal&) = delete;

  // False if the player has too little, or waits for the end of another deal.
  explicit operator bool() const { return bool(m_open); }
  // It is paid: everybody hears of it, and the profile is soon saved.
  void close();

 private:
  void giveBack();

  Price m_price;
  std::shared_ptr<Player> m_player;  // a hard reset may bring another one meanwhile
  Token m_open, m_waits;
};

// Nothing if he has too little or the server refuses: then he keeps the price.
template <class Request>
Answered<Request> buy(Price price, Request request) {
  Deal deal(std::move(price));
  if (!deal) co_return std::nullopt;
  const auto answer = co_await ask(std::move(request));
  if (answer) deal.close();
  co_return answer;
}
}  // namespace GameLogic
