#include "server/platform/platform_server.h"

#include "engine/system/log.h"
#include "online/platform/request.h"
#include "server/accounts.h"
#include "server/platform/downloads.h"
#include "server/signature.h"

namespace server {
using backend::Error;

namespace {
struct Refusal {
  Error code;
  std::string message;
};

// A request whose signature is right.
struct Ask {
  World& world;
  const Json& message;

  // Who is logged in.
  Account account() const {
    const auto found = accountOfSession(world, session());
    if (!found) throw Refusal{Error::InvalidSession, "nobody is logged in"};
    return *found;
  }
  std::string session() const { return backend::read<std::string>(message, "session_id").value_or(""); }
  std::string text(std::string_view name) const {
    const auto found = backend::read<std::string>(message, name);
    if (!found) throw Refusal{Error::Unknown, "the text " + std::string(name) + " is missing"};
    return *found;
  }
};

Json userJson(const Account& account, const std::string& secret) {
  const Json binding = Json::Object{{"type", "guid"}, {"id", secret}, {"token", ""}, {"primary", true}};
  return Json::Object{{"id", account.id},
                      {"name", account.alias},
                      {"alias", account.alias},
                      {"services", Json::List{binding}}};
}

Json handshake(const Ask& ask) {
  return Json::Object{{"address", std::string_view(ask.world.connection.address)}};
}

Json time(const Ask& ask) { return Json::Object{{"utc", ask.world.now()}}; }

// This server knows accounts by their own secret only: it cannot ask others who somebody is.
std::string guidOf(const Ask& ask, Error otherwise) {
  const Json* login = ask.message.find("login");
  if (!login || backend::read<std::string>(*login, "type") != "guid")
    throw Refusal{otherwise, "this server has no such way to log in"};
  return backend::read<std::string>(*login, "token").value_or("");
}

Json create(const Ask& ask) {
  guidOf(ask, Error::CreateAccountFailed);
  const NewAccount made = createAccount(ask.world);
  return Json::Object{{"user", userJson(made.account, made.secret)}};
}

Json login(const Ask& ask) {
  const std::string secret = guidOf(ask, Error::LoginFailed);
  auto account = accountOfSecret(ask.world, secret);
  if (!account) account = adoptAccount(ask.world, secret);
  if (!account) throw Refusal{Error::LoginIncorrect, "there is no such account"};
  const std::string session = openSession(ask.world, *account, ask.session());
  return Json::Object{{"login", Json::Object{{"user", userJson(*account, secret)}, {"session_id", session}}}};
}

Json upgrade(const Ask&) { throw Refusal{Error::UpgradeAccountFailed, "there is no other way to log in"}; }
Json attach(const Ask&) { throw Refusal{Error::BindFailed, "there is no other way to log in"}; }

Json friends(const Ask& ask) {
  ask.account();
  return Json::Object{{"friends", Json::List{}}};
}

Json alias(const Ask& ask) {
  constexpr size_t longest = 100;
  const Account account = ask.account();
  const std::string name = ask.text("alias");
  const bool printable = std::ranges::none_of(name, [](unsigned char c) { return c < ' ' || c == 127; });
  if (name.empty() || name.size() > longest || !printable)
    throw Refusal{Error::Unknown, "this cannot be a name"};
  ask.world.database.run("UPDATE accounts SET alias = ? WHERE id = ?", name, account.id);
  return Json::Object{{"alias", name}};
}

Json configuration(const Ask& ask) { return Json::Object{{"resources", resourceList(ask.world)}}; }

Json messages(const Ask& ask) {
  ask.account();
  return Json::Object{{"app", Json::List{}}, {"user", Json::List{}}, {"alliance", Json::List{}}};
}

Json done(const Ask& ask) {
  ask.account();
  return Json::Object{};
}
Json noMessage(const Ask&) { throw Refusal{Error::MessagingInvalidMarkRead, "there is no such message"}; }
Json noRecipient(const Ask&) {
  throw Refusal{Error::MessagingRecipientNotExist, "players cannot write to each other here"};
}
Json noReward(const Ask&) { throw Refusal{Error::RewardNotValid, "there is no such reward"}; }

using Handler = Json (*)(const Ask&);
constexpr std::pair<std::string_view, Handler> handlers[] = {
    {"/handshake", handshake},
    {"/time", time},
    {"/user/login/create", create},
    {"/user/login/login", login},
    {"/user/login/upgrade", upgrade},
    {"/user/login/attach", attach},
    {"/user/login/friendslist", friends},
    {"/user/alias", alias},
    {"/app_config/get", configuration},
    {"/device/set", done},
    {"/device/register/apn", done},
    {"/inbox/v1.2/get", messages},
    {"/inbox/v1.1/set_read/user", noMessage},
    {"/inbox/v1.1/set_read/alliance", noMessage},
    {"/inbox/v1.1/send_message/user", noRecipient},
    {"/reward/award", noReward},
    {"/reward/create", noReward},
};

Json read(std::string_view text) {
  try {
    return readJson(text);
  } catch (const std::exception&) {
    throw Refusal{Error::Unknown, "this is no request"};
  }
}

// The signature covers the exact text of "msg", so nothing is read before it has been checked.
std::string_view signedText(const Json& envelope, std::string_view body) {
  constexpr std::string_view begin = "{\"msg\":", end = ",\"key\":";
  const size_t length = body.rfind(end);
  if (!body.starts_with(begin) || length == body.npos || !envelope.find("msg"))
    throw Refusal{Error::Unknown, "this is no request"};
  return body.substr(begin.size(), length - begin.size());
}

Json respond(World& world, const HttpRequest& request, std::string_view path, Faults::Kind fault) {
  const Json envelope = read(request.body);
  const auto key = backend::read<std::string>(envelope, "key"),
             hash = backend::read<std::string>(envelope, "hash");
  const std::string_view text = signedText(envelope, request.body);
  if (key != world.connection.appKey || !sameSecret(hash.value_or(""), world.connection.platform.sign(text)))
    throw Refusal{Error::Unknown, "the signature is wrong"};

  const Json message = read(text);
  const Ask ask{world, message};
  const auto handler = std::ranges::find(handlers, path, &std::pair<std::string_view, Handler>::first);
  if (handler == std::end(handlers)) throw Refusal{Error::Unknown, "there is no such request"};
  if (fault == Faults::Kind::refuse) throw Refusal{Error::InternalError, "refused"};
  if (fault == Faults::Kind::outdated) throw Refusal{Error::OldAppVersion, "there is a newer version"};
  if (fault == Faults::Kind::logout) closeSession(world, ask.session());

  Transaction transaction(world.database);
  const std::string nonce = backend::read<std::string>(message, "nonce").value_or("");
  if (!isNew(world, nonce)) throw Refusal{Error::Unknown, "this has been asked before"};
  const int64_t before = world.database.changes();
  Json answer = handler->second(ask);
  if (world.database.changes() != before) remember(world, nonce);
  transaction.commit();
  return answer;
}

Json refused(const Refusal& refusal) {
  return Json::Object{
      {"error", Json::Object{{"code", static_cast<int>(refusal.code)}, {"message", refusal.message}}}};
}
}  // namespace

HttpResponse answerPlatform(World& world, const HttpRequest& request, std::string_view path,
                            Faults::Kind fault) {
  Json answer;
  std::string outcome = "ok";
  try {
    answer = respond(world, request, path, fault);
  } catch (const Refusal& refusal) {
    outcome = refusal.message;
    answer = refused(refusal);
  } catch (const std::exception& e) {
    logWarning("The platform cannot answer " + std::string(path) + ": " + e.what());
    outcome = "no answer";
    answer = refused({Error::InternalError, "this cannot be answered"});
  }
  world.log(path, 0, outcome);
  return {
      .status = 200, .headers = {{"Content-Type", "application/json"}}, .body = answer.text(), .error = {}};
}
}  // namespace server
