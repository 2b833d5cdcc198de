#include "engine/formats/bytes.h"
#include "engine/formats/cryptography.h"
#include "server/game/hunt_calendar.h"
#include "server/platform/leaderboards.h"

namespace server {
using backend::Error;

namespace {
constexpr int userEvent = 258;

// Returns the hunt with this number. Throws if there is none, or if it has not begun yet.
Hunt requireStartedHunt(ServerContext& context, int64_t id) {
  if (id < 1 || id > latestHunt(context))
    throw PlatformRefusal{Error::EventNotFound, "there is no event " + std::to_string(id)};
  return hunt(context, static_cast<int>(id));
}

Json listWithReward(std::string_view rewardId) {
  return Json::List{Json::Object{{"type", 0}, {"amount", 1}, {"data", rewardId}}};
}

Json describeEvent(ServerContext& context, int64_t id) {
  const Hunt hunt = requireStartedHunt(context, id);
  const auto told = eventDataOf(context, hunt);
  Json event = Json::Object{
      {"id", id},
      {"type", userEvent},
      {"start_time", hunt.start},
      {"end_time", hunt.end},
      {"data", Json::Object{{"name", std::string_view(told.EventName)}}},
      {"leaderboards", Json::List{Json::Object{{"id", id}, {"name", leaderboardNameOfEvent(id)}}}}};
  for (const auto& tier : rewardsByRank(hunt).RewardTiers) {
    event["rewards"].add(Json::Object{{"lb_min_rank", tier.MinRank},
                                      {"lb_max_rank", tier.MaxRank},
                                      {"items", listWithReward(std::string_view(tier.RewardId))}});
  }
  event["hash"] = toHex(rawSha1(event.text()));
  return event;
}
}  // namespace

Json changedEvents(const PlatformRequest& ask) {
  constexpr size_t maxHashes = 100;
  Json changed = Json::List();
  const Json::Object hashes = ask.message.get<Json::Object>("hashes").value_or(Json::Object());
  for (size_t i = 0; i < std::min(hashes.size(), maxHashes); ++i) {
    const auto& [name, hash] = hashes[i];
    const int64_t id = std::atoi(name.c_str());
    const bool isThere = id >= 1 && id <= latestHunt(ask.context);
    if (isThere && hash != *describeEvent(ask.context, id).find("hash")) changed.add(id);
  }
  return Json::Object{{"changed_hashes", changed}};
}

Json eventsWithIds(const PlatformRequest& ask) {
  Json list = Json::List();
  for (int64_t id : ask.numbers("ids")) {
    if (id >= 1 && id <= latestHunt(ask.context)) list.add(describeEvent(ask.context, id));
  }
  return Json::Object{{"events", list}};
}

Json submitEventScore(const PlatformRequest& ask) {
  const Hunt event = requireStartedHunt(ask.context, ask.number("event_id"));
  if (!isRunning(ask.context, event))
    throw PlatformRefusal{Error::EventNotFound, "event " + std::to_string(event.id) + " is over"};
  return storeBestScore(ask, leaderboardNameOfEvent(event.id), ask.message);
}

Json rankedReward(const PlatformRequest& ask) {
  const Account account = ask.account();
  const Hunt event = requireStartedHunt(ask.context, ask.number("event_id"));
  if (isRunning(ask.context, event))
    throw PlatformRefusal{Error::RewardNotValid, "event " + std::to_string(event.id) + " still goes on"};
  const auto mine = rowOnLeaderboard(ask.context, leaderboardNameOfEvent(event.id), account.id);
  if (!mine)
    throw PlatformRefusal{Error::RewardNotValid,
                          "the player has not taken part in event " + std::to_string(event.id)};
  for (const auto& tier : rewardsByRank(event).RewardTiers) {
    if (tier.MinRank > mine->rank || mine->rank > tier.MaxRank) continue;
    return Json::Object{{"score", mine->score},
                        {"rank", mine->rank},
                        {"partition", 0},
                        {"meta", std::string_view(mine->metadata)},
                        {"reward", Json::Object{{"items", listWithReward(std::string_view(tier.RewardId))}}}};
  }
  throw PlatformRefusal{Error::RewardNotValid, "event " + std::to_string(event.id) +
                                                   " has no reward for rank " + std::to_string(mine->rank)};
}
}  // namespace server
