#pragma once
#include "engine/formats/json.h"
#include "online/records/notes.h"
#include "player/profile/player.h"

namespace data {
enum class PotionType : int;
}

// Converts the player's profile from the server's form, and back.
namespace GameLogic::OnlineSaveLoadHelper {
// ---- Loading the profile
// Each of these functions fills a part of a new player. PlayerFactory::CreatePlayer() calls them all.
void LoadPlayerWallet(Wallet&, const online::RemotePlayerData&);
void LoadMonsters(Player&, const std::vector<online::RemoteMonster>&);
// Throws if the squad has no monster that can fight.
void LoadMonsterSquad(Player&, const online::GameProgressData&);
Json lifetimeStatisticsOf(const online::RemotePlayerData&);
void LoadPlayerGameProgress(Progress&, const online::RemotePlayerData&, const Json& lifetimeStatistics);
void LoadPlayerData(Player&, const online::PlayerData&);
// Replaces the player's missions by those that the server has sent.
void LoadMissionData(Progress&, const online::RemoteMissionCollectionData&);

// Returns the level of a squad stat. A level that the player has bought only in part, in an earlier version,
// counts as a whole one.
int squadLevelOf(const online::SquadUpgradeStats& saved);

// ---- Saving the profile
// Returns the profile as the server stores it. Fields that the server ignores in a save stay empty.
online::RemotePlayerData LocalDataToRemoteData(const Player&);
// Each of these three functions returns a part of the profile in the server's format.
online::PlayerCurrencyWalletData LocalWalletToRemoteWallet(const Wallet&);
std::vector<online::SquadUpgradeStats> LocalSquadUpgradeToRemoteSquadUpgrades(const SquadStats&);
std::vector<online::PerkData> LocalPerksToRemotePerks(const std::vector<SquadPerk>&);
// Returns the server's number for this potion; 0 if it has none.
int LocalPotionTypeToRemotePotionType(data::PotionType);
// Returns the pet in the server's format for monsters. Nothing uses this yet: profileExtrasOf() saves pets.
online::RemoteMonster LocalCharacterInstanceToRemotePet(const PetInstanceData&);
}  // namespace GameLogic::OnlineSaveLoadHelper
