#include "server/platform/leaderboards.h"

#include "engine/formats/dates.h"
#include "server/game/hunt_calendar.h"

namespace server {
using backend::Error;

namespace {
constexpr std::string_view ofEvents = "event ";  // the name of an event's leaderboard begins with this
constexpr size_t longestName = 100, longestMetadata = 1000, maxRows = 100;

std::string boardNameIn(const Json& arguments, std::string_view member) {
  const auto name = arguments.get<std::string>(member);
  if (!name || name->empty() || name->size() > longestName)
    throw PlatformRefusal{Error::LeaderboardInvalid,
                          "a leaderboard needs a name of 1 to " + std::to_string(longestName) + " bytes"};
  return *name;
}

// Returns the leaderboard's name from `arguments`. Throws if the account may not add a score to this
// leaderboard.
std::string writableBoardNameIn(const PlatformRequest& ask, const Json& arguments, std::string_view member) {
  constexpr int maxOthers = 100;
  const std::string name = boardNameIn(arguments, member);
  // Scores of an event must come with an "event_id", so that they count only while the event runs.
  if (name.starts_with(ofEvents))
    throw PlatformRefusal{Error::LeaderboardInvalid, "a score of an event needs its event_id"};
  const auto others = ask.context.database.number(
      "SELECT count(*) FROM scores WHERE account = ? AND leaderboard <> ? AND leaderboard NOT GLOB 'event *'",
      ask.account().id, name);
  if (others >= maxOthers)
    throw PlatformRefusal{Error::LeaderboardInvalid,
                          "this account is on " + std::to_string(others) + " other leaderboards already"};
  return name;
}

std::string publicStateOf(ServerContext& context, int64_t account) {
  auto found = context.database.query("SELECT state FROM public_states WHERE account = ?", account);
  return found.next() ? found.text(0) : "";
}

Json asJson(ServerContext& context, const Ranked& row, bool withState, bool withMetadata) {
  Json json = Json::Object{{"user_id", row.account},
                           {"alias", std::string_view(row.alias)},
                           {"score", row.score},
                           {"rank", row.rank},
                           {"partition", 0}};
  if (withState) json["public_state"] = publicStateOf(context, row.account);
  if (withMetadata) json["score_metadata"] = row.metadata;
  return json;
}

size_t readRowCount(const Json& arguments, std::string_view member) {
  return std::clamp<size_t>(size_t(std::max<int64_t>(arguments.get<int64_t>(member).value_or(0), 0)), 1,
                            maxRows);
}
}  // namespace

std::string leaderboardNameOfEvent(int64_t id) { return std::string(ofEvents) + std::to_string(id); }

namespace {
struct Place {
  int64_t score = 0, rank = 0;
  int64_t above = 0;  // number of rows above this one; if scores are equal, the older account is above
};
std::optional<Place> placeOf(ServerContext& context, const std::string& board, int64_t account) {
  auto found = context.database.query(
      "SELECT score, (SELECT count(*) FROM scores WHERE leaderboard = own.leaderboard AND score > "
      "own.score), "
      "(SELECT count(*) FROM scores WHERE leaderboard = own.leaderboard AND score = own.score AND account < "
      "own.account) FROM scores AS own WHERE leaderboard = ? AND account = ?",
      board, account);
  if (!found.next()) return {};
  return Place{found.number(0), found.number(1) + 1, found.number(1) + found.number(2)};
}

// Returns at most `limit` rows of the leaderboard, the best first, after the first `rowsToSkip` rows.
std::vector<Ranked> leaderboardRows(ServerContext& context, const std::string& board, int64_t rowsToSkip,
                                    size_t limit) {
  std::vector<Ranked> rows;
  // The inner SELECT reads only the index, so that the query is fast even if it skips many rows.
  auto found = context.database.query(
      "SELECT account, scores.score, alias, metadata FROM (SELECT leaderboard, account, score FROM scores "
      "WHERE leaderboard = ? ORDER BY score DESC, account LIMIT ? OFFSET ?) AS some JOIN scores USING "
      "(leaderboard, account) JOIN accounts ON id = account ORDER BY some.score DESC, account",
      board, limit, rowsToSkip);
  while (found.next()) {
    Ranked row{found.number(0), found.number(1), rowsToSkip + std::ssize(rows) + 1, found.text(2),
               found.text(3)};
    if (!rows.empty() && rows.back().score == row.score) row.rank = rows.back().rank;
    if (rows.empty() && rowsToSkip > 0) row.rank = placeOf(context, board, row.account).value().rank;
    rows.push_back(std::move(row));
  }
  return rows;
}

// Returns part of a leaderboard. `type`: "all" for the places around the player, "all_top" for the best
// places, "user" for the player's own place.
std::vector<Ranked> choose(ServerContext& context, const std::string& board, std::string_view type,
                           int64_t account, size_t count) {
  const auto own = placeOf(context, board, account);
  // "user_and_friends" also gives only the player's own row, because players have no friends on this server.
  if (type.starts_with("user"))
    return own ? leaderboardRows(context, board, own->above, 1) : std::vector<Ranked>();
  const bool isAroundHim = type == "all" && own;
  return leaderboardRows(context, board,
                         isAroundHim ? std::max<int64_t>(own->above - int64_t(count / 2), 0) : 0, count);
}
}  // namespace

std::optional<Ranked> rowOnLeaderboard(ServerContext& context, const std::string& board, int64_t account) {
  const auto own = choose(context, board, "user", account, 1);
  return own.empty() ? std::nullopt : std::optional(own.front());
}

Json storeBestScore(const PlatformRequest& ask, const std::string& board, const Json& arguments) {
  const Account account = ask.account();
  const auto score = arguments.get<int64_t>("score");
  const std::string metadata = arguments.get<std::string>("score_metadata").value_or("");
  if (!score) throw PlatformRefusal{Error::LeaderboardScoreNotANumber, "the score must be a whole number"};
  if (metadata.size() > longestMetadata)
    throw PlatformRefusal{Error::Unknown, "the score's metadata can have at most " +
                                              std::to_string(longestMetadata) + " bytes"};
  const int64_t changedRows = ask.context.database.run(
      "INSERT INTO scores VALUES (?, ?, ?, ?) ON CONFLICT DO UPDATE SET score = excluded.score, "
      "metadata = excluded.metadata WHERE excluded.score > score",
      board, account.id, *score, metadata);
  const Place now = placeOf(ask.context, board, account.id).value();
  const Json submission = Json::Object{{"name", std::string_view(board)},
                                       {"rank", now.rank},
                                       {"highscore", changedRows > 0},
                                       {"score", now.score},
                                       {"partition", 0}};
  return Json::Object{{"submissions", Json::List{submission}}};
}

Json submitScore(const PlatformRequest& ask) {
  if (ask.message.find("event_id")) return submitEventScore(ask);
  return storeBestScore(ask, writableBoardNameIn(ask, ask.message, "lb_name"), ask.message);
}

Json submitScoreByOldProtocol(const PlatformRequest& ask) {
  const Json asked = ask.message.get<Json::Object>("leaderboards").value_or(Json::Object());
  return storeBestScore(ask, writableBoardNameIn(ask, asked, "name"), asked);
}

Json scores(const PlatformRequest& ask) {
  const int64_t account = ask.account().id;
  const auto event = ask.message.get<int>("event_id");
  const auto rows =
      choose(ask.context, event ? leaderboardNameOfEvent(*event) : boardNameIn(ask.message, "lb_name"),
             ask.text("lb_type"), account, readRowCount(ask.message, "limit_results"));
  const auto wants = [&](std::string_view flag) { return ask.message.get<bool>(flag).value_or(false); };
  Json list = Json::List(), meta = Json::Object{{"num_partition", 1}};
  for (const Ranked& row : rows)
    list.add(asJson(ask.context, row, wants("with_public_user_state"), wants("score_metadata")));
  if (event && *event >= 1 && *event <= latestHunt(ask.context)) {
    const int64_t end = hunt(ask.context, *event).end;
    meta["reset_seconds"] = std::max<int64_t>(end - ask.context.now(), 0);
    meta["reset_time"] = formatDate(TimeUtil::ToDateTime(double(end)), "yyyy-MM-dd HH:mm:ss");
  }
  return Json::Object{{"scores", list}, {"meta", meta}};
}

Json scoresForOldProtocol(const PlatformRequest& ask) {
  const int64_t account = ask.account().id;
  const Json asked = ask.message.get<Json::Object>("leaderboards").value_or(Json::Object());
  const std::string type = asked.get<std::string>("type").value_or("all");
  const std::string board = boardNameIn(asked, "name");
  std::vector<Ranked> rows;
  if (type == "ranks") {
    constexpr size_t lastRank = 1000;
    rows = leaderboardRows(ask.context, board, 0, lastRank);
    const auto ranks = PlatformRequest{ask.context, asked}.numbers("ranks");
    std::erase_if(rows, [&](const Ranked& row) { return !std::ranges::count(ranks, row.rank); });
  } else {
    rows = choose(ask.context, board, type, account, readRowCount(asked, "max_results"));
  }
  const auto wants = [&](std::string_view flag) { return asked.get<bool>(flag).value_or(false); };
  Json list = Json::List();
  for (const Ranked& row : rows)
    list.add(asJson(ask.context, row, wants("with_states"), wants("score_metadata")));
  return Json::Object{
      {"leaderboard", list}, {"meta", Json::Object{{"num_partition", 1}}}, {"user_partition", 0}};
}
}  // namespace server
