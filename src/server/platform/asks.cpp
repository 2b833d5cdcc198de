#include "server/platform/answers.h"

namespace server {
using backend::Error;

Account Ask::account() const {
  const auto found = accountOfSession(world, session());
  if (!found) throw PlatformRefusal{Error::InvalidSession, "nobody is logged in"};
  if (isBanned(world, *found)) throw PlatformRefusal{Error::UserBanned, "this account is banned"};
  return *found;
}
std::string Ask::session() const { return backend::read<std::string>(message, "session_id").value_or(""); }

std::string Ask::text(std::string_view name, size_t longest) const {
  const auto found = backend::read<std::string>(message, name);
  if (!found) throw PlatformRefusal{Error::Unknown, "the text " + std::string(name) + " is missing"};
  if (found->size() > longest)
    throw PlatformRefusal{Error::Unknown, "the text " + std::string(name) + " is too long"};
  return *found;
}
int64_t Ask::number(std::string_view name) const {
  const auto found = backend::read<int64_t>(message, name);
  if (!found) throw PlatformRefusal{Error::Unknown, "the number " + std::string(name) + " is missing"};
  return *found;
}
std::vector<int64_t> Ask::numbers(std::string_view name) const {
  constexpr size_t most = 100;
  std::vector<int64_t> found;
  for (const Json& one : backend::read<Json::List>(message, name).value_or(Json::List())) {
    if (found.size() < most && one.wholeNumber()) found.push_back(*one.wholeNumber());
  }
  return found;
}
}  // namespace server
