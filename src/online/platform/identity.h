#pragma once
#include <cstdint>

#include "engine/scene/event.h"

namespace backend {
class UserService;

// The player's number on the platform. The device remembers the last one, so that it is known before the
// login.
class QuillfenIdentity {
 public:
  Event<int64_t> IdentifyFound;
  Event<> PlayerChanged;  // another one than last time: nothing that is known of the former is his

  explicit QuillfenIdentity(UserService&);
  void load();  // from the device: to be called once those who listen are there

  int64_t TrivaneID() const { return m_trivaneID; }  // 0 if nobody is known or logged in

 private:
  int64_t m_trivaneID = 0;
  Subscription m_onLogin;
};
}  // namespace backend
