#include "logic/player/summons.h"

#include <algorithm>

#include "data/characters/monsters.h"
#include "data/economy/prices.h"
#include "data/economy/summons.h"
#include "logic/events/collection_events.h"
#include "logic/player/monsters.h"
#include "logic/tables/database.h"
#include "logic/time/server_time.h"

namespace GameLogic {
using data::GachaBracketType;

bool getsFreeSummons(const Player& player) {
  const Progress& progress = player.progress;
  const bool hasMissedFirst =
      progress.hasCompletedTutorial("Gacha 1") && progress.CumulativeHeroStats.GatchasOpened == 0;
  return hasMissedFirst || progress.hasCompletedTutorial("Gacha 3");
}

bool CanClaimGacha(const Player& player) {
  return isServerTimeReliable() && player.shop.NextGachaTimeStamp < static_cast<double>(serverTime()) &&
         (player.progress.RunningTutorial == "Gacha 1" || getsFreeSummons(player));
}

bool CanGacha(const Player& player, bool isMultiGacha, bool isFree) {
  return (isFree && CanClaimGacha(player)) || canPay(GetGachaCost(isMultiGacha));
}

Price GetGachaCost(bool isMultiGacha) {
  return isMultiGacha ? priceOf(data::manySummonsPrice, std::string(nameOf(GachaType::MutiGacha)))
                      : priceOf(data::summonPrice, std::string(nameOf(GachaType::OntimeGacha)));
}

std::vector<std::string> GetCurrentGachaPool(const Player& player, bool ignoreOwnedMonsters) {
  std::vector<std::string> pool;
  for (auto& monster : database<data::GachaContentsMonstersDatabase>()) {
    if (monster.m_isUsed && (ignoreOwnedMonsters || !IsMonsterSummoned(player, monster.m_id)))
      pool.push_back(monster.m_id);
  }
  return pool;
}

bool HasMonsterJackpot(const Player& player) { return !GetCurrentGachaPool(player).empty(); }

int GetMultiGachaSummonAmount() {
  return static_cast<int>(manySummons(database<data::GachaBracketDatabase>(), GachaBracketType::Rare).size());
}

std::vector<std::string> whoGetsParts(const Player& player) {
  std::vector<std::string> all, growing;
  for (auto& monster : player.collection.MonsterCollection) {
    if (!monster.IsSummoned()) continue;
    all.push_back(monster.Id());
    if (!monster.IsMaxEvo()) growing.push_back(monster.Id());
  }
  return growing.empty() ? all : growing;
}

Hunt huntInMachine(const Player& player) {
  const Hunt hunt = activeHunt();
  if (!hunt) return {};
  const auto here = whoGetsParts(player);
  const auto comes = [&](const data::MonsterData& monster) {
    return monster.m_category == hunt->Data.CategoryId &&
           (!IsMonsterSummoned(player, monster.m_id) || std::ranges::find(here, monster.m_id) != here.end());
  };
  return std::ranges::any_of(database<data::MonsterDatabase>(), comes) ? hunt : nullptr;
}

GachaOdds GetOdds(const Player& player) {
  const auto all = nextSummon(database<data::GachaBracketDatabase>(),
                              player.progress.CumulativeHeroStats.GachasSinceLastJackpot);
  const auto share = [&](GachaBracketType bracket) {
    return all.empty()
               ? 0
               : static_cast<float>(std::ranges::count(all, bracket)) / static_cast<float>(all.size());
  };
  return {share(GachaBracketType::Rare), share(GachaBracketType::Epic), share(GachaBracketType::Jackpot)};
}
}  // namespace GameLogic
