#pragma once
#include <string>

#include "engine/scene/event.h"

namespace backend {
class TrivaneManager;
struct User;

// Tells the backend platform on which device an account plays, and where to send push notifications.
class DeviceService {
 public:
  explicit DeviceService(TrivaneManager&);

 private:
  void registerDeviceIfLoggedIn(const User*);
  void registerPushToken();

  TrivaneManager& m_manager;
  Subscription m_onLogin, m_onPushToken;
  bool m_registered = false, m_pushTokenSent = false;
};
}  // namespace backend
