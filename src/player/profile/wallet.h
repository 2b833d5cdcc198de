#pragma once
#include <cstdint>
#include <map>
#include <string>

#include "data/economy/materials.h"
#include "engine/fields/per_member.h"
#include "engine/fields/sanitise.h"

namespace data {
enum class PotionType : int;
enum class ResourceType : int;
}  // namespace data

namespace GameLogic {
// The player's currencies, potions and materials. Commands such as CmdGainResources change them, and update
// the HUD.
class Wallet {
 public:
  // The player's materials for each monster, by the monster's id.
  std::map<std::string, data::EvoMaterials, std::less<>> MonsterEvoMaterials;
  // When the last unit of energy grew back, in server time. The next one follows secondsPerEnergy later.
  int64_t EnergyTimestamp = 0;
  std::map<data::BoostType, int64_t> BoostStartTimestamps;
  // How many chests with gems the player has got today. Nothing counts them yet.
  double DailyDiamondDropCount = 0;
  // Beginning of the day in which DailyDiamondDropCount counts, in seconds of server time.
  int64_t LastDailyDiamondDropCountResetTimestamp = 0;
  // profileExtrasOf() saves these members.
  FIELDS(EnergyTimestamp, BoostStartTimestamps, DailyDiamondDropCount,
         LastDailyDiamondDropCountResetTimestamp)

  double getResourceAmount(data::ResourceType type) const { return m_resources[type]; }
  // Sets the amount of a currency. Infinity becomes the largest number; NaN and minus infinity become 0.
  void setResourceAmount(data::ResourceType, double amount);
  int getPotionAmount(data::PotionType type) const { return m_potions[type]; }
  void setPotionAmount(data::PotionType type, int amount) { m_potions[type] = amount; }
  int GetMonsterEvoMaterials(std::string_view monsterId, data::EvoMaterialType) const;

 private:
  PerMember<data::ResourceType, double> m_resources;
  PerMember<data::PotionType, int> m_potions;
};
}  // namespace GameLogic
