#pragma once
#include "engine/scene/event.h"

namespace backend {
class TrivaneManager;
struct User;

// Registers this device at the backend platform after each login.
class DeviceService {
 public:
  explicit DeviceService(TrivaneManager&);

 private:
  void registerDevice(const User*);
  void registerPushToken();

  TrivaneManager& m_manager;
  Subscription m_onLogin, m_onPushToken;
  bool m_registered = false, m_pushTokenSent = false;
};
}  // namespace backend
