#include "services/accounts/cloud_profile.h"

#include "engine/formats/text.h"

namespace Service {
namespace {
constexpr auto TRIVANE_ID_KEY = "trivaneid", AUTH_TYPE_KEY = "auth_type", AUTH_ID_KEY = "auth_id",
               AUTH_TOKEN_KEY = "auth_token", GUID_ID_KEY = "guid_auth_id",
               GUID_TOKEN_KEY = "guid_auth_token";

// Returns the JSON object in the text; null if there is none, since a saved game can be damaged.
Json readObject(const std::string& text) {
  try {
    Json json = readJson(text);
    return json.as<Json::Object>() ? std::move(json) : Json();
  } catch (const std::runtime_error&) {
    return {};
  }
}
}  // namespace

CloudProfile CreateCloudProfile(const backend::User& user) {
  CloudProfile profile{.TrivaneID = user.TrivaneID, .IsValid = user.TrivaneID != 0, .IsLocal = true};
  if (const auto* primary = user.PrimaryAuthService()) {
    profile.ProfileData[AUTH_TYPE_KEY] = primary->Type;
    profile.ProfileData[AUTH_ID_KEY] = primary->ID;
    profile.ProfileData[AUTH_TOKEN_KEY] = primary->Token;
  }
  profile.ProfileData[TRIVANE_ID_KEY] = user.TrivaneID;
  if (const auto* guid = user.findAuthService("guid")) {
    profile.ProfileData[GUID_ID_KEY] = guid->ID;
    profile.ProfileData[GUID_TOKEN_KEY] = guid->Token;
  }
  return profile;
}

void CloudProfile::SetProfileData(const std::string& savedGameJson, int64_t accountOnDevice) {
  if (savedGameJson.empty()) return;
  ProfileData = readObject(savedGameJson);
  IsLoaded = IsValid = false;
  if (ProfileData.isNull()) return;
  TrivaneID = ProfileData.get<int64_t>(TRIVANE_ID_KEY).value_or(0);
  IsValid = TrivaneID != 0 && ProfileData.find(AUTH_TYPE_KEY) && ProfileData.find(AUTH_ID_KEY) &&
            ProfileData.find(AUTH_TOKEN_KEY);
  if (IsValid) IsLocal = TrivaneID == accountOnDevice;
}

std::string CloudProfile::Guid() const { return ProfileData.get<std::string>(GUID_ID_KEY).value_or(""); }

void CloudProfile::SetPlayerData(const online::RemoteUserCloudData& told) {
  if (told.TrivaneId != TrivaneID) return;
  PlayerRank = told.PlayerLevel;
  PlayerDistrict = told.PlayerFloor;
  TimeStamp = told.LastSaveTimestamp;
  IsLoaded = true;
}

std::optional<backend::User> CloudProfile::CreateTrivaneUser() const {
  if (!IsValid) return {};
  const auto text = [this](const char* key) { return ProfileData.get<std::string>(key); };
  const backend::UserAuthService primary{text(AUTH_TYPE_KEY).value_or(""), text(AUTH_ID_KEY).value_or(""),
                                         text(AUTH_TOKEN_KEY).value_or("")};
  auto user = backend::User::fromAuthService(primary, TrivaneID);
  const auto guid = text(GUID_ID_KEY), token = text(GUID_TOKEN_KEY);
  if (guid && token && primary.Type != "guid") user.AllAuthServices.push_back({"guid", *guid, *token});
  return user;
}

std::string debugTextOfCloudProfile(const CloudProfile& profile) {
  const char* local = profile.IsLocal ? "True" : "False";
  if (!profile.IsLoaded)
    return StringUtils::Format("{{ trivaneid={0}, IsLoaded=false, IsLocal={1} }}", profile.TrivaneID, local);
  return StringUtils::Format("{{ trivaneid={0}, playerRank={1}, playerDistrict={2}, IsLocal={3} }}",
                             profile.TrivaneID, profile.PlayerRank, profile.PlayerDistrict, local);
}
}  // namespace Service
