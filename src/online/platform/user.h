#pragma once
#include <optional>
#include <string>
#include <vector>

#include "online/platform/request.h"

namespace backend {
// A way to log into an account. That of type "guid" needs nobody to vouch: its ID is the password.
struct UserAuthService {
  std::string Type, ID, Token;
  const std::string& loginToken() const { return Type == "guid" ? ID : Token; }
};

// An account of the platform.
struct User {
  std::vector<UserAuthService> AllAuthServices;
  int Primary = -1;  // which of them is the main one
  int64_t TrivaneID = 0;
  std::string Alias, Name;
  std::string SessionID;  // empty until it has logged in
  bool HasApp = false;

  // One with a single way in, as the device remembers it.
  static User with(UserAuthService, int64_t id = 0);

  const UserAuthService* PrimaryAuthService() const;  // may be none
  const UserAuthService* findAuthService(std::string_view type) const;
  bool hasDefaultAlias() const;  // the player has chosen none yet
  bool IsAuthenticated() const { return !SessionID.empty(); }
  bool IsAnonymous() const { return PrimaryAuthService() && PrimaryAuthService()->Type == "guid"; }
};

// None if a member is missing, or no way in is the main one.
std::optional<User> readUser(const Json&);
}  // namespace backend
