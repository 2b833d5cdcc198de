#include "server/game/player_copies.h"

#include "engine/formats/bytes.h"
#include "engine/formats/messagepack.h"
#include "engine/system/files.h"
#include "engine/system/log.h"
#include "online/records/events.h"
#include "online/records/notes.h"
#include "server/game/inbox.h"
#include "server/game/profiles.h"
#include "server/game/rewards.h"

namespace server {
using online::EventUserStateData, online::RemotePlayerData, online::RemoteRewardData;

namespace {
struct HuntCopy {
  RemotePlayerData Profile;
  EventUserStateData State;
  FIELDS(Profile, State)
};

struct RewardCopy {
  int Hunt = 0;  // the only hunt in which the reward can be claimed; 0: none
  RemoteRewardData Reward;
  FIELDS(Hunt, Reward)
};
struct SupportGiftCopy {
  int64_t Number = 0;
  Rewards Gifts;
  FIELDS(Number, Gifts)
};

// What the player has claimed, and what he still can claim. Without it, he could claim everything since a
// backup again after its restore, and would lose what he has won since.
struct Claims {
  std::vector<FreeText> Presents, Offers, Letters;  // claimed
  std::vector<RewardCopy> Unopened;
  std::vector<SupportGiftCopy> SupportGifts;  // unclaimed
  FIELDS(Presents, Offers, Letters, Unopened, SupportGifts)
};

// The contents of a file. It begins with the story's profile, because older servers have stored only that.
struct PlayerCopy : RemotePlayerData {
  int64_t Version = 0;  // how many changes the profile had; 0 in files from older servers
  int CurrentHunt = 0;  // the number of the hunt that the player is in; 0: none
  std::vector<HuntCopy> Hunts;
  // Files from older servers have none of the following members.
  FreeText Alias;     // the name that others see
  FreeText Session;   // the hash of the only session that may change the profile, in Base64
  int64_t Saved = 0;  // until when offline earnings have been paid
  std::optional<Claims> Claimed;
  FIELDS_OF(RemotePlayerData, Version, CurrentHunt, Hunts, Alias, Session, Saved, Claimed)
};

// Returns the names of the files with the player's copy. The names are hashes of the account's login keys, so
// that a login finds the copy even if the database is lost.
std::vector<std::string> copyFileNamesOf(ServerContext& context, int64_t account) {
  std::vector<std::string> files;
  auto keys = context.database.query("SELECT hash FROM keys WHERE account = ?", account);
  while (keys.next()) files.push_back(toHex(keys.text(0)));
  return files;
}

std::optional<std::string> readCopy(ServerContext& context, const std::string& file) {
  try {
    return readFileIfAny(context.copies.folder / file);
  } catch (const std::exception& e) {
    context.logOnce(std::string("A player cannot log in, because the copy of his profile cannot be read: ") +
                    e.what());
    // Refuse the request. Otherwise an older profile could replace this copy, which may be readable again
    // later.
    throw Refusal("the copy of this profile cannot be read");
  }
}

// Whether the copy belongs to another account, although its file has the name of this account's key. That is
// so after the support staff has given a player his old account: the file still has the profile of his new
// one.
bool isOfOtherAccount(ServerContext& context, const PlayerCopy& copy, int64_t account) {
  return copy.User.UserID != account &&
         context.database.has("SELECT 1 FROM accounts WHERE id = ?", copy.User.UserID);
}

std::optional<PlayerCopy> newestCopy(ServerContext& context, int64_t account) {
  std::optional<PlayerCopy> newest;
  for (auto& file : copyFileNamesOf(context, account)) {
    const auto bytes = readCopy(context, file);
    if (!bytes) continue;
    auto copy = context.parseStored<PlayerCopy>(*bytes, "The profile's copy", account);
    if (!copy || isOfOtherAccount(context, *copy, account)) continue;
    if (!newest || copy->Version > newest->Version) newest = std::move(copy);
  }
  if (newest) newest->User.UserID = account;
  return newest;
}

int64_t versionOf(ServerContext& context, int64_t account) {
  return context.database.number("SELECT version FROM accounts WHERE id = ?", account);
}

std::vector<FreeText> textsFrom(Rows found) {
  std::vector<FreeText> texts;
  while (found.next()) texts.emplace_back(found.text(0));
  return texts;
}
Claims claimsOf(ServerContext& context, int64_t account) {
  Database& database = context.database;
  Claims claims{
      .Presents = textsFrom(database.query("SELECT gift FROM presents WHERE account = ?", account)),
      .Offers = textsFrom(database.query("SELECT offer FROM offers WHERE account = ?", account)),
      .Letters = textsFrom(database.query("SELECT letter FROM letters WHERE account = ? AND taken", account)),
      .Unopened = {},
      .SupportGifts = {}};
  auto rewards = database.query(
      "SELECT coalesce(event, 0), rewards.reward FROM rewards LEFT JOIN spoils ON spoils.reward = id "
      "WHERE account = ? ORDER BY id",
      account);
  while (rewards.next()) {
    if (auto reward = context.parseStored<RemoteRewardData>(rewards.text(1), "A reward", account))
      claims.Unopened.push_back({int(rewards.number(0)), std::move(*reward)});
  }
  auto gifts = database.query("SELECT number, rewards FROM helpings WHERE account = ?", account);
  while (gifts.next()) {
    if (std::ranges::count(claims.Letters, supportLetterId(gifts.number(0)))) continue;
    if (auto gift = context.parseStored<Rewards>(gifts.text(1), "A gift", account))
      claims.SupportGifts.push_back({gifts.number(0), std::move(*gift)});
  }
  return claims;
}

// Returns what the database has of the player; none if his profile is missing or damaged.
std::optional<PlayerCopy> copyOf(ServerContext& context, int64_t account) {
  Database& database = context.database;
  auto story = database.query("SELECT profile FROM profiles WHERE account = ? AND event = 0", account);
  if (!story.next()) return {};
  auto profile = context.parseStored<RemotePlayerData>(story.text(0), "The profile", account);
  if (!profile) return {};
  PlayerCopy copy;
  static_cast<RemotePlayerData&>(copy) = std::move(*profile);
  copy.Version = versionOf(context, account);
  copy.CurrentHunt = currentHunt(context, account);
  copy.Claimed = claimsOf(context, account);
  copy.User.UserID = account;
  auto found = database.query(
      "SELECT alias, session, saved FROM accounts LEFT JOIN players ON account = id WHERE id = ?", account);
  if (found.next()) {
    copy.Alias = found.text(0);
    copy.Session = toBase64(found.text(1));
    copy.Saved = found.number(2);
  }
  auto hunts = database.query(
      "SELECT profile, state FROM profiles JOIN hunters USING (account, event) WHERE account = ?", account);
  while (hunts.next()) {
    auto played = context.parseStored<RemotePlayerData>(hunts.text(0), "The profile", account);
    auto state = context.parseStored<EventUserStateData>(hunts.text(1), "A hunt", account);
    if (played && state) copy.Hunts.push_back({std::move(*played), std::move(*state)});
  }
  return copy;
}

// Stores the profile. Also notes whether a frenzy is unfinished in it: otherwise the player could not
// continue the frenzy.
void restoreProfile(Database& database, int64_t account, int event, const RemotePlayerData& profile) {
  database.run("INSERT OR REPLACE INTO profiles VALUES (?, ?, ?)", account, event,
               Bytes{toMessagePack(profile)});
  const Json notes = online::parseStatistics(profile.Progress.GameProgressStats.JsonDump);
  if (notes.get<double>(online::frenzySecondsKey).value_or(0) > 0)
    database.run("INSERT OR IGNORE INTO rages VALUES (?, ?)", account, event);
}

void restoreClaims(ServerContext& context, int64_t account, const Claims& claimed) {
  Database& database = context.database;
  for (const std::string_view present : claimed.Presents)
    database.run("INSERT OR IGNORE INTO presents VALUES (?, ?)", account, present);
  for (const std::string_view offer : claimed.Offers)
    database.run("INSERT OR IGNORE INTO offers VALUES (?, ?)", account, offer);
  for (const std::string_view letter : claimed.Letters)
    database.run("INSERT OR REPLACE INTO letters VALUES (?, ?, 1)", account, letter);
  database.run("DELETE FROM rewards WHERE account = ?", account);
  for (auto& [hunt, reward] : claimed.Unopened) {
    database.run("INSERT INTO rewards (account, hash, reward) VALUES (?, ?, ?)", account,
                 std::string_view(reward.Hash), Bytes{toMessagePack(reward)});
    if (hunt != 0) database.run("INSERT INTO spoils VALUES (?, ?)", database.lastInsertedId(), hunt);
  }
  for (auto& [number, gifts] : claimed.SupportGifts) storeSupportLetter(context, account, number, gifts);
}

void restore(ServerContext& context, int64_t account, const PlayerCopy& copy) {
  Database& database = context.database;
  Transaction all(database);
  // Delete what belongs to the older profile. Otherwise the player would get no chest for his next boss, and
  // a game that has been running all the time could not save.
  for (const std::string table : {"bosses", "rages", "players"})
    database.run("DELETE FROM " + table + " WHERE account = ?", account);
  // A device that has not played since the backup must not save its old profile.
  if (!copy.Session.empty())
    database.run("INSERT INTO players VALUES (?, ?)", account, Bytes{fromBase64(copy.Session)});
  if (copy.Claimed) {
    database.run("UPDATE accounts SET alias = ?, saved = ? WHERE id = ?", std::string_view(copy.Alias),
                 copy.Saved, account);
    restoreClaims(context, account, *copy.Claimed);
  }
  restoreProfile(database, account, 0, copy);
  for (auto& [profile, state] : copy.Hunts) {
    restoreProfile(database, account, state.EventID, profile);
    database.run("INSERT OR REPLACE INTO hunters VALUES (?, ?, ?, ?)", state.EventID, account,
                 state.UserLeaderboardState.Score, Bytes{toMessagePack(state)});
  }
  database.run("UPDATE accounts SET version = ?, event = ?, floors = 0 WHERE id = ?", copy.Version,
               copy.CurrentHunt, account);
  all.commit();
}

void logRestored(int64_t account) {
  logWarning("The profile of player " + std::to_string(account) +
             " was missing, damaged or older than its copy, and has been restored from it");
}
}  // namespace

void countProfileChange(ServerContext& context, int64_t account) {
  context.database.run("UPDATE accounts SET version = version + 1 WHERE id = ?", account);
  context.changedProfiles.insert(account);
}

void copyChangedProfiles(ServerContext& context) {
  if (context.changedProfiles.empty()) return;
  const Transaction reads(context.database);  // otherwise, each query would lock the database's file
  for (const int64_t account : std::exchange(context.changedProfiles, {})) {
    const auto copy = copyOf(context, account);
    if (!copy) continue;
    const std::string bytes = toMessagePack(*copy);
    for (auto& file : copyFileNamesOf(context, account)) context.copies.writeLater(file, bytes);
  }
}

void restoreNewerCopy(ServerContext& context, int64_t account) {
  auto known = context.copiedVersions.find(account);
  if (known == context.copiedVersions.end()) {
    const auto copy = newestCopy(context, account);
    known = context.copiedVersions.emplace(account, copy ? copy->Version : 0).first;
  }
  if (known->second <= versionOf(context, account)) return;
  const auto copy = newestCopy(context, account);
  if (!copy) return;
  restore(context, account, *copy);
  logRestored(account);
}

std::optional<RemotePlayerData> profileFromCopy(ServerContext& context, int64_t account) {
  auto copy = newestCopy(context, account);
  if (!copy) return {};
  logRestored(account);
  return std::move(*copy);
}
}  // namespace server
