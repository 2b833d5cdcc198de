#pragma once
#include <cstdint>

#include "engine/scene/event.h"

namespace backend {
class UserService;

// The number of the player's account on the backend platform. The device stores it for the next start of the
// game.
class QuillfenIdentity {
 public:
  Event<int64_t> IdentifyFound;
  Event<> PlayerChanged;  // raised when another account has logged in: forget the data of the former one

  explicit QuillfenIdentity(UserService&);
  // Reads the stored number of the account, and raises IdentifyFound if there is one.
  void load();

  int64_t TrivaneID() const { return m_trivaneID; }  // number of the account; 0: unknown, or logged out

 private:
  int64_t m_trivaneID = 0;
  Subscription m_onLogin;
};
}  // namespace backend
