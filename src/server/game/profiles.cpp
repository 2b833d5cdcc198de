#include "server/game/profiles.h"

#include "data/economy/squad_stats.h"
#include "engine/formats/bytes.h"
#include "engine/formats/cryptography.h"
#include "engine/formats/messagepack.h"
#include "server/game/missions.h"
#include "server/game/player_copies.h"

namespace server {
using online::RemotePlayerData;

namespace {
void copyCampaignPart(RemotePlayerData& into, const RemotePlayerData& from) {
  into.Progress = from.Progress;
  into.Wallet.SoftCurrency = from.Wallet.SoftCurrency;
  into.Wallet.PerkCurrency = from.Wallet.PerkCurrency;
  into.User.PrestigeBuffs = from.User.PrestigeBuffs;
  // The boosts that are on sale depend on those that the player has, so copy both.
  into.User.PrestigeBuffStore = from.User.PrestigeBuffStore;
}

// ---- Stored and new profiles
std::optional<RemotePlayerData> storedProfile(ServerContext& context, int64_t account, int event) {
  auto found =
      context.database.query("SELECT profile FROM profiles WHERE account = ? AND event = ?", account, event);
  if (found.next()) {
    if (auto profile = context.parseStored<RemotePlayerData>(found.text(0), "The profile", account))
      return profile;
  }
  return event == 0 ? profileFromCopy(context, account) : std::nullopt;
}

void storeProfile(ServerContext& context, int64_t account, int event, const RemotePlayerData& profile) {
  context.database.run(
      "INSERT INTO profiles VALUES (?, ?, ?) "
      "ON CONFLICT (account, event) DO UPDATE SET profile = excluded.profile",
      account, event, Bytes{toMessagePack(profile)});
  if (event == 0) countProfileChange(context, account);
}

RemotePlayerData startingProfile(ServerContext& context, int64_t account) {
  const data::OnlineConfig& config = context.config;
  RemotePlayerData profile;
  profile.User.UserID = account;
  renewProfileVersion(profile);
  profile.Progress.CurrentFloor = 1;
  profile.Progress.GameProgressStats.JsonDump = "{}";
  for (auto& strength : data::squadStats) profile.Progress.SquadUpgradeStats.push_back({strength.type, 0});
  profile.Level.Level = config.m_startingPlayer.PlayerLevel;
  const auto& wallet = config.m_startingWallet;
  profile.Wallet = {double(wallet.SoftCurrency), double(wallet.PremiumCurrency),
                    double(wallet.PrestigeCurrency), double(wallet.PerkCurrency)};
  profile.Items = {wallet.RevivePotion, wallet.BerserkCandy, wallet.XPSnack};
  for (auto& monster : config.m_startingMonsters) {
    profile.Monsters.push_back(newMonster(monster.MonsterId));
    profile.Monsters.back().Level = {monster.MonsterLevel + 1, monster.MonsterEnhancements};
    profile.Progress.MonsterSquadData.SquadIDs.push_back(std::string(monster.MonsterId));
  }
  profile.MissionCollection = newMissions(context, profile);
  return profile;
}
}  // namespace

// ---- New monsters, reading and changing profiles, and the current hunt
online::RemoteMonster newMonster(std::string_view id) {
  return {
      .ID = std::string(id),
      .Level = {1, 1},
      .Wallet = {},
      .SkillData = online::PlayerMonsterSkillData{.SkillResets = 1, .AvailablePoints = 0, .SkillTrees = {}}};
}

RemotePlayerData readProfile(ServerContext& context, int64_t account, int huntOrZero) {
  auto profile = storedProfile(context, account, 0);
  if (!profile) storeProfile(context, account, 0, profile.emplace(startingProfile(context, account)));
  if (huntOrZero == 0) return *profile;
  if (const auto own = storedProfile(context, account, huntOrZero)) {
    copyCampaignPart(*profile, *own);
  } else {  // a new hunt begins in the first district, without coins, energy and boosts
    resetProgressAndCoins(*profile);
    profile->User.PrestigeBuffs.clear();
    profile->User.PrestigeBuffStore.clear();
  }
  return *profile;
}

void writeProfile(ServerContext& context, int64_t account, int huntOrZero, const RemotePlayerData& profile) {
  storeProfile(context, account, huntOrZero, profile);
  if (huntOrZero == 0) return;
  RemotePlayerData story = profile;
  copyCampaignPart(story, readProfile(context, account, 0));
  storeProfile(context, account, 0, story);
}

void resetProgressAndCoins(RemotePlayerData& profile) {
  online::GameProgressData fresh{.CurrentFloor = 1};
  fresh.GameProgressStats.JsonDump = "{}";
  fresh.MonsterSquadData = std::move(profile.Progress.MonsterSquadData);
  for (auto& stat : profile.Progress.SquadUpgradeStats)
    fresh.SquadUpgradeStats.push_back({stat.UpgradeType, 0});
  profile.Progress = std::move(fresh);
  profile.Wallet.SoftCurrency = profile.Wallet.PerkCurrency = 0;
}

void renewProfileVersion(RemotePlayerData& profile) {
  setLastChangeId(profile, online::saveName, toHex(randomBytes(16)));
}

int districtOf(const RemotePlayerData& profile) { return std::max(profile.Progress.CurrentFloor, 1) - 1; }

void changeStoryProfile(Visit& visit, const std::function<void(RemotePlayerData&)>& change) {
  if (visit.event() == 0) return change(visit.profile());
  RemotePlayerData story = readProfile(visit.context, visit.account.id, 0);
  change(story);
  writeProfile(visit.context, visit.account.id, 0, story);
}

void addToCount(int& count, int64_t amount) {
  count = static_cast<int>(std::clamp<int64_t>(count + amount, 0, std::numeric_limits<int>::max()));
}

void switchToHuntOrStory(ServerContext& context, int64_t account, int huntOrZero) {
  context.database.run("UPDATE accounts SET event = ?, floors = 0 WHERE id = ?", huntOrZero, account);
}

int currentHunt(ServerContext& context, int64_t account) {
  return static_cast<int>(context.database.number("SELECT event FROM accounts WHERE id = ?", account));
}
}  // namespace server
