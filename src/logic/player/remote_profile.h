#pragma once
#include "logic/player/player.h"
#include "online/records/notes.h"

namespace data {
enum class PotionType : int;
}

namespace GameLogic {
// Creates the player from a profile that the game server has sent. Throws if none of its monsters can fight;
// the old player then stays.
void CreatePlayer(const online::RemotePlayerData&);
// Returns the player's profile as the server stores it, for a save. Fields that the server ignores in a save
// stay empty, such as the user's id.
online::RemotePlayerData LocalDataToRemoteData(const Player&);

// Replaces the player's missions by those that the server has sent.
void LoadMissionData(Progress&, const online::RemoteMissionCollectionData&);
// Return one part of the profile as the server stores it, for requests that need only this part.
online::PlayerCurrencyWalletData LocalWalletToRemoteWallet(const Wallet&);
std::vector<online::SquadUpgradeStats> LocalSquadUpgradeToRemoteSquadUpgrades(const SquadStats&);
std::vector<online::PerkData> LocalPerksToRemotePerks(const std::vector<SquadPerk>&);
// Returns the server's number for this potion; 0 if the server does not store it.
int RemotePotionType(data::PotionType);
// Returns the pet as a record of the type in which the server stores monsters. Nothing uses this yet:
// profileExtrasOf() saves the pets in another form.
online::RemoteMonster LocalCharacterInstanceToRemotePet(const PetInstanceData&);
}  // namespace GameLogic
