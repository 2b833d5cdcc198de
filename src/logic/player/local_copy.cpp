#include "logic/player/local_copy.h"

#include <filesystem>

#include "core/files/persistent_storage.h"
#include "data/enums/resource_type.h"
#include "engine/formats/json_records.h"
#include "engine/system/log.h"
#include "logic/player/player.h"
#include "logic/rewards/remote_reward.h"

namespace GameLogic {
namespace {
constexpr std::string_view file = "Player.json";

struct CriticalValues {
  int Rank = 1;
  std::map<data::ResourceType, double> Resources;
  int LastCompletedDistrict = -1;
  std::vector<data::SkillType> UnlockedSkills, PendingSkillUnlocks;
  std::vector<FreeText> CompletedTutorials;
  HeroStats CumulativeHeroStats;  // with achievements
  int NumPendingRankUpCeremonies = 0;
  std::vector<online::RemoteRewardData> UnclaimedRewards;
  FIELDS(Rank, Resources, LastCompletedDistrict, UnlockedSkills, PendingSkillUnlocks, CompletedTutorials,
         CumulativeHeroStats, NumPendingRankUpCeremonies, UnclaimedRewards)
};
}  // namespace

bool SaveCriticalPlayerValues(const Player& player, bool encrypted) {
  const Progress& progress = player.progress;
  CriticalValues values{.Rank = progress.Rank,
                        .LastCompletedDistrict = progress.LastCompletedDistrict,
                        .UnlockedSkills = progress.UnlockedSkills,
                        .PendingSkillUnlocks = progress.PendingSkillUnlocks,
                        .CumulativeHeroStats = progress.CumulativeHeroStats,
                        .NumPendingRankUpCeremonies = progress.NumPendingRankUpCeremonies};
  for (auto& [name, value] : namesOf(data::ResourceType{})) {
    const auto type = static_cast<data::ResourceType>(value);
    values.Resources[type] = player.wallet.getResourceAmount(type);
  }
  values.CompletedTutorials.assign(progress.CompletedTutorials.begin(), progress.CompletedTutorials.end());
  for (auto& reward : player.shop.UnclaimedRewards)
    values.UnclaimedRewards.push_back(LocalRewardToRemoteReward(reward));
  return SaveToPersistentStorage(toJson(values).text(), file, encrypted);
}

bool PopulatePlayerWithCriticalValues(Player& player, bool encrypted) {
  const auto text = LoadFromPersistentStorage(file, encrypted);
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
  progress.CumulativeHeroStats = values.CumulativeHeroStats;
  progress.NumPendingRankUpCeremonies = values.NumPendingRankUpCeremonies;
  for (auto& [type, amount] : values.Resources) player.wallet.setResourceAmount(type, amount);
  const auto rewards = RemoteRewardsToLocalRewards(values.UnclaimedRewards);
  player.shop.UnclaimedRewards.assign(rewards.begin(), rewards.end());
  return true;
}

void DeleteCriticalPlayerValues() {
  std::error_code isMissing;
  std::filesystem::remove(persistentPath(file), isMissing);
}
}  // namespace GameLogic
