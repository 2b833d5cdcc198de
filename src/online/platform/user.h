#pragma once
#include <optional>
#include <string>
#include <vector>

#include "online/platform/request.h"

namespace backend {
// A way to log into an account. The password is `ID` for the type "guid", and `Token` for all other types.
struct UserAuthService {
  std::string Type, ID, Token;
  const std::string& password() const { return Type == "guid" ? ID : Token; }
};

// An account on the backend platform.
struct User {
  std::vector<UserAuthService> AllAuthServices;
  int Primary = -1;  // index in AllAuthServices of the main way to log in; -1: none
  int64_t TrivaneID = 0;
  std::string Alias, Name;
  std::string SessionID;  // empty until the login
  bool HasApp = false;

  // Returns a user who has only this way to log in.
  static User fromAuthService(UserAuthService, int64_t id = 0);

  const UserAuthService* PrimaryAuthService() const;  // returns the user's main way to log in, or null
  const UserAuthService* findAuthService(std::string_view type) const;
  // Whether the name begins with "Quillfen", like those that the server gives to new accounts.
  bool HasDefaultPlayerName() const;
  bool IsAuthenticated() const { return !SessionID.empty(); }
  bool IsAnonymous() const { return PrimaryAuthService() && PrimaryAuthService()->Type == "guid"; }
};

// Returns none if a required member is missing, or if the login data is too long.
std::optional<User> readUser(const Json&);
}  // namespace backend
