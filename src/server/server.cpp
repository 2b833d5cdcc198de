#include "server/server.h"

#include <algorithm>

#include "engine/system/log.h"
#include "online/support.h"
#include "server/accounts.h"
#include "server/game/game_server.h"
#include "server/game/hunt_calendar.h"
#include "server/game/player_copies.h"
#include "server/game/support.h"
#include "server/platform/downloads.h"
#include "server/platform/platform_server.h"

namespace server {
namespace {
constexpr std::string_view gamePath = "/zqt/";

std::string damaged(std::string body) {
  for (char& byte : body) byte = static_cast<char>(byte ^ 0x55);
  // To simulate a damaged answer, change even an empty body: the game could accept an empty one as a success.
  return body + "garbled";
}

std::vector<std::string_view> allPaths() {
  std::vector<std::string_view> all = platformRequestPaths();
  std::ranges::copy(gameRequestPaths(), std::back_inserter(all));
  all.insert(all.end(), {online::support::playerPath, online::support::banPath, online::support::giftPath});
  return all;
}

// Stores the new nonces and the latest hunt, once a minute. Requests wait for this, so it must be quick.
void doRegularWork(ServerContext& context) {
  constexpr int64_t pause = 60;
  if (std::abs(context.now() - context.lastRegularWork) < pause) return;
  storeNonces(context);
  storeLatestHunt(context);
  context.lastRegularWork = context.now();
}
}  // namespace

Server::Server(Options options)
    : m_world(options.file, std::move(options.connection), std::move(options.utc), options.seed),
      m_faults(options.faults, allPaths()),
      m_time(std::move(options.time)),
      m_road(options.seed) {
  checkAllRequestsHaveHandlers();
  reloadDownloads(m_world);
  warnIfOperatorKeyUnusable(m_world);
  if (!options.log) return;
  m_world.log = [log = std::move(options.log)](auto path, auto account, auto outcome) {
    // The log gets at most this many bytes of a path or an error message, because a client can send texts of
    // any length.
    constexpr size_t longest = 200;
    log(path.substr(0, longest), account, outcome.substr(0, longest));
  };
}

HttpResponse Server::respond(const HttpRequest& request, std::string_view path, Faults::Kind fault) {
  if (fault == Faults::Kind::fail) return {.status = 500, .headers = {}, .body = {}, .error = {}};
  try {
    // This transaction is committed even if the request is refused. Changes that a refusal must undo need an
    // inner transaction.
    Transaction all(m_world.database);
    const int64_t before = m_world.database.totalChangedRows();
    doRegularWork(m_world);
    HttpResponse response = routeRequest(request, path, fault);
    if (m_world.database.totalChangedRows() != before) storeNonces(m_world);
    all.commit();
    copyChangedProfiles(m_world);
    return response;
  } catch (const std::exception& e) {
    logError("The server cannot answer " + std::string(path) + ": " + e.what());
    return {.status = 500, .headers = {}, .body = {}, .error = {}};
  }
}

HttpResponse Server::routeRequest(const HttpRequest& request, std::string_view path, Faults::Kind fault) {
  if (path.starts_with(downloadPath)) return download(m_world, path);
  if (isForSupport(path)) return answerSupport(m_world, request, path);
  return path.starts_with(gamePath) ? answerGame(m_world, request, path, fault)
                                    : answerPlatform(m_world, request, path, fault);
}

void Server::answer(const HttpRequest& request, const online::Reply& sendAnswer) {
  const std::string_view path = pathOf(request.address);
  const auto fault = m_faults.next(path);
  if (fault == Faults::Kind::train) return answerOverBadNetwork(request, sendAnswer);
  HttpResponse response = respond(request, path, fault);
  if (fault == Faults::Kind::drop) return;
  if (fault == Faults::Kind::garble) response.body = damaged(std::move(response.body));
  const bool isGuess = isForSupport(path) && response.status == 403;
  const double delay = fault == Faults::Kind::delay ? 5 : isGuess ? 1 : 0;
  if (delay > 0)
    runLater(delay, [sendAnswer, response = std::move(response)] { sendAnswer(response); });
  else
    sendAnswer(std::move(response));
}

// Simulates a bad network: answers take seconds, and one in ten is lost. The server may still handle the
// request.
void Server::answerOverBadNetwork(const HttpRequest& request, const online::Reply& sendAnswer) {
  const auto way = [this] { return m_road.between(1, 4); };
  const bool isLost = m_road.whole(0, 10) == 0, isLostOnTheWayBack = m_road.whole(0, 2) == 0;
  double there = way();
  const double back = way();
  if (isLost && !isLostOnTheWayBack) {
    if (m_road.whole(0, 2) == 0) return;
    there = m_road.between(20, 300);
  }
  runLater(there, [this, request, sendAnswer, back, isLost] {
    HttpResponse response = respond(request, pathOf(request.address), Faults::Kind::None);
    if (!isLost) runLater(back, [sendAnswer, response = std::move(response)] { sendAnswer(response); });
  });
}

int64_t Server::accountOfRequest(const HttpRequest& request) {
  const bool isForGame = pathOf(request.address).starts_with(gamePath);
  const auto account = isForGame ? useSession(m_world, request.header("session-id"))
                                 : accountOfPlatformRequest(m_world, request);
  return account ? account->id : 0;
}

void Server::runLater(double seconds, std::function<void()> act) {
  m_late.push_back({m_time() + seconds, std::move(act)});
}

std::future<void> Server::answerInOneTransaction(const std::function<void()>& requests,
                                                 std::launch whenToCommit) {
  auto all = std::make_unique<Transaction>(m_world.database);
  requests();
  return std::async(whenToCommit, [all = std::move(all)] { all->commit(); });
}

void Server::update() {
  const double now = m_time();
  const auto due = std::ranges::stable_partition(m_late, [now](const Late& late) { return late.due > now; });
  const std::vector acts(due.begin(), due.end());
  m_late.erase(due.begin(), due.end());
  // Use a copy of the list, because these calls may delay further answers, and so change m_late.
  for (const Late& late : acts) late.act();
}
}  // namespace server
