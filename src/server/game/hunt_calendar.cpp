#include "server/game/hunt_calendar.h"

#include <cmath>
#include <limits>
#include <optional>

#include "core/numbers/lang_util.h"
#include "core/numbers/list_utils.h"
#include "data/world/maps.h"
#include "engine/formats/dates.h"

namespace server {
using namespace online;

namespace {
constexpr int64_t firstHunt = 1767225600;  // 2026-01-01 in seconds since 1970: when the first hunt starts

struct Hunter {
  std::string name;
  int64_t account = 0;
  int score = 0;
};

// Returns the share of its final score that a made-up rival has reached when `shareOfTime` of the hunt has
// passed.
double shareOfScore(const Hunt& hunt, int rival, double shareOfTime) {
  // The rival seems to play at random moments of the hunt, and wins the same number of points each time.
  Random hours(uint64_t(hunt.id) << 32 | uint64_t(rival));
  const int visits = hours.whole(8, 26);
  int done = 0;
  for (int i = 0; i < visits; ++i) done += hours.fraction() < shareOfTime;
  return double(done) / visits;
}

// Returns made-up rivals with their present scores.
std::vector<Hunter> rivals(ServerContext& context, const Hunt& hunt, int count, int expectedScore) {
  // The id of the first made-up rival. No account has an id as high as this.
  constexpr int64_t strangers = 1'000'000'000;
  // The best rival gets `best` times the player's expected score, and each further one `next` times the
  // previous score.
  constexpr double best = 2.3, next = 0.93;
  const double shareOfTime =
      std::clamp(double(context.now() - hunt.start) / double(hunt.end - hunt.start), 0.0, 1.0);
  auto names = context.config.m_rivals;  // shuffled, so that the best rivals differ in each hunt
  Random order{uint64_t(hunt.id)};
  ExtensionMethods::Shuffle(names, order);
  std::vector<Hunter> rivals;
  double score = best * expectedScore;
  for (int i = 0; i < count && !names.empty(); ++i, score *= next) {
    rivals.push_back({names[i % names.size()], strangers + i,
                      static_cast<int>(std::lround(score * shareOfScore(hunt, i, shareOfTime)))});
  }
  return rivals;
}

// Returns the index of `id` in the list, counted from 1. Returns 1 also if the list does not contain it.
int numberInListOr1(const auto& list, std::string_view id) {
  const auto found = std::ranges::find_if(list, [id](auto& item) { return std::string_view(item) == id; });
  return found == list.end() ? 1 : static_cast<int>(found - list.begin()) + 1;
}

constexpr int64_t week = 7 * 86400;

// Returns the number of the week in its year, from 0 to 52. The last week has only one or two days.
int weekOfYear(int64_t time) {
  const auto begun = int64_t(TimeUtil::ToEpochTimestamp({.year = TimeUtil::ToDateTime(double(time)).year}));
  return static_cast<int>((time - begun) / week);
}

// Returns the hunt that comes `count` hunts after `known`, by the current calendar.
Hunt huntAfter(ServerContext& context, const Hunt& known, int count) {
  const auto& plans = context.table<data::HuntCalendarDatabase>().Definitions();
  const auto length = [](auto& plan) { return plan.m_duration + plan.m_untilNext; };
  int64_t round = 0;
  for (auto& plan : plans) round += length(plan);
  const int rows = static_cast<int>(plans.size());
  int64_t start = known.start + count / rows * round;
  int place = static_cast<int>(known.plan - plans.data());
  for (int i = 0; i < count % rows; ++i, place = (place + 1) % rows) start += length(plans[place]);
  // If there are 52 weekly hunts, choose one by date. In a fixed order, holiday hunts would come earlier each
  // year: 52 weeks are only 364 days.
  const bool isYear =
      rows == 52 && std::ranges::all_of(plans, [&](auto& plan) { return length(plan) == week; });
  if (isYear && count > 0) place = std::min(weekOfYear(start + plans[place].m_duration - 1), rows - 1);
  return {known.id + count, &plans[place], start, start + plans[place].m_duration};
}

// Returns the last stored hunt whose `column` ("event" or "start") is at most `limit`; if there is none, the
// first hunt.
Hunt lastStoredHunt(ServerContext& context, std::string_view column, int64_t limit) {
  const auto& calendar = context.table<data::HuntCalendarDatabase>();
  auto found = context.database.query("SELECT event, plan, start FROM hunts WHERE " + std::string(column) +
                                          " <= ? ORDER BY event DESC LIMIT 1",
                                      limit);
  Hunt known{1, calendar.Definitions().data(), firstHunt};
  if (found.next()) {
    known.id = static_cast<int>(found.number(0));
    known.start = found.number(2);
    known.plan = calendar.GetDefinitionByStringId(found.text(1));
    if (!known.plan) known.plan = &calendar.Definitions()[(known.id - 1) % calendar.Definitions().size()];
  }
  return huntAfter(context, known, 0);
}
}  // namespace

Hunt hunt(ServerContext& context, int id) {
  const Hunt known = lastStoredHunt(context, "event", id);
  return huntAfter(context, known, id - known.id);
}

int latestHunt(ServerContext& context) {
  const Hunt known = lastStoredHunt(context, "start", context.now());
  if (known.start > context.now()) return 0;
  int from = 0, behind = 1 << 20;
  while (behind - from > 1) {
    const int middle = (from + behind) / 2;
    (huntAfter(context, known, middle).start <= context.now() ? from : behind) = middle;
  }
  return known.id + from;
}

void storeLatestHunt(ServerContext& context) {
  const int id = latestHunt(context);
  if (id == 0) return;
  const Hunt latest = hunt(context, id);
  context.database.run("INSERT OR IGNORE INTO hunts VALUES (?, ?, ?)", id,
                       std::string_view(latest.plan->m_id), latest.start);
}

bool isRunning(ServerContext& context, const Hunt& hunt) {
  return hunt.start <= context.now() && context.now() < hunt.end;
}

BossHuntEventData eventDataOf(ServerContext& context, const Hunt& hunt) {
  const auto& city = context.table<data::BossHuntCitiesDatabase>().Definitions().at(0);
  const data::HuntCalendarData& plan = *hunt.plan;
  BossHuntEventData event;
  event.EventID = hunt.id;
  event.StartTime = hunt.start;
  event.EndTime = hunt.end;
  event.EventType = EventType::BossHunt;
  event.EventName = event.BossHuntId = std::string(plan.m_huntId);
  event.StringId = std::string(plan.m_title);
  event.MonsterId = std::string(plan.m_monsterId);
  event.CategoryId = std::string(plan.m_categoryId);
  event.MoodId = std::string(plan.m_moodId);
  event.MaxParticipationCount = plan.m_players;
  event.CityCategoryIndex = numberInListOr1(city.m_monsterCategories, plan.m_categoryId);
  event.CityBossIndex = numberInListOr1(city.m_monsterIds, plan.m_monsterId);
  event.DistrictType = std::string(plan.m_districtType);
  event.MilestoneTargetId = plan.m_milestoneVariant;
  return event;
}

EventRewardData rewardsByRank(const Hunt& hunt) {
  EventRewardData rewards;
  int first = 1;
  for (auto& tier : hunt.plan->m_rankRewards) {
    rewards.RewardTiers.push_back({first, tier.m_lastRank, std::string(tier.m_rewardId)});
    first = tier.m_lastRank + 1;
  }
  // The last group of ranks has no end, so that every player of the hunt gets a prize.
  if (!rewards.RewardTiers.empty()) rewards.RewardTiers.back().MaxRank = std::numeric_limits<int>::max();
  return rewards;
}

int expectedFinalScore(ServerContext& context, int64_t account, int playerRank, const Hunt& hunt) {
  // Ignore hunts in which the player has beaten fewer bosses than this: he has hardly taken part.
  constexpr int least = 10;
  constexpr int firstTime = 40;
  auto settled =
      context.database.query("SELECT bosses FROM habits WHERE event = ? AND account = ?", hunt.id, account);
  if (settled.next()) return static_cast<int>(settled.number(0));
  const auto score = context.database.number(
      "SELECT MAX(score) FROM (SELECT score FROM hunters WHERE account = ? AND event < ? AND score >= ? "
      "ORDER BY event DESC LIMIT 3)",
      account, hunt.id, least);
  return score > 0 ? static_cast<int>(score) : firstTime + playerRank / 2;
}

void storeRivalStrength(ServerContext& context, int64_t account, int playerRank, const Hunt& hunt) {
  context.database.run("INSERT OR IGNORE INTO habits VALUES (?, ?, ?)", hunt.id, account,
                       expectedFinalScore(context, account, playerRank, hunt));
}

namespace {
// Returns the best players of a hunt. Banned players are left out, and others move up in their place.
std::vector<Hunter> bestHunters(ServerContext& context, const Hunt& hunt) {
  std::vector<Hunter> hunters;
  auto found = context.database.query(
      "SELECT alias, account, score FROM hunters JOIN accounts ON id = account WHERE hunters.event = ? "
      "AND banned = 0 ORDER BY score DESC, account LIMIT ?",
      hunt.id, int(hunt.plan->m_players));
  while (found.next()) hunters.push_back({found.text(0), found.number(1), static_cast<int>(found.number(2))});
  return hunters;
}

int rankAmongAll(ServerContext& context, const Hunt& hunt, const Hunter& hunter) {
  const auto count = [&](const std::string& whom) {
    return static_cast<int>(context.database.number(
        "SELECT count(*) FROM " + whom + " WHERE event = ? AND score >= ? AND (score > ? OR account < ?)",
        hunt.id, hunter.score, hunter.score, hunter.account));
  };
  return 1 + count("hunters") -
         count("(SELECT id FROM accounts WHERE banned <> 0) CROSS JOIN hunters ON account = id");
}

std::optional<Hunter> hunterOf(ServerContext& context, const Hunt& hunt, int64_t account) {
  auto found = context.database.query(
      "SELECT alias, score FROM hunters JOIN accounts ON id = account WHERE hunters.event = ? AND account = "
      "?",
      hunt.id, account);
  if (!found.next()) return {};
  return Hunter{found.text(0), account, static_cast<int>(found.number(1))};
}
}  // namespace

EventLeaderboardData leaderboard(ServerContext& context, int64_t account, int playerRank, const Hunt& hunt) {
  std::vector<Hunter> hunters = bestHunters(context, hunt);
  const int places = hunt.plan->m_players - static_cast<int>(hunters.size());
  for (auto& rival : rivals(context, hunt, places, expectedFinalScore(context, account, playerRank, hunt)))
    hunters.push_back(std::move(rival));
  std::ranges::stable_sort(hunters, std::greater(), &Hunter::score);

  EventLeaderboardData board{.Entries = {}, .EventID = hunt.id, .SubPartition = 0};
  for (auto& hunter : hunters) {
    const int place = static_cast<int>(board.Entries.size()) + 1;
    board.Entries.push_back({place, hunter.score, hunter.name, static_cast<int>(hunter.account), {}});
  }
  // If the player is not among the best, the last row of the leaderboard is his, with his rank among all
  // players.
  const auto own = hunterOf(context, hunt, account);
  if (own && !std::ranges::count(hunters, account, &Hunter::account) && !board.Entries.empty())
    board.Entries.back() = {
        rankAmongAll(context, hunt, *own), own->score, own->name, static_cast<int>(account), {}};
  return board;
}
}  // namespace server
