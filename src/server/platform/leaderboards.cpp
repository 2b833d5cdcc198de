#include "server/platform/leaderboards.h"

#include "engine/formats/dates.h"
#include "server/game/hunt_calendar.h"

namespace server {
using backend::Error, backend::read;

namespace {
constexpr std::string_view ofEvents = "event ";  // before its number
constexpr size_t longestName = 100, longestMetadata = 1000, mostRows = 100;

std::string nameOf(const Json& arguments, std::string_view member) {
  const auto name = read<std::string>(arguments, member);
  if (!name || name->empty() || name->size() > longestName)
    throw PlatformRefusal{Error::LeaderboardInvalid, "there is no such leaderboard"};
  return *name;
}

// Events take scores by their number, as long as they go on. Any other name makes a leaderboard.
std::string openBoardIn(const Ask& ask, const Json& arguments, std::string_view member) {
  constexpr int most = 100;
  const std::string name = nameOf(arguments, member);
  if (name.starts_with(ofEvents)) throw PlatformRefusal{Error::LeaderboardInvalid, "name the event"};
  auto others = ask.world.database.ask(
      "SELECT count(*) FROM scores WHERE account = ? AND leaderboard <> ? AND leaderboard NOT GLOB 'event *'",
      ask.account().id, name);
  if (others.next() && others.number(0) >= most)
    throw PlatformRefusal{Error::LeaderboardInvalid, "this account is on too many leaderboards"};
  return name;
}

std::string publicStateOf(World& world, int64_t account) {
  auto found = world.database.ask("SELECT state FROM public_states WHERE account = ?", account);
  return found.next() ? found.text(0) : "";
}

Json asJson(World& world, const Ranked& row, bool withState, bool withMetadata) {
  Json json = Json::Object{{"user_id", row.account},
                           {"alias", std::string_view(row.alias)},
                           {"score", row.score},
                           {"rank", row.rank},
                           {"partition", 0}};
  if (withState) json["public_state"] = publicStateOf(world, row.account);
  if (withMetadata) json["score_metadata"] = row.metadata;
  return json;
}

// Players have no friends on this server.
std::vector<Ranked> choose(std::vector<Ranked> rows, std::string_view type, int64_t account, size_t count) {
  const auto mine = std::ranges::find(rows, account, &Ranked::account);
  if (type.starts_with("user")) return mine == rows.end() ? std::vector<Ranked>() : std::vector{*mine};
  if (type == "all" && mine != rows.end()) {
    const auto above = std::min<ptrdiff_t>(mine - rows.begin(), ptrdiff_t(count / 2));
    rows.erase(rows.begin(), mine - above);
  }
  rows.resize(std::min(rows.size(), count));
  return rows;
}

size_t countIn(const Json& arguments, std::string_view member) {
  return std::clamp<size_t>(size_t(std::max<int64_t>(read<int64_t>(arguments, member).value_or(0), 0)), 1,
                            mostRows);
}
}  // namespace

std::string boardOfEvent(int64_t id) { return std::string(ofEvents) + std::to_string(id); }

std::vector<Ranked> leaderboard(World& world, const std::string& name) {
  std::vector<Ranked> rows;
  auto found = world.database.ask(
      "SELECT account, score, alias, metadata FROM scores JOIN accounts ON accounts.id = account "
      "WHERE leaderboard = ? ORDER BY score DESC, account",
      name);
  while (found.next()) {
    const auto place = int64_t(rows.size()) + 1;
    const bool isEqual = !rows.empty() && rows.back().score == found.number(1);
    rows.push_back(
        {found.number(0), found.number(1), isEqual ? rows.back().rank : place, found.text(2), found.text(3)});
  }
  return rows;
}

namespace {
struct Place {
  int64_t score = 0, rank = 0;
};
std::optional<Place> placeOf(World& world, const std::string& board, int64_t account) {
  auto found = world.database.ask(
      "SELECT score, (SELECT count(*) FROM scores WHERE leaderboard = own.leaderboard AND score > own.score) "
      "FROM scores AS own WHERE leaderboard = ? AND account = ?",
      board, account);
  if (!found.next()) return {};
  return Place{found.number(0), found.number(1) + 1};
}
}  // namespace

Json submit(const Ask& ask, const std::string& board, const Json& arguments) {
  const Account account = ask.account();
  const auto score = read<int64_t>(arguments, "score");
  const std::string metadata = read<std::string>(arguments, "score_metadata").value_or("");
  if (!score) throw PlatformRefusal{Error::LeaderboardScoreNotANumber, "a score is a number"};
  if (metadata.size() > longestMetadata)
    throw PlatformRefusal{Error::Unknown, "so much cannot be kept with a score"};
  const auto before = placeOf(ask.world, board, account.id);
  const bool isBest = !before || *score > before->score;
  if (isBest)
    ask.world.database.run("INSERT OR REPLACE INTO scores VALUES (?, ?, ?, ?)", board, account.id, *score,
                           metadata);
  const Place now = placeOf(ask.world, board, account.id).value();
  const Json submission = Json::Object{{"name", std::string_view(board)},
                                       {"rank", now.rank},
                                       {"highscore", isBest},
                                       {"score", now.score},
                                       {"partition", 0}};
  return Json::Object{{"submissions", Json::List{submission}}};
}

Json submitScore(const Ask& ask) {
  if (ask.message.find("event_id")) return submitEventScore(ask);
  return submit(ask, openBoardIn(ask, ask.message, "lb_name"), ask.message);
}

Json submitOldScore(const Ask& ask) {
  const Json asked = read<Json::Object>(ask.message, "leaderboards").value_or(Json::Object());
  return submit(ask, openBoardIn(ask, asked, "name"), asked);
}

Json scores(const Ask& ask) {
  const int64_t account = ask.account().id;
  const auto event = read<int>(ask.message, "event_id");
  const auto rows =
      choose(leaderboard(ask.world, event ? boardOfEvent(*event) : nameOf(ask.message, "lb_name")),
             ask.text("lb_type"), account, countIn(ask.message, "limit_results"));
  const auto wants = [&](std::string_view flag) { return read<bool>(ask.message, flag).value_or(false); };
  Json list = Json::List(), meta = Json::Object{{"num_partition", 1}};
  for (const Ranked& row : rows)
    list.add(asJson(ask.world, row, wants("with_public_user_state"), wants("score_metadata")));
  if (event && *event >= 1 && *event <= latestHunt(ask.world)) {
    const int64_t end = hunt(ask.world, *event).end;
    meta["reset_seconds"] = std::max<int64_t>(end - ask.world.now(), 0);
    meta["reset_time"] = formatDate(utcDate(double(end)), "yyyy-MM-dd HH:mm:ss");
  }
  return Json::Object{{"scores", list}, {"meta", meta}};
}

Json oldScores(const Ask& ask) {
  const int64_t account = ask.account().id;
  const Json asked = read<Json::Object>(ask.message, "leaderboards").value_or(Json::Object());
  const std::string type = read<std::string>(asked, "type").value_or("all");
  auto rows = leaderboard(ask.world, nameOf(asked, "name"));
  if (type == "ranks") {
    const auto ranks = Ask{ask.world, asked}.numbers("ranks");
    std::erase_if(rows, [&](const Ranked& row) { return !std::ranges::count(ranks, row.rank); });
  } else {
    rows = choose(std::move(rows), type, account, countIn(asked, "max_results"));
  }
  const auto wants = [&](std::string_view flag) { return read<bool>(asked, flag).value_or(false); };
  Json list = Json::List();
  for (const Ranked& row : rows)
    list.add(asJson(ask.world, row, wants("with_states"), wants("score_metadata")));
  return Json::Object{
      {"leaderboard", list}, {"meta", Json::Object{{"num_partition", 1}}}, {"user_partition", 0}};
}
}  // namespace server
