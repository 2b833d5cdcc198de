#include "online/platform/limited_time_event_service.h"

#include "engine/system/log.h"
#include "online/platform/ask.h"
#include "platform/storage/key_value_storage.h"

namespace backend {
namespace {
const std::string storageKey = "trvn.lte.all";

void addOnce(std::vector<int>& ids, int id) {
  if (std::ranges::find(ids, id) == ids.end()) ids.push_back(id);
}

RankedRewardResult readRankedReward(const Answer& answer) {
  RankedRewardResult result{.Error = answer.Status};
  const auto score = answer.Data.get<int64_t>("score"), rank = answer.Data.get<int64_t>("rank");
  const Json* reward = answer.Data.find("reward");
  if (!answer.IsSuccessful()) return result;
  if (!score || !rank || !reward || !reward->as<Json::Object>()) {
    result.Error = {Error::Unknown, "The reward cannot be read", answer.Status.HttpStatusCode};
    return result;
  }
  result.Score = *score;
  result.Rank = *rank;
  result.Reward = readReward(*reward);
  result.Partition = answer.Data.get<int>("partition");
  result.ScoreMetaData = answer.Data.get<std::string>("meta").value_or("");
  return result;
}
}  // namespace

std::optional<LimitedTimeEvent> readLimitedTimeEvent(const Json& json) {
  const auto id = json.get<int>("id"), type = json.get<int>("type");
  const auto hash = json.get<std::string>("hash");
  const Json* data = json.find("data");
  if (!id || !type || !hash || !data || !data->as<Json::Object>()) return {};
  LimitedTimeEvent event{.ID = *id,
                         .StartTime = json.get<int64_t>("start_time").value_or(0),
                         .EndTime = json.get<int64_t>("end_time").value_or(0),
                         .Data = *data,
                         .Hash = *hash};
  const bool isKnown = !enumName(namesOf(event.Type), *type).empty();
  event.Type = isKnown ? LimitedTimeEvent::LTEType(*type) : LimitedTimeEvent::LTEType::Unknown;
  for (const Json* board : objectsIn(json, "leaderboards")) {
    const auto number = board->get<int>("id");
    const auto name = board->get<std::string>("name");
    if (number && name) event.Leaderboards.push_back({*number, *name});
  }
  for (const Json* reward : objectsIn(json, "rewards")) event.Rewards.push_back(readReward(*reward));
  return event;
}

Json LimitedTimeEvent::GenerateDataTree() const {
  Json json = Json::Object{{"id", ID},
                           {"hash", Hash},
                           {"data", Data},
                           {"type", static_cast<int>(Type)},
                           {"start_time", StartTime},
                           {"end_time", EndTime}};
  for (const auto& [id, name] : Leaderboards)
    json["leaderboards"].add(Json::Object{{"id", id}, {"name", name}});
  for (const Reward& reward : Rewards) json["rewards"].add(reward.ToDataTree());
  return json;
}

LimitedTimeEventService::LimitedTimeEventService(TrivaneManager& manager)
    : m_manager(manager),
      m_onPlayerChanged(manager.identity.PlayerChanged.connect([this] { m_events.clear(); })) {
  LoadEventsFromDisc();
}

online::AsyncOperation<LimitedTimeEventService::Events> LimitedTimeEventService::RefreshEvents(
    const std::vector<int>& ids, bool force) {
  const online::AsyncOperation<Events> operation;
  m_manager.start(refresh(operation, ids, force));
  return operation;
}

Routine<> LimitedTimeEventService::refresh(online::AsyncOperation<Events> operation, std::vector<int> ids,
                                           bool force) {
  // If this routine ends early, the operation fails. Fail() changes nothing if the operation has already
  // succeeded.
  const Token failed([operation] { operation.Fail(); });
  std::vector<int> toFetch, toCheck;
  for (int id : ids) addOnce(force || !m_events.contains(id) ? toFetch : toCheck, id);

  if (!toCheck.empty()) {
    Json hashes = Json::Object();
    for (int id : toCheck) hashes[std::to_string(id)] = m_events.at(id).Hash;
    const auto checked = sendAsUser(m_manager, "/event/v1/hashes/valid", Json::Object{{"hashes", hashes}});
    co_await checked;
    const auto changed = checked.Data().Data.get<Json::List>("changed_hashes");
    if (!checked.IsSuccessful() || !changed) co_return;
    for (const Json& one : *changed) {
      const int id = static_cast<int>(one.nearestWholeNumber().value_or(0));
      if (std::erase(toCheck, id) > 0) toFetch.push_back(id);
    }
  }

  Events events;
  if (!toFetch.empty() || toCheck.empty()) {
    const auto fetched = sendAsUser(m_manager, "/event/v1/ids/get",
                                    Json::Object{{"ids", Json::List(toFetch.begin(), toFetch.end())}});
    co_await fetched;
    if (!fetched.IsSuccessful() || !fetched.Data().Data.get<Json::List>("events")) co_return;
    for (const Json* json : objectsIn(fetched.Data().Data, "events")) {
      if (auto event = readLimitedTimeEvent(*json)) events.push_back(std::move(*event));
    }
    for (const auto& event : events) {
      traceAnswer(event);
      m_events[event.ID] = event;
    }
    StoreEventsOnDisc();
  }
  for (int id : toCheck) {
    const auto known = m_events.find(id);
    if (known != m_events.end()) events.push_back(known->second);
  }
  operation.Complete(std::move(events));
}

online::AsyncOperation<LimitedTimeEventService::Events> LimitedTimeEventService::RefreshInboxEvents(
    bool force) {
  std::vector<int> ids;
  for (const Message& message : m_manager.messaging.AllMessages()) {
    if (message.EventID > 0) addOnce(ids, message.EventID);
  }
  return RefreshEvents(ids, force);
}

bool LimitedTimeEventService::PurgeAllExpiredEvents(int withDaysGrace, const std::set<int>& excluded) {
  constexpr int64_t day = 24 * 60 * 60;
  const auto& time = m_manager.time;
  if (time.ServerTimeReliability() != online::ServerClock::Reliability::TimeReliable) return false;
  const int64_t cutoff = time.ComputedCurrentServerTimeRaw() - withDaysGrace * day;
  std::vector<int> ended;
  for (const auto& [id, event] : m_events) {
    if (event.EndTime < cutoff && !excluded.contains(id)) ended.push_back(id);
  }
  PurgeEvents(ended);
  return true;
}

void LimitedTimeEventService::PurgeEvents(const std::vector<int>& ids) {
  for (int id : ids) m_events.erase(id);
  StoreEventsOnDisc();
}

online::AsyncOperation<LeaderboardSubmitResult> LimitedTimeEventService::SubmitScoreForEvent(
    const LimitedTimeEvent& event, int64_t score, const std::string& metadata) {
  if (!m_manager.users.IsCurrentUserAuthenticated()) return failedOperation<LeaderboardSubmitResult>();
  Json json = Json::Object{{"score", score}, {"event_id", event.ID}};
  if (!metadata.empty()) json["score_metadata"] = metadata;
  return sendAsUser<LeaderboardSubmitResult>(m_manager, "/event/v1/submit_score", std::move(json),
                                             readSubmissions);
}

online::AsyncOperation<RankedRewardResult> LimitedTimeEventService::GetRankedRewardData(
    const LimitedTimeEvent& event) {
  if (!m_manager.users.IsCurrentUserAuthenticated()) return failedOperation<RankedRewardResult>();
  return sendAsUser<RankedRewardResult>(m_manager, "/event/v1/get_ranked_reward",
                                        Json::Object{{"event_id", event.ID}}, readRankedReward);
}

void LimitedTimeEventService::StoreEventsOnDisc() const {
  platform::DictionaryValue::Items items;
  for (const auto& [id, event] : m_events) items[std::to_string(id)] = event.GenerateDataTree().text();
  platform::storage().SetDictionary(storageKey, std::move(items));
  platform::storage().Flush();
}

void LimitedTimeEventService::LoadEventsFromDisc() {
  const auto kept = platform::storage().TryGetKeyValue<platform::DictionaryValue>(storageKey);
  if (!kept) return;
  for (const auto& [id, text] : kept->All()) {
    try {
      const auto event = readLimitedTimeEvent(readJson(text.to<std::string>(), storageKey));
      if (event) m_events[event->ID] = *event;
    } catch (const std::runtime_error& e) {
      logWarning(e.what());
    }
  }
}
}  // namespace backend
