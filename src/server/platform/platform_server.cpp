#include "server/platform/platform_server.h"

#include "engine/formats/utf8.h"
#include "engine/system/log.h"
#include "online/platform/messaging_service.h"
#include "online/platform/request.h"
#include "server/accounts.h"
#include "server/game/player_copies.h"
#include "server/game/visit.h"
#include "server/platform/answers.h"
#include "server/platform/downloads.h"
#include "server/signature.h"

namespace server {
using backend::Error;

namespace {
Json userJson(const Account& account, const std::string& secret) {
  const Json binding = Json::Object{{"type", "guid"}, {"id", secret}, {"token", ""}, {"primary", true}};
  return Json::Object{{"id", account.id},
                      {"name", account.alias},
                      {"alias", account.alias},
                      {"services", Json::List{binding}}};
}

Json handshake(const PlatformRequest& ask) {
  return Json::Object{{"address", std::string_view(ask.context.connection.address)}};
}

Json time(const PlatformRequest& ask) { return Json::Object{{"utc", ask.context.now()}}; }

// Returns the secret with which a client logs in. Throws `errorIfUnsupported` for types of login that this
// server cannot check.
std::string loginSecretOf(const PlatformRequest& ask, Error errorIfUnsupported) {
  const Json* login = ask.message.find("login");
  if (!login || login->get<std::string>("type") != "guid")
    throw PlatformRefusal{errorIfUnsupported, "this server only knows logins of the type guid"};
  return login->get<std::string>("token").value_or("");
}

Json createPlatformAccount(const PlatformRequest& ask) {
  loginSecretOf(ask, Error::CreateAccountFailed);
  const NewAccount made = createAccount(ask.context);
  return Json::Object{{"user", userJson(made.account, made.secret)}};
}

Json logInToPlatform(const PlatformRequest& ask) {
  const std::string secret = loginSecretOf(ask, Error::LoginFailed);
  auto account = accountOfSecret(ask.context, secret);
  if (!account) account = recreateAccount(ask.context, secret);
  if (!account) throw PlatformRefusal{Error::LoginIncorrect, "there is no such account"};
  try {
    // Do this before openSession(), which needs to know the session that has played last.
    restoreNewerCopy(ask.context, account->id);
    account = accountOfSecret(ask.context, secret);  // the copy can have a newer name
  } catch (const Refusal&) {
    // The game server will refuse the player's requests, and say why.
  }
  const std::string session = openSession(ask.context, *account, ask.session());
  return Json::Object{{"login", Json::Object{{"user", userJson(*account, secret)}, {"session_id", session}}}};
}

Json refuseUpgrade(const PlatformRequest&) {
  throw PlatformRefusal{Error::UpgradeAccountFailed, "this server has no second way to log in to an account"};
}
Json refuseToAttach(const PlatformRequest&) {
  throw PlatformRefusal{Error::BindFailed, "this server has no second way to log in to an account"};
}

Json friends(const PlatformRequest&) { return Json::Object{{"friends", Json::List{}}}; }

Json changeAlias(const PlatformRequest& ask) {
  constexpr size_t longest = 100;
  const Account account = ask.account();
  const std::string name = ask.text("alias");
  const bool printable = std::ranges::none_of(name, [](unsigned char c) { return c < ' ' || c == 127; });
  if (name.empty() || name.size() > longest || !printable)
    throw PlatformRefusal{Error::Unknown, "a name must have 1 to 100 printable characters"};
  restoreNewerCopy(ask.context, account.id);  // countProfileChange() replaces the copy
  ask.context.database.run("UPDATE accounts SET alias = ? WHERE id = ?", name, account.id);
  countProfileChange(ask.context, account.id);  // the copy also has the name
  return Json::Object{{"alias", name}};
}

Json configuration(const PlatformRequest& ask) {
  return Json::Object{{"resources", resourceList(ask.context)}};
}

// Returns a message for each sale that runs today.
Json saleMessagesForToday(const ServerContext& context) {
  constexpr int64_t day = 24 * 60 * 60;
  const int64_t today = context.now() / day;
  Json messages = Json::List();
  for (auto& sale : context.table<data::SaleDatabase>()) {
    const auto runsOn = [&sale](int64_t date) {
      const int64_t weekday = (date + 4) % 7;  // 1970 began on a Thursday
      return std::ranges::any_of(sale.m_days, [&](int day) { return day == weekday; });
    };
    // Let the message stay valid for the next days of the sale: the game seldom requests messages.
    int64_t end = today;
    while (end < today + 7 && runsOn(end)) ++end;
    if (end == today) continue;
    Json products = Json::List();
    for (auto& product : sale.m_products) products.add(product);
    const Json what = Json::Object{
        {"name", sale.m_id}, {"priority", sale.m_priority}, {"productsIdentifiers", std::move(products)}};
    messages.add(Json::Object{{"guid", sale.m_id + "-" + std::to_string(end)},
                              {"type", backend::MessageTypes::MessageTypeSale},
                              {"expires", end * day},
                              {"data", Json::Object{{"sale", what.text()}}}});
  }
  return messages;
}

Json messages(const PlatformRequest& ask) {
  return Json::Object{
      {"app", saleMessagesForToday(ask.context)}, {"user", Json::List{}}, {"alliance", Json::List{}}};
}

Json done(const PlatformRequest&) { return Json::Object{}; }
Json refuseToMarkMessageRead(const PlatformRequest&) {
  throw PlatformRefusal{Error::MessagingInvalidMarkRead, "there is no such message"};
}
Json noRecipient(const PlatformRequest&) {
  throw PlatformRefusal{Error::MessagingRecipientNotExist, "players cannot write to each other here"};
}
Json refuseUnknownReward(const PlatformRequest&) {
  throw PlatformRefusal{Error::RewardNotValid, "there is no such reward"};
}

using Handler = Json (*)(const PlatformRequest&);
constexpr struct {
  std::string_view path;
  Handler answer;
  bool isForStrangers = false;  // answered even if nobody is logged in
} handlers[] = {
    {"/handshake", handshake, true},
    {"/time", time, true},
    {"/user/login/create", createPlatformAccount, true},
    {"/user/login/login", logInToPlatform, true},
    {"/user/login/upgrade", refuseUpgrade, true},
    {"/user/login/attach", refuseToAttach, true},
    {"/app_config/get", configuration, true},
    {"/user/login/friendslist", friends},
    {"/user/alias", changeAlias},
    {"/device/set", done},
    {"/device/register/apn", done},
    {"/inbox/v1.2/get", messages},
    {"/inbox/v1.1/set_read/user", refuseToMarkMessageRead},
    {"/inbox/v1.1/set_read/alliance", refuseToMarkMessageRead},
    {"/inbox/v1.1/send_message/user", noRecipient},
    {"/reward/award", refuseUnknownReward},
    {"/reward/create", refuseUnknownReward},
    {"/user/state/load", loadState},
    {"/user/state/update", updatePrivateState},
    {"/user/state/resolve", updatePrivateState},
    {"/public/user/state/update", updatePublicState},
    {"/public/user/state/get", publicStates, true},
    {"/blob/get_new", newBlobPath},
    {"/blob/get", listBlobs},
    {"/blob/delete", deleteBlobs},
    {"/leaderboard/v1/score/submit", submitScore},
    {"/leaderboard/v1/score/get", scores},
    {"/leaderboards/post", submitScoreByOldProtocol},
    {"/leaderboards/get", scoresForOldProtocol},
    {"/event/v1/hashes/valid", changedEvents},
    {"/event/v1/ids/get", eventsWithIds},
    {"/event/v1/submit_score", submitEventScore},
    {"/event/v1/get_ranked_reward", rankedReward},
    {"/poll/v1.2/all", currentPoll},
    {"/poll/v1.2/user/vote", vote},
    {"/poll/v1.2/results", pollResults},
    {"/poll/v1.2/user/status", voteOfUser},
};

Json readMessage(std::string_view text) {
  try {
    return readJson(text);
  } catch (const std::exception&) {
    throw PlatformRefusal{Error::Unknown, "the request is not valid JSON"};
  }
}

// Returns the text of "msg", which is what the client has signed. Throws if the signature is wrong.
std::string_view signedText(const ServerContext& context, std::string_view body) {
  constexpr std::string_view begin = "{\"msg\":", end = ",\"key\":";
  // The longest requests contain an account's state. Each request ends with a short key and hash.
  constexpr size_t longestRequest = 150'000, longestEnd = 200;
  if (body.size() > longestRequest) throw PlatformRefusal{Error::Unknown, "the request is too long"};
  // Find the end of "msg" without parsing the text, because its signature has not been checked yet.
  const size_t length = body.rfind(end);
  if (!body.starts_with(begin) || length == body.npos || length < begin.size() ||
      body.size() - length > longestEnd)
    throw PlatformRefusal{Error::Unknown, "the request must consist of msg, key and hash"};
  const std::string_view text = body.substr(begin.size(), length - begin.size());
  const Json proof = readMessage("{" + std::string(body.substr(length + 1)));
  const auto key = proof.get<std::string>("key"), hash = proof.get<std::string>("hash");
  if (key != context.connection.appKey ||
      !sameSecret(hash.value_or(""), context.connection.platform.sign(text)))
    throw PlatformRefusal{Error::Unknown, "the signature is wrong"};
  return text;
}

// Whether parsing the request takes so long that its sender must be logged in. Requests before a login are
// short.
bool isTooLongBeforeLogin(const HttpRequest& request) { return request.body.size() > 4000; }
// Returns the logged-in sender of a long request, or none. Searches only the request's end for the session
// id, because parsing the whole request is slow.
std::optional<Account> senderOfLongRequest(ServerContext& context, const HttpRequest& request) {
  constexpr std::string_view name = "\"session_id\":\"";
  // Only this many bytes at the end of the request are searched for the session id.
  constexpr size_t end = 500;
  std::string_view session = std::string_view(request.body).substr(request.body.size() - end);
  const size_t at = session.rfind(name);
  if (at == session.npos) return {};
  session.remove_prefix(at + name.size());
  return useSession(context, session.substr(0, session.find('"')));
}

Json answerOf(ServerContext& context, const HttpRequest& request, std::string_view path, Faults::Kind fault) {
  const std::string_view text = signedText(context, request.body);
  if (isTooLongBeforeLogin(request) && !senderOfLongRequest(context, request))
    throw PlatformRefusal{Error::InvalidSession, "nobody is logged in"};
  const Json message = readMessage(text);
  const PlatformRequest ask{context, message};
  const auto handler = std::ranges::find(handlers, path, [](auto& one) { return one.path; });
  if (handler == std::end(handlers)) throw PlatformRefusal{Error::Unknown, "there is no such request"};
  if (fault == Faults::Kind::refuse) throw PlatformRefusal{Error::InternalError, "refused"};
  if (fault == Faults::Kind::outdated)
    throw PlatformRefusal{Error::OldAppVersion, "there is a newer version"};
  if (fault == Faults::Kind::logout) closeSession(context, ask.session());

  if (!claimNonce(context, useSession(context, ask.session()),
                  message.get<std::string>("nonce").value_or("")))
    throw PlatformRefusal{Error::Unknown, "this nonce has been used before"};
  if (!handler->isForStrangers) ask.account();
  Transaction transaction(context.database);
  Json answer = handler->answer(ask);
  transaction.commit();
  return answer;
}

Json refused(const PlatformRefusal& refusal) {
  return Json::Object{
      {"error", Json::Object{{"code", static_cast<int>(refusal.code)}, {"message", refusal.message}}}};
}
}  // namespace

std::vector<std::string_view> platformRequestPaths() {
  std::vector<std::string_view> all;
  for (auto& handler : handlers) all.push_back(handler.path);
  return all;
}

std::optional<Account> accountOfPlatformRequest(ServerContext& context, const HttpRequest& request) {
  if (isTooLongBeforeLogin(request)) return senderOfLongRequest(context, request);
  try {
    const Json body = readJson(request.body);
    const Json* message = body.find("msg");
    if (!message) return {};
    if (auto account = useSession(context, PlatformRequest{context, *message}.session())) return account;
    const Json* login = message->find("login");
    return login ? accountOfSecret(context, login->get<std::string>("token").value_or("")) : std::nullopt;
  } catch (const std::exception&) {
    return {};
  }
}

HttpResponse answerPlatform(ServerContext& context, const HttpRequest& request, std::string_view path,
                            Faults::Kind fault) {
  Json answer;
  std::string outcome = "ok";
  try {
    answer = answerOf(context, request, path, fault);
  } catch (const PlatformRefusal& refusal) {
    outcome = refusal.message;
    answer = refused(refusal);
  } catch (const std::exception& e) {
    logWarning("The platform cannot answer " + std::string(path) + ": " + e.what());
    outcome = "no answer";
    answer = refused({Error::InternalError, "the server has failed; its log says why"});
  }
  context.log(path, 0, outcome);
  return {.status = 200,
          .headers = {{"Content-Type", "application/json"}},
          // Replace invalid bytes: a player's name with such bytes would make the JSON invalid, and lock him
          // out.
          .body = replaceInvalidUtf8(answer.text()),
          .error = {}};
}
}  // namespace server
