#include <set>

#include "data/balance/curves.h"
#include "data/characters/monsters.h"
#include "data/economy/rewards.h"
#include "server/game/answers.h"
#include "server/game/hunts.h"
#include "server/game/inbox.h"
#include "server/game/profiles.h"
#include "server/game/rewards.h"
#include "server/game/run.h"

namespace server {
namespace {
int64_t lastSaved(ServerContext& context, int64_t account) {
  return context.database.number("SELECT saved FROM accounts WHERE id = ?", account);
}

// Returns what the monsters have earned since the time `since`, up to a limit.
PassiveProgress earnedMeanwhile(ServerContext& context, const RemotePlayerData& profile, int64_t since) {
  const int district = districtOf(profile);
  const auto& coins = context.table<data::DistrictSoftCurrencyDatabase>();
  const auto* tier = coins.GetTierForLevel(district);
  PassiveProgress progress;
  progress.NumOverflowedMinionKills = profile.Progress.MinionsKilledOnFloor;
  progress.Until = context.now();
  if (!tier || tier->m_offlineSecondsPerKill <= 0) return progress;
  const double away = static_cast<double>(std::max<int64_t>(context.now() - since, 0));
  progress.NumMinionKills =
      static_cast<int>(std::min<double>(away / tier->m_offlineSecondsPerKill, tier->m_offlineMaxEnemyKills));
  progress.PassiveCoinReward =
      progress.NumMinionKills * App::ConfigMeta::MinionCoinDropCurve(coins, district);
  return progress;
}

// Replaces fields of the client's profile `sent` that only the server may change.
void copyServerFields(RemotePlayerData& sent, const RemotePlayerData& kept) {
  sent.User.UserID = kept.User.UserID;
  sent.User.IsBanned = false;  // the ban is stored with the account, not in the profile
  sent.User.LifetimeStats.MissionsCompleted = kept.User.LifetimeStats.MissionsCompleted;
  sent.User.LifetimeStats.TotalMissionSetsCompleted = kept.User.LifetimeStats.TotalMissionSetsCompleted;
  sent.UnclaimedRewards.clear();
}

// Copies to `sent` what the player has already claimed. Otherwise he could claim it again by sending an older
// profile.
void copyClaims(RemotePlayerData& sent, const RemotePlayerData& kept) {
  sent.User.NextGachaTimeStamp = std::max(sent.User.NextGachaTimeStamp, kept.User.NextGachaTimeStamp);
  auto& now = sent.MissionCollection;
  const auto& before = kept.MissionCollection;
  if (now.SetId != before.SetId || now.RefreshTimeStamp != before.RefreshTimeStamp) return;
  // Match missions by their ids: two versions of the game can have different lists.
  for (auto& mission : before.Missions) {
    const auto same = std::ranges::find(now.Missions, mission.MissionId, &RemoteMissionData::MissionId);
    if (same != now.Missions.end()) same->Claimed |= mission.Claimed;
  }
}

// Corrects dates in the profile that are too far in the future because a clock was wrong.
void limitDates(Visit& visit) {
  const data::OnlineConfig& takes = visit.context.config;
  const auto sanitise = [now = visit.context.now()](auto& time, int64_t delay) {
    time = std::min(time, static_cast<std::remove_reference_t<decltype(time)>>(now + delay));
  };
  RemotePlayerData& profile = visit.profile();
  sanitise(profile.User.NextGachaTimeStamp, takes.m_gachaRefreshDelay);
  sanitise(profile.MissionCollection.RefreshTimeStamp, takes.m_missionRefreshDelay);
  sanitise(profile.User.UserFOMOState.NextRefreshTimeStamp, takes.m_fomoRefreshDelay);
  online::UserIVIStateData& videos = profile.User.UserIVIState;
  sanitise(videos.StoreNextRefreshTimeStamp, takes.m_storeIVIRefreshDelay);
  sanitise(videos.BundleNextRefreshTimeStamp, takes.m_bundleIVIRefreshDelay);
  sanitise(videos.CounterRefreshTimeStamp, takes.m_maxIVIRefreshDelay);
}

RemoteUserCloudData summary(ServerContext& context, int64_t account) {
  const RemotePlayerData profile = readProfile(context, account, 0);
  return {account, profile.Level.Level, districtOf(profile), lastSaved(context, account)};
}

int64_t getTime(const requests::GetTime&, Visit& visit) { return visit.context.now(); }

// Returns false if this save has arrived before. Throws a Refusal for an older save: it would undo changes.
bool acceptSaveNumber(Visit& visit, int64_t number) {
  if (number <= 0) return true;
  Database& database = visit.context.database;
  const int64_t known = database.number("SELECT number FROM saves WHERE account = ? AND session = ?",
                                        visit.account.id, Bytes{visit.account.session});
  if (number < known) throw Refusal("a later save has arrived before this one");
  database.run("INSERT OR REPLACE INTO saves VALUES (?, ?, ?)", visit.account.id,
               Bytes{visit.account.session}, number);
  return number > known;
}

void storeSave(Visit& visit, RemotePlayerData profile, int64_t playedUntil) {
  copyServerFields(profile, visit.profile());
  copyClaims(profile, visit.profile());
  visit.profile() = std::move(profile);
  const int64_t saved = lastSaved(visit.context, visit.account.id);
  // Offline earnings have been paid up to this time. In a hunt that has ended, none are paid: keep the old
  // time, so that the player gets them later.
  const int64_t paidUntil =
      isInEndedHunt(visit) ? saved : std::min(std::max(saved, playedUntil), visit.context.now());
  visit.context.database.run("UPDATE accounts SET saved = ?, floors = 0 WHERE id = ?", paidUntil,
                             visit.account.id);
}

// Whether the player's squad has a monster that can fight. The game cannot load a profile without monsters.
bool hasMonsterInSquad(const ServerContext& context, const RemotePlayerData& profile) {
  const auto& species = context.table<data::MonsterDatabase>();
  const auto& ids = profile.Progress.MonsterSquadData.SquadIDs;
  const std::set<std::string_view> squad(ids.begin(), ids.end());
  return std::ranges::any_of(profile.Monsters, [&](auto& monster) {
    return squad.contains(monster.ID) && species.GetDefinitionByStringId(monster.ID);
  });
}

// Whether the device's copy in `unsaved` already has all changes of the server's `profile`.
bool isDeviceUpToDate(const RemotePlayerData& profile, const requests::Unsaved& unsaved) {
  const std::string save = lastChangeIdOf(profile), transactionId = lastChangeIdOf(profile, transactionKey);
  return !save.empty() && std::ranges::count(unsaved.Saves, save) > 0 &&
         (transactionId.empty() || std::ranges::count(unsaved.Deeds, transactionId) > 0);
}

// Stores the device's copy of the profile, which can be newer than the server's. Returns false if the copy
// cannot be used.
bool applyUnsaved(Visit& login, const requests::Unsaved& unsaved) {
  // Use a second Visit: `login` would keep the profile that is loaded here. If the player's hunt has ended,
  // `login` needs the story's profile later.
  Visit visit(login.context, login.account, login.language);
  if (unsaved.EventId != visit.event() || !isDeviceUpToDate(visit.profile(), unsaved) ||
      !hasMonsterInSquad(visit.context, unsaved.Profile.record))
    return false;
  Transaction all(visit.context.database);
  storeSave(visit, unsaved.Profile.record, unsaved.Until);
  try {
    visit.storeProfile();
  } catch (const Refusal&) {  // the profile is too large
    return false;
  }
  all.commit();
  return true;
}

LoginResponseData login(const requests::Login& request, Visit& visit) {
  const bool isSameSession = isSessionCurrent(visit.context, visit.account);
  makeSessionCurrent(visit.context, visit.account);
  const bool isTaken = request.Unsaved && applyUnsaved(visit, *request.Unsaved);
  const int64_t saved = lastSaved(visit.context, visit.account.id);
  updateHuntAtLogin(visit, isSameSession);
  if (!isSameSession) moveFrenzyTimeToStory(visit);
  // The player's other devices must notice that their copies are outdated, even before this device saves.
  if (!isSameSession || isTaken) renewProfileVersion(visit.profile());
  grantChestsAtLogin(visit);
  payForRemovedPresents(visit);
  limitDates(visit);
  addDueLetters(visit, visit.context.now() - saved);
  LoginResponseData login;
  login.PlayerData = visit.profile();
  login.PlayerData.UnclaimedRewards = pendingRewards(visit);
  if (!isInEndedHunt(visit))
    login.OfflineEarnings =
        earnedMeanwhile(visit.context, visit.profile(), std::max(saved, request.PaidUntil));
  visit.context.database.run("UPDATE accounts SET floors = 0 WHERE id = ? AND floors <> 0", visit.account.id);
  sendClaimedPresentIds(visit);
  sendHunts(visit);
  sendInbox(visit);
  return login;
}

// Returns a text for error messages. `event` is the number of a hunt; 0 is the story.
std::string campaignInWords(int event) { return event == 0 ? "the story" : "hunt " + std::to_string(event); }

RequestResult save(const requests::Save& request, Visit& visit) {
  const int event = request.EventId.value_or(0);
  if (event != visit.event())
    throw Refusal(
        "the player saves " + campaignInWords(event) + ", but plays " + campaignInWords(visit.event()),
        ErrorCode::SaveDataForIncorrectMode);
  visit.requireCurrentSession();
  if (!hasMonsterInSquad(visit.context, request.Profile.record))
    throw Refusal("the profile has no monster that could fight");
  const bool comesAgain = !acceptSaveNumber(visit, request.Number);
  if (!comesAgain)
    storeSave(visit, request.Profile.record, request.Until > 0 ? request.Until : visit.context.now());
  // Send the rewards again if this save has arrived before: the first answer may have been lost.
  if (grantBossRewards(visit) || comesAgain) {
    sendPendingRewardsAndHunts(visit);
  }
  return {.Successful = true};
}

GetCloudProfileResponseData getCloudProfiles(const requests::GetCloudProfiles& request, Visit& visit) {
  if (!visit.context.database.has("SELECT 1 FROM profiles WHERE account = ?", request.OtherTrivaneId))
    throw Refusal("the account " + std::to_string(request.OtherTrivaneId) + " has no profile",
                  ErrorCode::CloudUnknownID1);
  return {.Successful = true,
          .LocalProfileData = summary(visit.context, visit.account.id),
          .ServerProfileData = summary(visit.context, request.OtherTrivaneId)};
}

const Answers registeredAtStart{getTime, login, save, getCloudProfiles};
}  // namespace
}  // namespace server
