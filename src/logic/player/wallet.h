#pragma once
#include <cstdint>
#include <map>
#include <string>

#include "data/economy/materials.h"
#include "engine/fields/per_member.h"

namespace data {
enum class PotionType : int;
enum class ResourceType : int;
}  // namespace data

namespace GameLogic {
// What the player can spend. Rules pay and give through the commands CmdGainResources, CmdGainPotions and
// CmdGainEvoMaterials, which tell everybody.
class Wallet {
 public:
  std::map<std::string, data::EvoMaterials, std::less<>> MonsterEvoMaterials;  // by monster
  int64_t EnergyTimestamp = 0;  // until when what has grown back is credited
  std::map<data::BoostType, int64_t> BoostStartTimestamps;
  double DailyDiamondDropCount = 0;                     // gems that chests have brought today …
  int64_t LastDailyDiamondDropCountResetTimestamp = 0;  // … which began then
  FIELDS(EnergyTimestamp, BoostStartTimestamps, DailyDiamondDropCount,
         LastDailyDiamondDropCountResetTimestamp)  // saved

  double getResourceAmount(data::ResourceType type) const { return m_resources[type]; }
  // At most the largest number there is; 0 in place of what is no number.
  void setResourceAmount(data::ResourceType, double amount);
  int getPotionAmount(data::PotionType type) const { return m_potions[type]; }
  void setPotionAmount(data::PotionType type, int amount) { m_potions[type] = amount; }
  int GetMonsterEvoMaterials(std::string_view monsterId, data::EvoMaterialType) const;

 private:
  PerMember<data::ResourceType, double> m_resources;
  PerMember<data::PotionType, int> m_potions;
};
}  // namespace GameLogic
