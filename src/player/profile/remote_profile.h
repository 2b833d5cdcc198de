#pragma once
#include "online/records/notes.h"
#include "player/profile/player.h"

namespace data {
enum class PotionType : int;
}

namespace GameLogic {
// Creates the player from the server's profile. Throws, and keeps the old player, if no monster can fight.
void CreatePlayer(const online::RemotePlayerData&);
// Returns the profile as the server stores it. Fields that the server ignores in a save stay empty.
online::RemotePlayerData LocalDataToRemoteData(const Player&);

// Replaces the player's missions by those that the server has sent.
void LoadMissionData(Progress&, const online::RemoteMissionCollectionData&);
// Each of these three functions returns a part of the profile in the server's format.
online::PlayerCurrencyWalletData LocalWalletToRemoteWallet(const Wallet&);
std::vector<online::SquadUpgradeStats> LocalSquadUpgradeToRemoteSquadUpgrades(const SquadStats&);
std::vector<online::PerkData> LocalPerksToRemotePerks(const std::vector<SquadPerk>&);
// Returns the server's number for this potion; 0 if the server does not store it.
int RemotePotionType(data::PotionType);
// Returns the pet in the server's format for monsters. Nothing uses this yet: profileExtrasOf() saves pets.
online::RemoteMonster LocalCharacterInstanceToRemotePet(const PetInstanceData&);
}  // namespace GameLogic
