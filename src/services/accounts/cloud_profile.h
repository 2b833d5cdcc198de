#pragma once
#include <optional>

#include "online/platform/user.h"
#include "online/records/account.h"

namespace Service {
// An account as the phone's saved game names it: who it is and how to log in. The last makes it a secret: it
// stands nowhere but there, and no text about a profile holds it.
struct CloudProfile {
  int64_t TrivaneID = 0;  // 0: no account
  // What the game server tells of it, once it is loaded.
  int PlayerRank = 0, PlayerDistrict = 0;  // the last completed one, from 1
  int64_t TimeStamp = 0;                   // of the last save
  Json ProfileData;                        // an object, or null
  bool IsValid = false, IsLoaded = false;
  bool IsLocal = false;  // the account that this device plays with

  // Nobody has come far enough with it to miss it. Who has begun anew is in the first district, too.
  bool IsNew() const { return PlayerDistrict == 0 && PlayerRank <= 1; }
  std::string SerializedProfileData() const { return ProfileData.text(); }
  std::string Guid() const;  // the account's secret, whatever else leads into it; empty if it has none

  void SetProfileData(const std::string& text, int64_t deviceId);  // an empty text changes nothing
  void SetPlayerData(const online::RemoteUserCloudData&);          // of another account it changes nothing
  std::optional<backend::User> CreateTrivaneUser() const;          // none if it is not valid

  friend bool operator==(const CloudProfile& a, const CloudProfile& b) { return a.TrivaneID == b.TrivaneID; }
};
CloudProfile CreateCloudProfile(const backend::User&);
std::string describe(const CloudProfile&);  // for logs
}  // namespace Service
