#pragma once
#include "logic/player/player.h"
#include "online/records/notes.h"

namespace data {
enum class PotionType : int;
}

namespace GameLogic {
// The running game's profile, as the game server keeps it. What the tables do not know any more is left out,
// with a line in the log; a profile that nobody could play throws what it lacks, and the old one stays.
void CreatePlayer(const online::RemotePlayerData&);
// And back, for a save. The server keeps the user's id, the unclaimed rewards and its counts of missions.
online::RemotePlayerData LocalDataToRemoteData(const Player&);

// Parts that also travel alone
void LoadMissionData(Progress&, const online::RemoteMissionCollectionData&);
online::PlayerCurrencyWalletData LocalWalletToRemoteWallet(const Wallet&);
std::vector<online::SquadUpgradeStats> LocalSquadUpgradeToRemoteSquadUpgrades(const SquadStats&);
std::vector<online::PerkData> LocalPerksToRemotePerks(const std::vector<SquadPerk>&);
int RemotePotionType(data::PotionType);  // 0 for those that the server does not keep
// As a monster without skills. No save holds any: they travel with the player's other possessions.
online::RemoteMonster LocalCharacterInstanceToRemotePet(const PetInstanceData&);
}  // namespace GameLogic
