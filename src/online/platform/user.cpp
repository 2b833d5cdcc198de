#include "online/platform/user.h"

#include "engine/formats/utf8.h"

namespace backend {
User User::fromAuthService(UserAuthService service, int64_t id) {
  User user;
  user.AllAuthServices.push_back(std::move(service));
  user.Primary = 0;
  user.TrivaneID = id;
  return user;
}

bool User::HasDefaultPlayerName() const { return lowerCase(Alias).starts_with("quillfen"); }

const UserAuthService* User::PrimaryAuthService() const {
  return Primary < 0 || Primary >= std::ssize(AllAuthServices) ? nullptr : &AllAuthServices[Primary];
}

const UserAuthService* User::findAuthService(std::string_view type) const {
  const auto found = std::ranges::find(AllAuthServices, type, &UserAuthService::Type);
  return found == AllAuthServices.end() ? nullptr : &*found;
}

std::optional<User> readUser(const Json& json) {
  const auto id = json.get<int64_t>("id");
  const auto name = json.get<std::string>("name"), alias = json.get<std::string>("alias");
  if (!id || !name || !alias) return {};
  User user;
  user.TrivaneID = *id;
  user.Name = *name;
  user.Alias = *alias;
  user.HasApp = json.get<bool>("hasapp").value_or(false);
  for (const Json* service : objectsIn(json, "services")) {
    const auto type = service->get<std::string>("type"), secret = service->get<std::string>("id");
    if (!type || !secret) return {};
    if (service->find("primary")) user.Primary = static_cast<int>(user.AllAuthServices.size());
    user.AllAuthServices.push_back({*type, *secret, service->get<std::string>("token").value_or("")});
  }
  return user.Primary < 0 ? std::nullopt : std::optional(std::move(user));
}
}  // namespace backend
