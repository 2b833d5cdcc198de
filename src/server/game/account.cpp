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
int64_t lastSaved(World& world, int64_t account) {
  return world.database.number("SELECT saved FROM accounts WHERE id = ?", account);
}

// The monsters go on without the player, at the district where he left them. It is counted from the last save
// on: what was earned before is in the profile, and what came later is not; or from when the game says, which
// has been paid and could not save since.
PassiveProgress earnedMeanwhile(World& world, const RemotePlayerData& profile, int64_t since) {
  const int district = districtOf(profile);
  const auto& coins = world.table<data::DistrictSoftCurrencyDatabase>();
  const auto* tier = coins.GetTierForLevel(district);
  PassiveProgress progress;
  progress.NumOverflowedMinionKills = profile.Progress.MinionsKilledOnFloor;
  progress.Until = world.now();
  if (!tier || tier->m_offlineSecondsPerKill <= 0) return progress;
  const double away = static_cast<double>(std::max<int64_t>(world.now() - since, 0));
  progress.NumMinionKills =
      static_cast<int>(std::min<double>(away / tier->m_offlineSecondsPerKill, tier->m_offlineMaxEnemyKills));
  progress.PassiveCoinReward = progress.NumMinionKills * data::MinionCoinDropCurve(coins, district);
  return progress;
}

// The client sends these empty.
void keepWhatIsOurs(RemotePlayerData& sent, const RemotePlayerData& kept) {
  sent.User.UserID = kept.User.UserID;
  sent.User.IsBanned = false;  // the account has it
  sent.User.LifetimeStats.MissionsCompleted = kept.User.LifetimeStats.MissionsCompleted;
  sent.User.LifetimeStats.TotalMissionSetsCompleted = kept.User.LifetimeStats.TotalMissionSetsCompleted;
  sent.UnclaimedRewards.clear();
}

// A save can be overtaken by what the player did after it: no gift comes twice because of that.
void keepWhatWasTaken(RemotePlayerData& sent, const RemotePlayerData& kept) {
  sent.User.NextGachaTimeStamp = std::max(sent.User.NextGachaTimeStamp, kept.User.NextGachaTimeStamp);
  auto& now = sent.MissionCollection;
  const auto& before = kept.MissionCollection;
  if (now.SetId != before.SetId || now.RefreshTimeStamp != before.RefreshTimeStamp) return;
  for (auto& mission : before.Missions) {  // a newer game may have others in between
    const auto same = std::ranges::find(now.Missions, mission.MissionId, &RemoteMissionData::MissionId);
    if (same != now.Missions.end()) same->Claimed |= mission.Claimed;
  }
}

