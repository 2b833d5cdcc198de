#include "player/profile/player_prefs_util.h"

#include <filesystem>

#include "core/files/io_util.h"
#include "data/characters/monsters.h"
#include "data/enums/resource_type.h"
#include "engine/formats/json_records.h"
#include "engine/system/log.h"
#include "player/items/owned_runestones.h"
#include "player/monsters/monster_utils.h"
#include "player/profile/hero_stats.h"
#include "player/profile/player.h"
#include "player/rewards/remote_reward.h"
#include "player/tables/database.h"

namespace GameLogic::PlayerPrefsUtil {
namespace {
constexpr std::string_view file = "Player.json";

struct SquadMember {
  FreeText Id;
  int Level = 0, Enhancements = 0;
  FIELDS(Id, Level, Enhancements)
};
struct CriticalValues {
  int Rank = 1;
  std::map<data::ResourceType, double> Resources;
  int LastCompletedDistrict = -1;
  std::vector<data::SkillType> UnlockedSkills, PendingSkillUnlocks;
  std::vector<FreeText> CompletedTutorials;
  // Counts of what the player has done since his first start, and his achievements.
  HeroStats CumulativeHeroStats;
  int NumPendingRankUpCeremonies = 0;
  std::vector<online::RemoteRewardData> UnclaimedRewards;
  std::vector<RunestoneState> Runestones;
  std::vector<RunestoneSelection> SelectedRunestones;
  std::vector<SquadMember> Squad;
  FIELDS(Rank, Resources, LastCompletedDistrict, UnlockedSkills, PendingSkillUnlocks, CompletedTutorials,
         CumulativeHeroStats, NumPendingRankUpCeremonies, UnclaimedRewards, Runestones, SelectedRunestones,
         Squad)
};

void restoreSquad(Player& player, const std::vector<SquadMember>& members) {
  std::vector<std::string> ids;
  for (auto& member : members) {
    const auto* species = tableRow<data::MonsterDatabase>(member.Id);
    if (!species) continue;
    auto* monster = player.collection.GetOwnedMonsterById(member.Id);
    if (!monster) monster = &player.collection.MonsterCollection.emplace_back(*species);
    monster->Level = member.Level;
    monster->SetEvoEnhancementLevel(member.Enhancements);
    ids.push_back(member.Id);
  }
  // Older files contain no squad. Then the player's squad stays as it is.
  if (!ids.empty()) player.squad.Loadout.MonsterIds = ids;
}
}  // namespace

bool SaveCriticalPlayerValues(const Player& player, bool encrypted) {
  const Progress& progress = player.progress;
  CriticalValues values{.Rank = progress.Rank,
                        .LastCompletedDistrict = progress.LastCompletedDistrict,
                        .UnlockedSkills = progress.UnlockedSkills,
                        .PendingSkillUnlocks = progress.PendingSkillUnlocks,
                        .CumulativeHeroStats = *progress.CumulativeHeroStats,
                        .NumPendingRankUpCeremonies = progress.NumPendingRankUpCeremonies};
  for (auto& [name, value] : namesOf(data::ResourceType{})) {
    const auto type = static_cast<data::ResourceType>(value);
    values.Resources[type] = player.wallet.getResourceAmount(type);
  }
  values.CompletedTutorials.assign(progress.CompletedTutorials.begin(), progress.CompletedTutorials.end());
  for (auto& reward : player.shop.UnclaimedRewards)
    values.UnclaimedRewards.push_back(OnlineSaveLoadHelper::LocalRewardToRemoteReward(reward));
  const auto& stones = player.collection.Runestones;
  values.Runestones.assign(stones.RunestoneInstances.begin(), stones.RunestoneInstances.end());
  values.SelectedRunestones = stones.SelectedRunestones;
  for (auto* monster : MonsterUtils::GetSquadMonsters(player))
    values.Squad.push_back({monster->Id(), monster->Level, monster->EvoEnhancement()});
  return IOUtil::SaveToPersistentStorage(toJson(values).text(), file, encrypted);
}

bool PopulatePlayerWithCriticalValues(Player& player, bool encrypted) {
  const auto text = IOUtil::LoadFromPersistentStorage(file, encrypted);
  if (!text) return false;
  CriticalValues values;
  try {
    values = fromJson<CriticalValues>(readJson(*text, file), file);
  } catch (const std::runtime_error& error) {
    logError(error.what());
    return false;
  }
  Progress& progress = player.progress;
  progress.Rank = values.Rank;
  progress.LastCompletedDistrict = values.LastCompletedDistrict;
  progress.UnlockedSkills = values.UnlockedSkills;
  progress.PendingSkillUnlocks = values.PendingSkillUnlocks;
  progress.CompletedTutorials.assign(values.CompletedTutorials.begin(), values.CompletedTutorials.end());
  *progress.CumulativeHeroStats = values.CumulativeHeroStats;
  progress.NumPendingRankUpCeremonies = values.NumPendingRankUpCeremonies;
  for (auto& [type, amount] : values.Resources) player.wallet.setResourceAmount(type, amount);
  const auto rewards = OnlineSaveLoadHelper::RemoteRewardsToLocalRewards(values.UnclaimedRewards);
  player.shop.UnclaimedRewards.assign(rewards.begin(), rewards.end());
  auto& stones = player.collection.Runestones;
  stones.RunestoneInstances.clear();
  for (auto& stone : values.Runestones) stones.RunestoneInstances.emplace_back(stone);
  stones.SelectedRunestones = values.SelectedRunestones;
  repairRunestones(player);
  restoreSquad(player, values.Squad);
  return true;
}

void deleteProfileCopy() {
  std::error_code isMissing;
  std::filesystem::remove(perServerPath(file), isMissing);
}
}  // namespace GameLogic::PlayerPrefsUtil
