#include "online/account_store.h"

#include <algorithm>
#include <array>
#include <filesystem>

#include "core/files/io_util.h"
#include "engine/formats/bytes.h"
#include "engine/formats/cryptography.h"
#include "engine/formats/json_records.h"
#include "engine/system/files.h"
#include "engine/system/log.h"
#include "engine/system/preferences.h"
#include "engine/system/secrets.h"
#include "online/connection_config.h"
#include "platform/storage/key_value_storage.h"

namespace online {
namespace {
struct StoredBinding {
  FreeText type, token, id;
  FIELDS(type, token, id)
};
struct StoredAccount {
  int64_t trivaneid = 0;
  int primary = 0;
  std::vector<StoredBinding> bindings;
  FIELDS(trivaneid, primary, bindings)
};

constexpr std::string_view accounts = "TrivaneUser/";
std::string accountKeyOf(const std::string& appKey) { return std::string(accounts) + appKey; }
std::string hostKeyOf(const std::string& appKey) { return accountKeyOf(appKey) + " host"; }
std::string encryptionSecret() { return installationSecret("account", 32); }

std::string unsealed(const std::string& text) {
  return decryptAndVerify(fromBase64(text), encryptionSecret());
}

backend::User readStoredUser(const std::string& text) {
  const auto stored = fromJson<StoredAccount>(readJson(unsealed(text)), "account");
  backend::User user;
  user.TrivaneID = stored.trivaneid;
  user.Primary = stored.primary;
  for (const auto& [type, token, id] : stored.bindings) user.AllAuthServices.push_back({type, id, token});
  if (!user.PrimaryAuthService()) throw std::runtime_error("it has no primary login");
  return user;
}

// Returns both stored copies of the account, still encrypted. A copy that does not exist is empty.
std::array<std::string, 2> readEncryptedCopies(const std::string& appKey) {
  return {platform::deviceStorage().TryGetValue<std::string>(accountKeyOf(appKey)).value_or(""),
          preferences().get<std::string>(accountKeyOf(appKey))};
}
}  // namespace

// Stores the account in two copies.
void SaveTrivaneUserToDisk(const std::string& appKey, const backend::User& user) {
  StoredAccount stored{user.TrivaneID, user.Primary, {}};
  for (const auto& [type, id, token] : user.AllAuthServices) stored.bindings.push_back({type, token, id});
  const std::string account = toJson(stored).text();
  const auto isKept = [&account](const std::string& text) {
    try {
      return !text.empty() && unsealed(text) == account;
    } catch (const std::runtime_error&) {
      return false;
    }
  };
  // Each login saves the account: skip the slow write to the disk if nothing has changed.
  if (std::ranges::all_of(readEncryptedCopies(appKey), isKept)) return;
  const std::string text = toBase64(encryptAndSign(account, encryptionSecret()));

  auto& storage = platform::deviceStorage();
  storage.SetValue(accountKeyOf(appKey), text);
  storage.Compact();
  preferences().set(accountKeyOf(appKey), text);
  preferences().saveAndWait();
}

std::optional<backend::User> LoadTrivaneUserFromDisk(const std::string& appKey) {
  const std::string key = accountKeyOf(appKey);
  for (const std::string& text : readEncryptedCopies(appKey)) {
    if (text.empty()) continue;
    try {
      return readStoredUser(text);
    } catch (const std::runtime_error& e) {
      logError("A copy of the stored account cannot be read: " + std::string(e.what()));
      preferences().set(key + " unreadable", text);  // keep a copy: a new account may overwrite the original
    }
  }
  return {};
}

std::string serverOrigin(const std::string& appKey) {
  const auto place = preferences().get<std::string>(hostKeyOf(appKey));
  if (!place.empty()) return place;
  const ConnectionConfig own = readOrCreateConnectionFile();
  return own.appKey == appKey ? originOf(own.address) : "";
}
void saveServerOrigin(const std::string& appKey, const std::string& origin) {
  preferences().set(hostKeyOf(appKey), origin);
}
std::string keyForOrigin(const std::string& appKey, const std::string& origin) {
  return appKey + "@" + origin;
}

// Whether `file` was written before `than`. A missing file counts as the oldest.
bool isOlder(const std::filesystem::path& file, const std::filesystem::path& than) {
  std::error_code none;
  return std::filesystem::last_write_time(file, none) < std::filesystem::last_write_time(than, none);
}

void migrateToServerFolders() {
  auto& device = platform::deviceStorage();
  std::vector<std::string> servers;
  std::vector<std::shared_ptr<platform::KeyValue>> theirs;
  for (auto& [key, entry] : device.GetKeySpace()) {
    if (key.starts_with(accounts))
      servers.push_back(key.substr(accounts.size()));
    else if (!key.starts_with("param:"))
      theirs.push_back(entry);
  }
  if (servers.empty() || theirs.empty()) return;
  const auto unsaved = homeFolder() / "SaveData/Unsaved";
  const auto profile = IOUtil::LoadFromPersistentStorage(unsaved, false),  // none if the file cannot be read
      seen = readFileIfAny(homeFolder() / "preferences.json");
  for (const std::string& server : servers) {
    useServerFolder(server);
    const bool isKnown = !platform::storage().GetKeySpace().empty();
    // `profile` does not say to which server it belongs. If there are several servers, copy it only into
    // folders that have no data yet.
    if (profile && (!isKnown || (servers.size() == 1 && isOlder(perServerPath("Unsaved"), unsaved))))
      writeSecretFile(perServerPath("Unsaved"), *profile);
    if (isKnown) continue;
    if (seen) writeSecretFile(perServerPath("preferences.json"), *seen);
    // Copy these entries last: if the game is closed before, the next start finds no entries and copies
    // everything again.
    platform::storage().copyEntriesToDisk(theirs);
  }
  for (auto& entry : theirs) device.Remove(entry->Key());
  device.Compact();
  std::filesystem::remove(unsaved);
}
}  // namespace online
