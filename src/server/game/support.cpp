#include "server/game/support.h"

#include "data/characters/pets.h"
#include "data/economy/materials.h"
#include "data/enums/chest_type.h"
#include "data/enums/reward_source_type.h"
#include "engine/formats/cryptography.h"
#include "engine/formats/json_records.h"
#include "engine/system/files.h"
#include "engine/system/log.h"
#include "online/records/reward_parts.h"
#include "online/support.h"
#include "server/game/inbox.h"
#include "server/game/player_copies.h"
#include "server/game/profiles.h"
#include "server/game/rewards.h"
#include "server/signature.h"

namespace server {
using namespace online;

namespace {
constexpr size_t maxInRequest = 1000;  // the most players or gifts in a request of the support staff

// Returns the support staff's credential from operator.key. Throws if it is missing or too short, or if
// others can read it.
std::string readOperatorCredential(const ServerContext& context) {
  constexpr size_t shortest = 16;
  std::string credential = readFileIfAny(context.operatorKey).value_or("");
  credential.erase(credential.find_last_not_of(" \r\n\t") + 1);
  if (credential.empty()) throw Refusal("operator.key is missing or empty");
  if (credential.size() < shortest) throw Refusal("operator.key is shorter than 16 letters");
  const auto others = std::filesystem::perms::group_all | std::filesystem::perms::others_all;
  if ((status(context.operatorKey).permissions() & others) != std::filesystem::perms::none)
    throw Refusal("operator.key can be read by others than its user");
  return credential;
}

void requireOperator(const ServerContext& context, const HttpRequest& request) {
  const std::string credential = readOperatorCredential(context);
  if (!sameSecret(rawSha256(request.header(support::credentialHeader)),
                  rawSha256(support::authorizationHeaderOf(credential))))
    throw Refusal("the credential is wrong");
}

int64_t requireAccountIdByName(ServerContext& context, const std::string& name) {
  auto found = context.database.query("SELECT id FROM accounts WHERE alias = ? ORDER BY id LIMIT 6", name);
  std::vector<int64_t> ids;
  while (found.next()) ids.push_back(found.number(0));
  if (ids.empty()) throw Refusal("nobody is called " + name);
  if (ids.size() == 1) return ids.front();
  std::string all;
  for (const int64_t id : ids) all += " " + std::to_string(id);
  throw Refusal("several players are called " + name + ":" + all);
}
Account account(ServerContext& context, int64_t id) {
  auto found = context.database.query("SELECT alias FROM accounts WHERE id = ?", id);
  if (!found.next()) throw Refusal("there is no player " + std::to_string(id));
  return {id, found.text(0)};
}

std::string profileAsPackets(ServerContext& context, const HttpRequest& request) {
  const Json asked = readJson(request.body, "the request");
  const auto id = asked.get<int64_t>("d");
  const auto name = asked.get<std::string>("name");
  if (!id && !name) throw Refusal("the request must name a player, with d or name");
  const Account who = account(context, id ? *id : requireAccountIdByName(context, *name));
  restoreNewerCopy(context, who.id);
  constexpr int story = 0;
  RemotePlayerData profile = readProfile(context, who.id, story);
  profile.User.IsBanned = isBanned(context, who);
  profile.User.UserID = who.id;
  Visit visit(context, who, "");
  profile.UnclaimedRewards = pendingRewards(visit);
  const int hunt = currentHunt(context, who.id);
  return writePacket(support::Player, profile) +
         (hunt == story ? "" : writePacket(support::Player, readProfile(context, who.id, hunt)));
}

// Bans players, or lifts their bans. If a player is banned, the server refuses all his requests that need a
// session.
std::string ban(ServerContext& context, const HttpRequest& request) {
  const Json asked = readJson(request.body, "the request");
  const auto ids = asked.get<std::string>("trivane_ids");
  const auto isBanned = asked.get<bool>("is_banned");
  if (!ids || !isBanned) throw Refusal("the request needs trivane_ids and is_banned");
  const Json list = readJson(*ids, "trivane_ids");
  const auto* all = list.as<Json::List>();
  if (!all || all->size() > maxInRequest) throw Refusal("trivane_ids must be a list of at most a thousand");
  support::BanResponse changed;
  for (const Json& one : *all) {
    const auto* id = one.as<int64_t>();
    if (!id) throw Refusal("trivane_ids must hold whole numbers");
    const int64_t changedRows = context.database.run(
        "UPDATE accounts SET banned = ? WHERE id = ? AND banned <> ?", *isBanned, *id, *isBanned);
    if (changedRows > 0) changed.changed_ids.push_back(std::to_string(*id));
  }
  return toJson(changed).text();
}

void refuseInvalidGift(const ServerContext& context, const RemoteRewardData& reward) {
  const bool isMonster = reward.MonsterID.empty() ||
                         context.table<data::MonsterDatabase>().GetDefinitionByStringId(reward.MonsterID);
  const bool isPet =
      reward.PetID.empty() || context.table<data::PetDatabase>().GetDefinitionByStringId(reward.PetID);
  for (auto& part : rewardParts()) {
    if (part.inGrant && reward.*part.inGrant < 0) throw Refusal("a gift cannot have amounts below 0");
  }
  if (reward.MonsterEvoMaterialCount < 0)
    throw Refusal("a gift cannot have " + std::to_string(reward.MonsterEvoMaterialCount) + " parts");
  if (!isMonster) throw Refusal("there is no monster " + std::string(reward.MonsterID));
  if (!isPet) throw Refusal("there is no pet " + std::string(reward.PetID));
  // The player could not claim materials of an unknown tier: the letter would stay in his inbox for ever.
  if (reward.MonsterEvoMaterialCount > 0 &&
      !std::ranges::count(data::EvoMaterials::tiers, reward.MonsterEvoMaterialID))
    throw Refusal("there is no tier " + std::to_string(int(reward.MonsterEvoMaterialID)) + " of parts");
}

std::string sendGifts(ServerContext& context, const HttpRequest& request) {
  std::vector<std::pair<int64_t, RemoteRewardData>> gifts;  // each gift with the account id of its receiver
  const auto packet = fromMessagePack<CSToolSendRewardPacket>(request.body);
  if (packet.Rewards.size() > maxInRequest) throw Refusal("a request can have at most 1000 gifts");
  for (auto& asked : packet.Rewards) {
    RemoteRewardData reward = asked.Reward;
    reward.Hash.clear();
    if (toMessagePack(reward) == toMessagePack(RemoteRewardData{.RewardID = reward.RewardID})) continue;
    refuseInvalidGift(context, reward);
    reward.RewardType = nameOf(data::ChestType::Inbox);
    reward.Source = data::RewardSourceType::Inbox;
    gifts.emplace_back(account(context, asked.TrivaneId).id, std::move(reward));
  }
  if (gifts.empty()) throw Refusal("the gifts are empty");
  for (auto& [player, reward] : gifts) {
    restoreNewerCopy(context, player);  // sendGift() replaces the copy
    sendGift(context, player, reward);
  }
  return "ok";
}

// Carries out a request and caches its answer. If the same transaction id comes again, returns the cached
// answer; after a day, throws a Refusal instead.
std::string answerOnce(ServerContext& context, const HttpRequest& request,
                       std::string (*answer)(ServerContext&, const HttpRequest&)) {
  constexpr int64_t nobody = 0;
  const std::string_view number = transactionIdOf(request);
  if (const auto known = cachedAnswer(context, nobody, number)) return *known;
  std::string text = answer(context, request);
  cacheAnswer(context, nobody, number, text);
  return text;
}
}  // namespace

void warnIfOperatorKeyUnusable(const ServerContext& context) {
  if (!std::filesystem::exists(context.operatorKey)) return;
  try {
    readOperatorCredential(context);
  } catch (const std::exception& why) {
    logWarning("Requests of the support staff are refused: " + std::string(why.what()));
  }
}

bool isForSupport(std::string_view path) {
  return path.starts_with(support::anyPath) || path.starts_with(support::giftPaths);
}

HttpResponse answerSupport(ServerContext& context, const HttpRequest& request, std::string_view path) {
  const auto say = [&](int status, std::string body, std::string_view outcome) {
    context.log(path, 0, outcome);
    return HttpResponse{.status = status, .headers = {}, .body = std::move(body), .error = {}};
  };
  try {
    requireOperator(context, request);
  } catch (const std::exception& why) {
    return say(403, "only for operators", why.what());
  }
  try {
    Transaction transaction(context.database);
    std::string answer;
    if (path == support::playerPath)
      answer = profileAsPackets(context, request);
    else if (path == support::banPath)
      answer = ban(context, request);
    else if (path == support::giftPath)
      answer = answerOnce(context, request, sendGifts);
    else
      return say(404, "there is no such request", "unknown");
    transaction.commit();
    return say(200, std::move(answer), "ok");
  } catch (const std::exception& e) {
    return say(400, e.what(), e.what());
  }
}
}  // namespace server
