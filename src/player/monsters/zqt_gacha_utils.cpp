#include "player/monsters/zqt_gacha_utils.h"

#include "data/economy/prices.h"
#include "data/economy/shared_rules.h"
#include "data/economy/summons.h"
#include "player/events/collection_events.h"
#include "player/monsters/monster_utils.h"
#include "player/tables/database.h"
#include "player/time/server_time.h"

namespace GameLogic::ZQTGachaUtils {
using data::GachaBracketType;

bool areFreeSummonsUnlocked(const Player& player) { return player.progress.hasCompletedTutorial("Gacha 3"); }

bool CanClaimGacha(const Player& player) {
  return isServerTimeReliable() && player.shop.NextGachaTimeStamp < static_cast<double>(serverTime()) &&
         (player.progress.RunningTutorial == "Gacha 1" || areFreeSummonsUnlocked(player));
}

bool CanGacha(const Player& player, bool isMultiGacha, bool isFree) {
  return (isFree && CanClaimGacha(player)) || canPay(GetGachaCost(isMultiGacha));
}

Price GetGachaCost(bool isMultiGacha) {
  return isMultiGacha
             ? priceWithoutMaterials(data::manySummonsPrice, std::string(nameOf(GachaType::MutiGacha)))
             : priceWithoutMaterials(data::summonPrice, std::string(nameOf(GachaType::OntimeGacha)));
}

std::vector<std::string> GetCurrentGachaPool(const Player& player, bool includesOwned) {
  return data::newMonstersInSummons(*Binder::Databases, [&](auto& monster) {
    return !includesOwned && MonsterUtils::IsMonsterSummoned(player, monster);
  });
}

bool HasMonsterJackpot(const Player& player) { return !GetCurrentGachaPool(player).empty(); }

int GetMultiGachaSummonAmount() {
  return static_cast<int>(
      resultsOfMultiSummon(database<data::GachaBracketDatabase>(), GachaBracketType::Rare).size());
}

GachaOdds GetOdds() {
  const auto& brackets = database<data::GachaBracketDatabase>();
  GachaOdds odds;
  for (auto& row : brackets) {
    (row.m_gachaBracket == GachaBracketType::Jackpot ? odds.jackpot
     : row.m_gachaBracket == GachaBracketType::Epic  ? odds.epic
                                                     : odds.rare) += 1 / static_cast<float>(brackets.Count());
  }
  return odds;
}
}  // namespace GameLogic::ZQTGachaUtils
