#include "engine/formats/bytes.h"
#include "engine/formats/cryptography.h"
#include "server/platform/answers.h"

namespace server {
using backend::Error;

namespace {
constexpr size_t longestState = 100'000;

struct State {
  std::string version, data = "{}";
};
std::optional<State> stateOf(ServerContext& context, int64_t account) {
  auto found = context.database.query("SELECT version, data FROM states WHERE account = ?", account);
  return found.next() ? std::optional(State{found.text(0), found.text(1)}) : std::nullopt;
}
Json stateAsJson(const State& state) {
  return Json::Object{{"version", std::string_view(state.version)}, {"data", readJson(state.data)}};
}
}  // namespace

Json loadState(const PlatformRequest& ask) {
  const auto state = stateOf(ask.context, ask.account().id);
  return Json::Object{{"state", state ? stateAsJson(*state) : Json(Json::Object())}};
}

// Stores the client's state. If the client has not seen the latest stored state, returns that as a conflict.
Json updatePrivateState(const PlatformRequest& ask) {
  const Account account = ask.account();
  const Json* sent = ask.message.find("state");
  const Json* data = sent ? sent->find("data") : nullptr;
  if (!data || !data->as<Json::Object>() || data->text().size() > longestState)
    throw PlatformRefusal{Error::Unknown, "the state must be an object of at most 100,000 bytes"};
  const auto known = stateOf(ask.context, account.id);
  if (known && sent->get<std::string>("version") != known->version)
    return Json::Object{{"conflict", stateAsJson(*known)}};
  const State state{toHex(randomBytes(8)), data->text()};
  ask.context.database.run("INSERT OR REPLACE INTO states VALUES (?, ?, ?)", account.id, state.version,
                           state.data);
  return Json::Object{{"state", Json::Object{{"version", std::string_view(state.version)}}}};
}

Json updatePublicState(const PlatformRequest& ask) {
  const Account account = ask.account();
  ask.context.database.run("INSERT OR REPLACE INTO public_states VALUES (?, ?)", account.id,
                           ask.text("state"));
  return Json::Object{};
}

Json publicStates(const PlatformRequest& ask) {
  Json states = Json::List();
  for (int64_t id : ask.numbers("users")) {
    auto found = ask.context.database.query("SELECT state FROM public_states WHERE account = ?", id);
    if (found.next()) states.add(Json::Object{{"id", id}, {"state", found.text(0)}});
  }
  return Json::Object{{"states", states}};
}

// Returns a new path to which the client can upload a file. The file itself goes to a file store in the
// cloud.
Json newBlobPath(const PlatformRequest& ask) {
  constexpr int maxFiles = 100;
  const Account account = ask.account();
  if (ask.context.database.number("SELECT COUNT(*) FROM blobs WHERE account = ?", account.id) >= maxFiles)
    throw PlatformRefusal{Error::AWSError, "this account already has " + std::to_string(maxFiles) +
                                               " files, the most possible"};
  const std::string path = "blobs/" + std::to_string(account.id) + "/" + newGuid();
  ask.context.database.run("INSERT INTO blobs (account, type, path) VALUES (?, ?, ?)", account.id,
                           ask.text("type"), path);
  return Json::Object{{"path", std::string_view(path)}, {"id", ask.context.database.lastInsertedId()}};
}

Json listBlobs(const PlatformRequest& ask) {
  const auto type = ask.message.get<std::string>("type");
  Json list = Json::List();
  auto found = ask.context.database.query("SELECT path, id, type FROM blobs WHERE account = ? ORDER BY id",
                                          ask.account().id);
  while (found.next()) {
    if (!type || found.text(2) == *type)
      list.add(Json::Object{{"path", found.text(0)}, {"id", found.number(1)}});
  }
  return Json::Object{{"blobs", list}};
}

Json deleteBlobs(const PlatformRequest& ask) {
  const Account account = ask.account();
  const std::string type = ask.text("type");
  const auto wanted = ask.numbers("ids"), kept = ask.numbers("excluded_ids");
  const bool isAll = !ask.message.find("ids");
  std::vector<int64_t> gone;
  auto found =
      ask.context.database.query("SELECT id FROM blobs WHERE account = ? AND type = ?", account.id, type);
  while (found.next()) {
    const int64_t id = found.number(0);
    if ((isAll || std::ranges::count(wanted, id)) && !std::ranges::count(kept, id)) gone.push_back(id);
  }
  for (int64_t id : gone) ask.context.database.run("DELETE FROM blobs WHERE id = ?", id);
  return Json::Object{};
}
}  // namespace server
