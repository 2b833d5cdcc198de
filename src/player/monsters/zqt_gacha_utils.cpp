#include "player/monsters/zqt_gacha_utils.h"

#include <algorithm>

#include "data/characters/monsters.h"
#include "data/economy/prices.h"
#include "data/economy/server_tables.h"
#include "player/events/collection_events.h"
#include "player/missions/missions.h"
#include "player/monsters/monster_utils.h"
#include "player/profile/hero_stats.h"
#include "player/tables/content.h"
#include "player/tables/database.h"
#include "player/time/server_time.h"

namespace GameLogic::ZQTGachaUtils {
using data::GachaBracketType;

bool areFreeSummonsUnlocked(const Player& player) {
  const Progress& progress = player.progress;
  // The first free summon is part of the lesson "Gacha 1". If it has failed there, the player gets it later.
  const bool hasMissedFirst =
      progress.hasCompletedTutorial("Gacha 1") && progress.CumulativeHeroStats->GatchasOpened == 0;
  return hasMissedFirst || progress.hasCompletedTutorial("Gacha 3");
}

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

bool ownsEveryMonsterAtMaxEvo(const Player& player) {
  return std::ranges::all_of(database<data::MonsterDatabase>(), [&](const data::MonsterData& monster) {
    const auto* here = player.collection.GetOwnedMonsterById(monster.m_id);
    return here && here->IsMaxEvo();
  });
}

bool isSummonUseful(const Player& player) {
  return !ownsEveryMonsterAtMaxEvo(player) ||
         hasOpenMission(player.progress, data::MissionKind::MonsterGacha);
}

int GetMultiGachaSummonAmount() {
  return static_cast<int>(
      resultsOfMultiSummon(database<data::GachaBracketDatabase>(), GachaBracketType::Rare).size());
}

std::vector<std::string> monstersForParts(const Player& player) {
  std::vector<std::string> all, growing;
  for (auto& monster : player.collection.MonsterCollection) {
    if (!monster.IsSummoned()) continue;
    all.push_back(monster.Id());
    if (!monster.IsMaxEvo()) growing.push_back(monster.Id());
  }
  return growing.empty() ? all : growing;
}

namespace {
std::optional<data::OnlineConfig::GachaNUFData> nextFixedSummon(const Player& player) {
  const auto config = content().load<data::OnlineConfig>(data::OnlineConfig::resource);
  const auto isHere = [&player](auto& monster) { return MonsterUtils::IsMonsterSummoned(player, monster); };
  const auto* written = config.tutorialSummon(player.progress.CumulativeHeroStats->GatchasOpened, isHere);
  return written ? std::optional(*written) : std::nullopt;
}
}  // namespace

Hunt huntFavouredBySummons(const Player& player) {
  const Hunt hunt = BossHuntEventUtils::GetActiveBossHuntEvent();
  if (!hunt || ownsEveryMonsterAtMaxEvo(player) || nextFixedSummon(player)) return {};
  const auto newcomers = GetCurrentGachaPool(player), here = monstersForParts(player);
  const auto comes = [&](const data::MonsterData& monster) {
    return monster.m_category == hunt->Data.CategoryId &&
           (std::ranges::count(newcomers, monster.m_id) || std::ranges::count(here, monster.m_id));
  };
  return std::ranges::any_of(database<data::MonsterDatabase>(), comes) ? hunt : nullptr;
}

GachaOdds GetOdds(const Player& player) {
  GachaOdds odds;
  odds.newcomers = GetCurrentGachaPool(player);
  odds.growing = monstersForParts(player);
  if (const auto written = nextFixedSummon(player)) {
    const bool isJackpot = data::isJackpot(written->MonsterMaterialType);
    const bool isEpic = written->MonsterMaterialType == data::EvoMaterialType::Epic;
    (isJackpot ? odds.jackpot : isEpic ? odds.epic : odds.rare) = 1;
    (isJackpot ? odds.newcomers : odds.growing) = {written->MonsterId};
    return odds;
  }
  const auto all = possibleResultsOfSingleSummon(database<data::GachaBracketDatabase>(),
                                                 player.progress.CumulativeHeroStats->GachasSinceLastJackpot);
  for (const auto bracket : all) {
    const float share = 1 / static_cast<float>(all.size());
    (bracket == GachaBracketType::Jackpot ? odds.jackpot
     : bracket == GachaBracketType::Epic  ? odds.epic
                                          : odds.rare) += share;
  }
  return odds;
}
}  // namespace GameLogic::ZQTGachaUtils
