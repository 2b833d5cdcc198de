#include "player/profile/district_utils.h"

#include <algorithm>

#include "data/economy/shared_rules.h"
#include "data/enums/reward_source_type.h"
#include "player/fight_link.h"
#include "player/profile/boss_hunt_event_utils.h"
#include "player/tables/database.h"

namespace GameLogic::DistrictUtils {
using data::Campaign;

namespace {
Campaign campaignOf(const Player& player, int district) {
  if (player.IsInBossHunt()) return Campaign::BossHunt;
  return IsInTutorial(player, district) ? Campaign::Tutorial : Campaign::Story;
}

// Looks for the next district that `fits`, and returns how many districts ahead it is; 0 if there is none.
DistrictsAhead countDistrictsUntil(const Player& player, int district, bool (*fits)(const Player&, int)) {
  // Districts can repeat without end, so the search needs a limit.
  const int farthest = 2 * Binder::Databases->GetMapDatabase(campaignOf(player, district)).Count();
  for (int ahead = 1; ahead <= farthest; ++ahead) {
    if (fits(player, district + ahead)) return ahead;
  }
  return 0;
}
}  // namespace

bool IsInTutorial(const Player& player, int district) {
  const Progress& progress = player.progress;
  const bool hasBeenFarther =
      progress.LastCompletedDistrict > Binder::Databases->GetMapDatabase(Campaign::Tutorial).Count();
  return !hasBeenFarther &&
         Binder::Databases->isTutorialDistrict(district, progress.hasRetired(),
                                               progress.hasCompletedTutorial("Unlock Everything"));
}

const data::CitiesDatabase& GetCitiesDatabase(const Player& player, int district) {
  return Binder::Databases->GetCitiesDatabase(campaignOf(player, district));
}

int GetCurrentDistrictNumber() {
  if (const auto district = fightLink().district()) return *district;
  return Binder::GameState.Player ? player().progress.getCurrentFloor() : 0;
}

int getRewardDistrict(data::RewardSourceType source) {
  const auto player = Binder::GameState.Player;
  const bool isAtHome = player && player->IsInBossHunt() && isAlwaysPaidToStory(source);
  return isAtHome && player->progress.DistrictInCity >= 0 ? player->progress.DistrictInCity
                                                          : GetCurrentDistrictNumber();
}

const data::MapData* GetMapDataForDistrict(const Player& player, int district) {
  return Binder::Databases->GetMapDatabase(campaignOf(player, district)).GetNextMap(district);
}

bool DoesDistrictHaveABoss(const Player& player, int district) {
  const auto* map = GetMapDataForDistrict(player, district);
  return map && map->m_isBossLevel;
}

int GetBossKillCountFromDistrict(const Player& player, int beforeDistrict) {
  const auto& maps = Binder::Databases->GetMapDatabase(campaignOf(player, beforeDistrict));
  if (player.IsInBossHunt() || !IsInTutorial(player, 0)) return maps.bossesBefore(beforeDistrict);
  const auto& tutorial = Binder::Databases->GetMapDatabase(Campaign::Tutorial);
  const int learning = std::min(beforeDistrict, tutorial.Count());
  return tutorial.bossesBefore(learning) + maps.bossesBefore(beforeDistrict) - maps.bossesBefore(learning);
}

bool DoesDistrictHaveACityBoss(const Player& player, int nextBossFrom) {
  return GetCitiesDatabase(player, nextBossFrom)
      .IsCityBossDistrict(GetBossKillCountFromDistrict(player, nextBossFrom));
}

const data::CitiesData* GetCitiesDataForDistrict(const Player& player, int district) {
  return GetCitiesDatabase(player, district)
      .GetCitiesDataForBossKills(GetBossKillCountFromDistrict(player, district));
}

// Returns the next boss that is not the last one of its city. BossListDatabase contains only such bosses.
const data::BossListData& GetBossDataForDistrict(const Player& player, int nextBossFrom) {
  const int bosses = GetBossKillCountFromDistrict(player, nextBossFrom);
  const int number = bosses - GetCitiesDatabase(player, nextBossFrom).GetCitiesCompleted(bosses);
  return Binder::Databases->getBossListDatabase(campaignOf(player, nextBossFrom)).GetNextBoss(number);
}

const data::IBossData& getNextBoss(const Player& player, int district) {
  return data::nextBoss(*Binder::Databases, campaignOf(player, district),
                        GetBossKillCountFromDistrict(player, district));
}

std::string_view GetCityBossMonsterId(const Player& player, int district) {
  const auto* city = GetCitiesDataForDistrict(player, district);
  const Hunt hunt = BossHuntEventUtils::huntOf(player);
  if (!city || !hunt) return city ? city->BossMonster(0) : "";
  return city->m_overrideWithEventMonster ? std::string_view(hunt->Data.MonsterId)
                                          : city->BossMonster(hunt->Data.CityBossIndex - 1);
}

std::string getDistrictType(const Player& player, int district) {
  const Hunt hunt = BossHuntEventUtils::huntOf(player);
  if (hunt && !hunt->Data.DistrictType.empty()) return hunt->Data.DistrictType;
  return GetMapDataForDistrict(player, district)->m_districtType;
}
std::string getDistrictMood(const Player& player, int district) {
  const Hunt hunt = BossHuntEventUtils::huntOf(player);
  if (hunt && !hunt->Data.MoodId.empty()) return hunt->Data.MoodId;
  return GetMapDataForDistrict(player, district)->m_districtMoodId;
}

std::string getBossIdForDistrict(const Player& player, int district) {
  if (!DoesDistrictHaveABoss(player, district)) return {};
  return std::string(DoesDistrictHaveACityBoss(player, district)
                         ? GetCityBossMonsterId(player, district)
                         : std::string_view(GetBossDataForDistrict(player, district).m_id));
}

std::string_view GetCurrentCityCategory(const Player& player) {
  const auto* city = GetCitiesDataForDistrict(player, GetCurrentDistrictNumber());
  const Hunt hunt = BossHuntEventUtils::huntOf(player);
  return city ? city->MonsterCategoryBonusId(hunt ? hunt->Data.CityCategoryIndex - 1 : 0)
              : std::string_view();
}
double getCityFactorOnFamilyBonus(const Player& player, std::string_view monsterCategory) {
  const auto* city = GetCitiesDataForDistrict(player, GetCurrentDistrictNumber());
  return city && GetCurrentCityCategory(player) == monsterCategory ? city->m_monsterCategoryBonusValue : 1;
}

int GetNumberOfDistrictsTillNextCity(const Player& player, int district) {
  const bool isLast = DoesDistrictHaveABoss(player, district) && DoesDistrictHaveACityBoss(player, district);
  return isLast ? 1 : GetNextCityBossDistrictNumber(player, district) + 1;
}

DistrictsAhead GetNextBossDistrictNumber(const Player& player, int fromDistrict) {
  return countDistrictsUntil(player, fromDistrict, DoesDistrictHaveABoss);
}
DistrictsAhead GetNextCityBossDistrictNumber(const Player& player, int fromDistrict) {
  return countDistrictsUntil(player, fromDistrict, [](const Player& who, int ahead) {
    return DoesDistrictHaveABoss(who, ahead) && DoesDistrictHaveACityBoss(who, ahead);
  });
}
}  // namespace GameLogic::DistrictUtils
