#include "server/platform/answers.h"

namespace server {
using backend::Error;

Account PlatformRequest::account() const {
  const auto found = useSession(context, session());
  if (!found) throw PlatformRefusal{Error::InvalidSession, "nobody is logged in"};
  if (isBanned(context, *found))
    throw PlatformRefusal{Error::UserBanned, "player " + std::to_string(found->id) + " is banned"};
  return *found;
}
std::string PlatformRequest::session() const { return message.get<std::string>("session_id").value_or(""); }

std::string PlatformRequest::text(std::string_view name, size_t longest) const {
  const auto found = message.get<std::string>(name);
  if (!found) throw PlatformRefusal{Error::Unknown, "the text " + std::string(name) + " is missing"};
  if (found->size() > longest)
    throw PlatformRefusal{Error::Unknown, "the text " + std::string(name) + " is longer than " +
                                              std::to_string(longest) + " bytes"};
  return *found;
}
int64_t PlatformRequest::number(std::string_view name) const {
  const auto found = message.get<int64_t>(name);
  if (!found) throw PlatformRefusal{Error::Unknown, "the number " + std::string(name) + " is missing"};
  return *found;
}
std::vector<int64_t> PlatformRequest::numbers(std::string_view name) const {
  constexpr size_t maxNumbers = 100;
  std::vector<int64_t> found;
  for (const Json& one : message.get<Json::List>(name).value_or(Json::List())) {
    if (found.size() < maxNumbers && one.nearestWholeNumber()) found.push_back(*one.nearestWholeNumber());
  }
  return found;
}
}  // namespace server
