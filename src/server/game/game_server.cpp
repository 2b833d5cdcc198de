#include "server/game/game_server.h"

#include "engine/formats/cryptography.h"
#include "engine/formats/utf8.h"
#include "engine/system/log.h"
#include "online/server_error_popup.h"
#include "online/untyped_request.h"
#include "server/game/answers.h"
#include "server/game/hunts.h"
#include "server/game/inbox.h"
#include "server/game/player_copies.h"
#include "server/game/rewards.h"
#include "server/game/shops.h"
#include "server/signature.h"

namespace server {
std::vector<Route>& routes() {
  static std::vector<Route> all;
  return all;
}

namespace {
const Route* routeTo(std::string_view method, std::string_view path) {
  const auto found = std::ranges::find_if(
      routes(), [&](const Route& r) { return r.endpoint.path == path && r.endpoint.method == method; });
  return found == routes().end() ? nullptr : &*found;
}

// Whether the request has a valid signature.
bool isSigned(const ServerContext& context, const HttpRequest& request) {
  const std::string session(request.header("session-id"));
  const auto fits = [&](const std::string& signature) {
    return sameSecret(request.header("rhash"), signature);
  };
  if (request.method != "GET") return fits(context.connection.post.sign(request.body + session));
  // The signature contains the server's address as the client knows it. Try both the configured address and
  // the header `host`: a proxy can change that header, and a tunnel has an address of its own, without TLS.
  const std::string& own = context.connection.address;
  const std::string host(request.header("host"));
  const std::string rest =
      std::string(requestTarget(request.address)) + session + std::string(request.header("nonce"));
  const auto isSignedFor = [&](const std::string& address) {
    return fits(context.connection.get.sign(address + rest));
  };
  return isSignedFor(own) || isSignedFor("https://" + host) || isSignedFor("http://" + host);
}

Json argumentsOf(const HttpRequest& request) {
  if (request.method == "GET") return Json::Object{{"nonce", request.header("nonce")}};
  try {
    return readJson(request.body);
  } catch (const std::exception&) {
    throw Refusal("the body of the request is not valid JSON");
  }
}

// ---- Answers to resent requests

// Packets that an answer can have besides its result. If the request is sent again, they are created with
// current data.
struct RenewedPackets {
  uint8_t firstHeader;  // the header of the first packet that `addPackets` adds
  void (*addPackets)(Visit&);
};
constexpr RenewedPackets renewedPackets[] = {
    {packets::OneOffRewardStateRefresh.header, sendClaimedPresentIds},
    {packets::Events.header, sendHunts},
    {packets::PendingRewards.header, sendPendingRewards},
    {packets::RefreshInbox.header, sendInbox},
    {packets::RefreshUserFomoStateRequest.header, sendGoods}};

// Returns an empty packet as a placeholder for each part of `newsPackets` that replayAnswer() creates anew
// with current data.
std::string placeholderPacketsFor(std::string_view newsPackets) {
  std::string all;
  for (const RawPacket& packet : readPackets(newsPackets)) {
    if (std::ranges::count(renewedPackets, packet.header, &RenewedPackets::firstHeader))
      all += writePacket(packet.header, "");
  }
  return all;
}

std::string replayAnswer(std::string_view remembered, Visit& visit) {
  std::string answer;
  for (const RawPacket& packet : readPackets(remembered)) {
    const auto* renewed = std::ranges::find(renewedPackets, packet.header, &RenewedPackets::firstHeader);
    if (renewed != std::end(renewedPackets))
      renewed->addPackets(visit);
    else
      answer += writePacket(packet.header, packet.record);
  }
  return answer + visit.newsPackets();
}

// ---- Requests: their answers, handlers and paths

struct Outcome {
  std::string packets;
  int64_t account = 0;
  std::string text = "ok";
  // Whether a successful answer is only a record, without a packet around it. A refusal is always a packet.
  bool isRaw = false;
};

void respond(ServerContext& context, const HttpRequest& request, std::string_view path, Faults::Kind fault,
             Outcome& outcome) {
  const Route* route = routeTo(request.method, path);
  if (!route) throw Refusal("there is no such request");
  outcome.isRaw = route->endpoint.options & online::RawBytes;
  if (!isSigned(context, request)) throw Refusal("the signature is wrong");
  if (fault == Faults::Kind::refuse) throw Refusal("refused");
  if (fault == Faults::Kind::logout) closeSession(context, request.header("session-id"));

  const auto asker = useSession(context, request.header("session-id"));
  if (!asker && (route->endpoint.options & online::RequireUser))
    throw Refusal("nobody is logged in", online::ErrorCode::InvalidSession);
  const Json arguments = argumentsOf(request);
  const bool isNew = claimNonce(context, asker, arguments.get<std::string>("nonce").value_or(""));

  const Account account = route->endpoint.options & online::RequireUser ? *asker : Account{};
  outcome.account = account.id;
  if (isBanned(context, account)) throw Refusal("this account is banned", online::accountBanned);
  // Do this before the transaction below: a refused request must not undo it.
  restoreNewerCopy(context, account.id);

  Transaction transaction(context.database);
  Visit visit(context, account, request.header("Accept-Language"));
  const bool countsOnce = route->endpoint.options & online::Transactional;
  const std::string transactionId =
      countsOnce ? std::string(path) + " " + std::string(transactionIdOf(request)) : "";
  if (countsOnce) {
    if (auto known = cachedAnswer(context, visit.account.id, transactionId)) {
      outcome.packets = replayAnswer(*known, visit);
      outcome.text = "again";
      return;
    }
  }
  if (!isNew) throw Refusal("this nonce has been used before", online::ErrorCode::TimeOut);
  const int64_t before = context.database.totalChangedRows();
  const std::string answer = route->answer(arguments, visit);
  outcome.packets = answer + visit.newsPackets();
  visit.storeProfile(online::answerChangesProfile(route->endpoint) ? request.header("transaction-id") : "");
  if (context.database.totalChangedRows() != before) visit.requireCurrentSession();
  if (countsOnce)
    cacheAnswer(context, visit.account.id, transactionId,
                answer + placeholderPacketsFor(visit.newsPackets()));
  transaction.commit();
}
}  // namespace

void checkAllRequestsHaveHandlers() {
  for (const Endpoint& asked : allEndpoints()) {
    if (!routeTo(asked.method, asked.path))
      throw std::runtime_error("the game has the request " + std::string(asked.path) +
                               ", but no function in src/server/game/ answers it");
  }
}

std::vector<std::string_view> gameRequestPaths() {
  std::vector<std::string_view> all;
  for (auto& route : routes()) all.push_back(route.endpoint.path);
  return all;
}

HttpResponse answerGame(ServerContext& context, const HttpRequest& request, std::string_view path,
                        Faults::Kind fault) {
  Outcome outcome;
  int status = 200;
  const auto refuse = [&](std::string why, online::ErrorCode code) {
    // Longer error texts are cut after this many bytes: they may quote a request, which can be long.
    constexpr size_t longest = 1000;
    if (why.size() > longest) why = replaceInvalidUtf8(std::string_view(why).substr(0, longest));
    outcome.packets = online::writePacket(online::packets::ErrorMessage, {why, code});
    outcome.text = why;
    if (outcome.isRaw) status = 500;
  };
  try {
    respond(context, request, path, fault, outcome);
  } catch (const Refusal& refusal) {
    refuse(refusal.what(), refusal.code);
  } catch (const std::exception& e) {
    logError("The game server cannot answer " + std::string(path) + ": " + e.what());
    refuse("the server has failed; its log says why", online::ErrorCode::Unknown);
  }
  context.log(path, outcome.account, outcome.text);
  return {.status = status,
          .headers = {{"Content-Type", std::string(online::packetContentType)}},
          .body = std::move(outcome.packets),
          .error = {}};
}
}  // namespace server
