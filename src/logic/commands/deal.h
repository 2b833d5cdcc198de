#pragma once
#include <memory>

#include "engine/system/token.h"
#include "logic/commands/ask.h"
#include "logic/rewards/price.h"

// Purchases. Use buy() for those that the server has to confirm.
namespace GameLogic {
class Player;

void pay(const Price&);    // takes the price from the player, and raises the events for it
bool isPurchaseRunning();  // whether a Deal is open, such as a purchase that waits for the server
// Pays without asking the server. Returns false if that is not possible.
bool payAtOnce(const Price&);

// Takes a price from the player, and gives it back unless close() is called.
class Deal {
 public:
  explicit Deal(Price = {});
  ~Deal();
  Deal(const Deal&) = delete;
  Deal& operator=(const Deal&) = delete;

  // Whether the deal is open: the player could pay, and no other deal was open. close() ends it.
  explicit operator bool() const { return bool(m_open); }
  // Makes the payment final: raises its events, and saves the profile soon.
  void close();

 private:
  void refund();

  Price m_price;
  // The player who gets a refund. After a restart of the game, player() is another object.
  std::shared_ptr<Player> m_player;
  Token m_open, m_waits;
};

// Pays the price if the request succeeds, and returns the answer.
template <class Request>
Answered<Request> buy(Price price, Request request) {
  Deal deal(std::move(price));
  if (!deal) co_return std::nullopt;
  const auto answer = co_await askServer(std::move(request));
  if (answer) deal.close();
  co_return answer;
}
}  // namespace GameLogic
