#include "online/platform/identity.h"

#include "online/platform/user_service.h"
#include "platform/storage/key_value_storage.h"

namespace backend {
namespace {
const std::string key = "kwx:id";
}

QuillfenIdentity::QuillfenIdentity(UserService& users)
    : m_onLogin(users.LoginChanged.connect([this](const User* user) {
        m_trivaneID = user ? user->TrivaneID : 0;
        if (!user) return;
        auto& storage = platform::KeyValueStorage::Instance();
        storage.SetValue(key, m_trivaneID);
        storage.Flush();
        IdentifyFound(m_trivaneID);
      })) {}

void QuillfenIdentity::load() {
  const auto id = platform::KeyValueStorage::Instance().TryGetValue<int64_t>(key);
  if (!id) return;
  m_trivaneID = *id;
  IdentifyFound(*id);
}
}  // namespace backend