// Somebody's clock was wrong once: nothing lies farther ahead than it takes.
void mendTimes(Visit& visit) {
  const data::OnlineConfig& takes = visit.world.config;
  const auto sanitise = [now = visit.world.now()](auto& time, int64_t delay) {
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

RemoteUserCloudData summary(World& world, int64_t account) {
  const RemotePlayerData profile = readProfile(world, account, 0);
  return {account, profile.Level.Level, districtOf(profile), lastSaved(world, account)};
}

int64_t getTime(const requests::GetTime&, Visit& visit) { return visit.world.now(); }

// One that was overtaken on its way, or comes again because its answer was lost, would take back what came
// after it.
bool isNewest(Visit& visit, int64_t number) {
  if (number <= 0) return true;
  Database& database = visit.world.database;
  const int64_t known = database.number("SELECT number FROM saves WHERE account = ? AND session = ?",
                                        visit.account.id, Bytes{visit.account.session});
  if (number < known) throw Refusal("a later save is here already");
  database.run("INSERT OR REPLACE INTO saves VALUES (?, ?, ?)", visit.account.id,
               Bytes{visit.account.session}, number);
  return number > known;
}

void keepSaved(Visit& visit, RemotePlayerData profile, int64_t until) {
  keepWhatIsOurs(profile, visit.profile());
  keepWhatWasTaken(profile, visit.profile());
  visit.profile() = std::move(profile);
  // Hours in a hunt that is over are paid at home.
  const int64_t saved = lastSaved(visit.world, visit.account.id);
  const int64_t paidUntil =
      isInEndedHunt(visit) ? saved : std::min(std::max(saved, until), visit.world.now());
  visit.world.database.run("UPDATE accounts SET saved = ?, floors = 0 WHERE id = ?", paidUntil,
                           visit.account.id);
}

// A game that loads another one closes at once.
bool canBePlayed(const World& world, const RemotePlayerData& profile) {
  const auto& species = world.table<data::MonsterDatabase>();
  const auto& ids = profile.Progress.MonsterSquadData.SquadIDs;
  const std::set<std::string_view> squad(ids.begin(), ids.end());
  return std::ranges::any_of(profile.Monsters, [&](auto& monster) {
    return squad.contains(monster.ID) && species.GetDefinitionByStringId(monster.ID);
  });
}

// Whether that game has heard of all that has happened to the profile.
bool isKnown(const RemotePlayerData& profile, const requests::Unsaved& unsaved) {
  const std::string save = saveIdOf(profile), transactionId = saveIdOf(profile, transactionKey);
  return !save.empty() && std::ranges::count(unsaved.Saves, save) > 0 &&
         (transactionId.empty() || std::ranges::count(unsaved.Deeds, transactionId) > 0);
}

// What does not count is left aside without a word: the player goes on with what is here.
bool takeUnsaved(Visit& login, const requests::Unsaved& unsaved) {
  Visit visit(login.world, login.account, login.language);  // the player may not stay in this hunt
  if (unsaved.EventId != visit.event() || !isKnown(visit.profile(), unsaved) ||
      !canBePlayed(visit.world, unsaved.Profile.record))
    return false;
  Transaction all(visit.world.database);
  keepSaved(visit, unsaved.Profile.record, unsaved.Until);
  try {
    visit.keep();
  } catch (const Refusal&) {  // it has grown too large
    return false;
  }
  all.commit();
  return true;
}

LoginResponseData login(const requests::Login& request, Visit& visit) {
  const bool isSameSession = plays(visit.world, visit.account);
  takeOverAccount(visit.world, visit.account);
  const bool isTaken = request.Unsaved && takeUnsaved(visit, *request.Unsaved);
  const int64_t saved = lastSaved(visit.world, visit.account.id);
  beginInHunt(visit, isSameSession);
  if (!isSameSession) moveFrenzyToStory(visit);
  if (!isSameSession || isTaken)
    renewProfileVersion(visit.profile());  // whatever is done here before the first save
  beginRun(visit);
  mendTimes(visit);
  addDueLetters(visit, visit.world.now() - saved);
  LoginResponseData login;
  login.PlayerData = visit.profile();
  login.PlayerData.UnclaimedRewards = pendingRewards(visit);
  if (!isInEndedHunt(visit))
    login.OfflineEarnings = earnedMeanwhile(visit.world, visit.profile(), std::max(saved, request.PaidUntil));
  visit.world.database.run("UPDATE accounts SET floors = 0 WHERE id = ? AND floors <> 0", visit.account.id);
  sendClaimedPresents(visit);
  sendHunts(visit);
  sendInbox(visit);
  return login;
}

RequestResult save(const requests::Save& request, Visit& visit) {
  const int event = request.EventId.value_or(0);
  if (event != visit.event())
    throw Refusal("this profile is not the one that is played", ErrorCode::SaveDataForIncorrectMode);
  visit.requireCurrentSession();
  if (!canBePlayed(visit.world, request.Profile.record))
    throw Refusal("the profile has no monster that could fight");
  const bool comesAgain = !isNewest(visit, request.Number);
  if (!comesAgain)
    keepSaved(visit, request.Profile.record, request.Until > 0 ? request.Until : visit.world.now());
  if (grantBossRewards(visit) || comesAgain) {  // nobody has heard of the first one's chests
    tellOfChests(visit);
  }
  return {.Successful = true};
}

GetCloudProfileResponseData getCloudProfiles(const requests::GetCloudProfiles& request, Visit& visit) {
  if (!visit.world.database.has("SELECT 1 FROM profiles WHERE account = ?", request.OtherTrivaneId))
    throw Refusal("nobody has played this account", ErrorCode::CloudUnknownID1);
  return {.Successful = true,
          .LocalProfileData = summary(visit.world, visit.account.id),
          .ServerProfileData = summary(visit.world, request.OtherTrivaneId)};
}

const Answers answers{getTime, login, save, getCloudProfiles};
}  // namespace
}  // namespace server
