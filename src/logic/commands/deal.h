#pragma once
#include <map>
#include <memory>
#include <string>

#include "data/enums/rewards.h"
#include "engine/system/token.h"
#include "logic/commands/ask.h"

namespace data {
enum class PotionType : int;
enum class ResourceType : int;
}  // namespace data

// What the player buys, and what he claims, goes one road:
//   Deal deal({.resources = {{ResourceType::Diamond, 50}}});
//   if (!deal || !co_await ask(online::requests::BuyThing{id})) co_return false;
//   deal.close();
//   … and now the thing is his.
namespace GameLogic {
class Player;

struct Price {
  std::map<data::ResourceType, double> resources = {};
  std::map<data::PotionType, int> potions = {};
  std::string monsterId = {};  // whose materials
  data::EvoMaterialType material{};
  int materials = 0;
  std::string what = {};  // is paid for, for whoever counts it
};
Price inGems(double amount, std::string what);
// A row of CostDatabase; nothing if there is none. Materials stay out: the row does not know whose they are.
Price priceOf(std::string_view cost, std::string what);
bool isFree(const Price&);
bool canPay(const Price&);
bool isDealing();  // until it is decided, somebody waits for what he has bought

// Holds the price from the first moment on, so that nobody spends it twice. Unless the deal is closed, it
// goes back where it was.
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
  Token m_open;
};
}  // namespace GameLogic
