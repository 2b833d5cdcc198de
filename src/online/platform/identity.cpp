#include "online/platform/identity.h"

#include "online/platform/user_service.h"
#include "platform/storage/key_value_storage.h"

namespace backend {
namespace {
const std::string key = "kwx:id";

// Entries with these key prefixes stay when another player logs in: they are for all players, or contain a
// player's id.
constexpr std::string_view keptPrefixes[] = {"kwx:", "trvn:"};

// Removes stored entries that must not pass to the next player, such as which badges the former player has
// seen.
void forgetFormerPlayer(platform::KeyValueStorage& storage) {
  std::vector<std::string> his;
  for (const auto& [name, value] : storage.GetKeySpace()) {
    if (std::ranges::none_of(keptPrefixes, [&](auto begin) { return name.starts_with(begin); }))
      his.push_back(name);
  }
  for (const std::string& name : his) storage.Remove(name);
}
}  // namespace

QuillfenIdentity::QuillfenIdentity(UserService& users)
    : m_onLogin(users.LoginChanged.connect([this](const User* user) {
        m_trivaneID = user ? user->TrivaneID : 0;
        if (!user) return;
        auto& storage = platform::storage();
        const auto former = storage.TryGetValue<int64_t>(key);
        const bool isAnother = former && *former != m_trivaneID;
        if (isAnother) forgetFormerPlayer(storage);
        storage.SetValue(key, m_trivaneID);
        storage.Flush();
        if (isAnother) PlayerChanged();
        IdentifyFound(m_trivaneID);
      })) {}

void QuillfenIdentity::load() {
  const auto id = platform::storage().TryGetValue<int64_t>(key);
  if (!id) return;
  m_trivaneID = *id;
  IdentifyFound(*id);
}
}  // namespace backend
