#pragma once
#include <memory>

#include "engine/system/token.h"
#include "player/commands/ask.h"
#include "player/rewards/price.h"

// For a purchase that the server has to confirm, call buy(). If buy() returns an answer, give the player the
// goods.
namespace GameLogic {
class Player;

void pay(const Price&);    // takes the price from the player, and raises the events for it
bool isPurchaseRunning();  // whether a purchase, summon or other Deal waits for the server
// Pays without asking the server. Returns false if the player has too little, or while a Deal is open.
bool payAtOnce(const Price&);

// Whether the player can leave the open menu while the server confirms his purchase.
enum class MenuDuringDeal {
  Stays,    // he cannot: the menu will show what he gets
  MayClose  // he can, and his taps are not ignored
};

// A purchase or summon that waits for the server. Takes the price at once, so that it cannot be spent twice.
// The destructor gives the price back, unless close() was called. The fight stands still until then, and no
// other Deal can begin.
class Deal {
 public:
  explicit Deal(Price = {}, MenuDuringDeal = MenuDuringDeal::Stays);
  ~Deal();
  Deal(const Deal&) = delete;
  Deal& operator=(const Deal&) = delete;

  // Whether the deal is open. It is not if the player had too little, if another deal was open, or after
  // close().
  explicit operator bool() const { return bool(m_open); }
  // Makes the payment final: raises its events, and saves the profile soon.
  void close();

 private:
  void refund();

  Price m_price;
  // The player who paid. After a restart, a refund must not go to the new Player object.
  std::shared_ptr<Player> m_player;
  Token m_open, m_waits, m_menuStays;
};

// Takes the price, and sends the request. If that fails, the result is empty and the player pays nothing.
template <class Request>
Answered<Request> buy(Price price, Request request, MenuDuringDeal menu = MenuDuringDeal::Stays) {
  Deal deal(std::move(price), menu);
  if (!deal) co_return std::nullopt;
  const auto answer = co_await WaitForRequest(std::move(request));
  if (answer) deal.close();
  co_return answer;
}
}  // namespace GameLogic
