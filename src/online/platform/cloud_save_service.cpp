#include "online/platform/cloud_save_service.h"

#include "online/platform/trivane_manager.h"
#include "online/platform/user_state_service.h"

namespace backend {
namespace {
constexpr std::string_view profileKey = "__PROFILE";
}

void CloudSaveService::WriteToCloud() const { storeInCloud(m_states.LocalDataKey(), m_states.LocalData()); }

void CloudSaveService::storeInCloud(const std::string& key, const Json& data) const {
  Json ways = Json::List();
  const User* user = m_manager.users.CurrentUser();
  if (user) {
    // Leave out the tokens: whoever has them can log in as the player.
    for (const auto& way : user->AllAuthServices) ways.add(Json::Object{{"type", way.Type}});
  }
  const Json record = Json::Object{{"key", key}, {"version", Version}, {"data", data}, {"auth", ways}};
  if (cloud) cloud(record.text());
}

// Raises OnConflict if the data is a valid record of this game. Ignores other data.
void CloudSaveService::OnCloudDataConflicted(const std::string& key, const std::string& data) {
  if (key != profileKey) return;
  Json json;
  try {
    json = readJson(data);
  } catch (const std::runtime_error&) {
    return;
  }
  const auto version = json.get<std::string>("key");
  const auto number = json.get<int>("version");
  const auto state = json.get<Json::Object>("data");
  if (!version || !number || !state) return;
  m_conflictedProfile = Profile{*version, *number, *state};
  OnConflict(*m_conflictedProfile);
}

void CloudSaveService::ResolveWithCloud() {
  if (const auto profile = std::exchange(m_conflictedProfile, {})) storeInCloud(profile->Key, profile->Data);
}
}  // namespace backend
