#pragma once
#include <optional>

#include "online/platform/user.h"
#include "online/records/account.h"

namespace Service {
// An account, and the player's progress with that account. Contains the account's secret login, which must
// not appear in a log.
struct CloudProfile {
  int64_t TrivaneID = 0;  // account id at the backend platform; 0: no account
  // The player's progress with this account. Both numbers are 0 until they are known.
  int PlayerRank = 0, PlayerDistrict = 0;  // PlayerDistrict: the last completed district, from 1; 0: none
  int64_t TimeStamp = 0;                   // server time at which the player's progress was last saved
  Json ProfileData;  // the account's id, its login secrets and further data; null: no data
  bool IsValid = false, IsLoaded = false;
  bool IsLocal = false;  // whether this device plays with this account

  // Whether the player has no progress with this account. Checks the rank, too: a prestige resets the
  // district.
  bool IsNew() const { return PlayerDistrict == 0 && PlayerRank <= 1; }
  std::string SerializedProfileData() const { return ProfileData.text(); }
  // Returns the id of the account's anonymous login, which is also its password; empty if there is none.
  std::string Guid() const;

  // Reads the JSON of a saved game. `accountOnDevice`: the id of the account with which this device plays.
  void SetProfileData(const std::string& savedGameJson, int64_t accountOnDevice);
  // Sets the progress. Does nothing if the data belong to another account.
  void SetPlayerData(const online::RemoteUserCloudData&);
  std::optional<backend::User> CreateTrivaneUser() const;  // returns none if `IsValid` is false

  friend bool operator==(const CloudProfile& a, const CloudProfile& b) { return a.TrivaneID == b.TrivaneID; }
};
CloudProfile CreateCloudProfile(const backend::User&);
// Returns the account's id and progress as a text for developers, without the secret login.
std::string debugTextOfCloudProfile(const CloudProfile&);
}  // namespace Service
