#include "player/profile/player_prefs_util.h"

#include <map>
#include <optional>
#include <vector>

#include "data/characters/monsters.h"
#include "data/enums/resource_type.h"
#include "engine/formats/bytes.h"
#include "engine/formats/cryptography.h"
#include "engine/formats/json_records.h"
#include "engine/system/log.h"
#include "engine/system/preferences.h"
#include "engine/system/secrets.h"
#include "player/items/owned_runestones.h"
#include "player/monsters/monster_utils.h"
#include "player/profile/hero_stats.h"
#include "player/profile/player.h"
#include "player/rewards/remote_reward.h"
#include "player/tables/database.h"

namespace GameLogic::PlayerPrefsUtil {
namespace {
struct StoredMonster {
  FreeText Id;
  int Level = 0, Enhancements = 0;
  FIELDS(Id, Level, Enhancements)
};
struct StoredRunestones {
  std::vector<RunestoneState> RunestoneInstances;
  std::vector<RunestoneSelection> SelectedRunestones;
  FIELDS(RunestoneInstances, SelectedRunestones)
};

// Which tiers of the achievements the player has claimed, and about which ones he has been told.
struct StoredAchievements {
  std::map<FreeText, int> Claimed, Notified;
  FIELDS(Claimed, Notified)
};

std::string encryptionKey() { return installationSecret("preferences", 32); }

// Stores a value as JSON text. If `encrypted`, the text is encrypted and written as Base64.
template <class T>
void StoreObject(std::string_view key, const T& value, bool encrypted) {
  const std::string text = toJson(value).text();
  preferences().set(key, encrypted ? toBase64(encryptAndSign(text, encryptionKey())) : text);
}

// Returns the value that StoreObject() has stored, or none if it is missing or cannot be read.
template <class T>
std::optional<T> GetObject(std::string_view key, bool encrypted) {
  const auto text = preferences().get<std::string>(key);
  if (text.empty()) return {};
  try {
    return fromJson<T>(readJson(encrypted ? decryptAndVerify(fromBase64(text), encryptionKey()) : text), key);
  } catch (const std::exception& error) {
    logError("cannot read '" + std::string(key) + "' in the preferences: " + error.what());
    return {};
  }
}

std::vector<StoredMonster> squadOf(const Player& player) {
  std::vector<StoredMonster> squad;
  for (auto* monster : MonsterUtils::GetSquadMonsters(player))
    squad.push_back({monster->Id(), monster->Level, monster->EvoEnhancement()});
  return squad;
}

void restoreSquad(Player& player, const std::vector<StoredMonster>& members) {
  std::vector<std::string> ids;
  for (auto& member : members) {
    const auto* species = tableRow<data::MonsterDatabase>(member.Id);
    if (!species) continue;
    auto* monster = player.collection.GetOwnedMonsterById(member.Id);
    if (!monster) monster = &player.collection.MonsterCollection.emplace_back(*species);
    monster->Level = member.Level;
    monster->SetEnhancements(member.Enhancements);
    ids.push_back(member.Id);
  }
  if (!ids.empty()) player.squad.Loadout.MonsterIds = ids;
}
}  // namespace

void SaveCriticalPlayerValues(const Player& player, bool encrypted) {
  const auto store = [encrypted](std::string_view key, const auto& value) {
    StoreObject(key, value, encrypted);
  };
  const Progress& progress = player.progress;
  std::map<data::ResourceType, double> resources;
  for (auto& [name, value] : namesOf(data::ResourceType{})) {
    const auto type = static_cast<data::ResourceType>(value);
    resources[type] = player.wallet.getResourceAmount(type);
  }
  std::vector<online::RemoteRewardData> rewards;
  for (auto& reward : player.shop.UnclaimedRewards)
    rewards.push_back(OnlineSaveLoadHelper::LocalRewardToRemoteReward(reward));
  const auto& stones = player.collection.Runestones;

  store("Rank", progress.Rank);
  store("CharacterInstances", squadOf(player));
  store("Resources", resources);
  store("LastCompletedDistrict", progress.LastCompletedDistrict);
  store("UnlockedSkills", progress.UnlockedSkills);
  store("CompletedTutorials",
        std::vector<FreeText>(progress.CompletedTutorials.begin(), progress.CompletedTutorials.end()));
  store("CumulativeRetiredHeroStats", *progress.CumulativeHeroStats);
  store("NumPendingRankUpCeremonies", progress.NumPendingRankUpCeremonies);
  store("PendingSkillUnlocks", progress.PendingSkillUnlocks);
  store("OneShotAnalyticsEvents", player.PersistentTrackingData.OneShotAnalyticsEvents);
  store("Achievements", StoredAchievements{progress.CumulativeHeroStats->AchievementTiers,
                                           progress.CumulativeHeroStats->NotifiedTiers});
  store("BestedLeaderboardUserIds", player.PersistentTrackingData.BestedLeaderboardUserIds);
  store("Upgrades", StoredRunestones{{stones.RunestoneInstances.begin(), stones.RunestoneInstances.end()},
                                     stones.SelectedRunestones});
  store("UnclaimedRewards", rewards);
  preferences().saveAndWait();
}

void PopulatePlayerWithCriticalValues(Player& player, bool encrypted) {
  const auto restore = [encrypted]<class T>(std::string_view key, T& value) {
    if (auto stored = GetObject<T>(key, encrypted)) value = std::move(*stored);
  };
  Progress& progress = player.progress;
  restore("Rank", progress.Rank);
  if (const auto squad = GetObject<std::vector<StoredMonster>>("CharacterInstances", encrypted))
    restoreSquad(player, *squad);
  if (const auto resources = GetObject<std::map<data::ResourceType, double>>("Resources", encrypted)) {
    for (auto& [type, amount] : *resources) player.wallet.setResourceAmount(type, amount);
  }
  restore("LastCompletedDistrict", progress.LastCompletedDistrict);
  restore("UnlockedSkills", progress.UnlockedSkills);
  if (const auto lessons = GetObject<std::vector<FreeText>>("CompletedTutorials", encrypted))
    progress.CompletedTutorials.assign(lessons->begin(), lessons->end());
  restore("CumulativeRetiredHeroStats", *progress.CumulativeHeroStats);
  restore("NumPendingRankUpCeremonies", progress.NumPendingRankUpCeremonies);
  restore("PendingSkillUnlocks", progress.PendingSkillUnlocks);
  restore("OneShotAnalyticsEvents", player.PersistentTrackingData.OneShotAnalyticsEvents);
  if (auto stored = GetObject<StoredAchievements>("Achievements", encrypted)) {
    progress.CumulativeHeroStats->AchievementTiers = std::move(stored->Claimed);
    progress.CumulativeHeroStats->NotifiedTiers = std::move(stored->Notified);
  }
  restore("BestedLeaderboardUserIds", player.PersistentTrackingData.BestedLeaderboardUserIds);
  if (const auto stored = GetObject<StoredRunestones>("Upgrades", encrypted)) {
    auto& stones = player.collection.Runestones;
    stones.RunestoneInstances.clear();
    for (auto& stone : stored->RunestoneInstances) stones.RunestoneInstances.emplace_back(stone);
    stones.SelectedRunestones = stored->SelectedRunestones;
    repairRunestones(player);
  }
  if (const auto stored = GetObject<std::vector<online::RemoteRewardData>>("UnclaimedRewards", encrypted)) {
    const auto rewards = OnlineSaveLoadHelper::RemoteRewardsToLocalRewards(*stored);
    player.shop.UnclaimedRewards.assign(rewards.begin(), rewards.end());
  }
}

void DeleteAll() {
  preferences().removeAll();
  preferences().saveAndWait();
}
}  // namespace GameLogic::PlayerPrefsUtil
