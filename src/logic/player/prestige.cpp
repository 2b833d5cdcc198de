#include "logic/player/prestige.h"

namespace GameLogic {
using data::BaseStat;

float GetBuffValue(const Player& player, std::string_view buffId) {
  const auto levels = player.collection.PrestigeBuffs.find(buffId);
  float sum = 0;
  if (levels != player.collection.PrestigeBuffs.end()) {
    for (auto& level : levels->second) sum += level.Value;
  }
  return sum;
}

float GetPrestigeBonus(const Player& player, BaseStat stat) {
  switch (stat) {
    case BaseStat::AttackDamage: return GetBuffValue(player, "buff_attack_damage");
    case BaseStat::CritDamage: return GetBuffValue(player, "buff_crit_damage");
    case BaseStat::SkillDamage: return GetBuffValue(player, "buff_skill_damage");
    case BaseStat::MaxHealth: return GetBuffValue(player, "buff_max_health");
    case BaseStat::SoftCurrencyForDestroying: return GetBuffValue(player, "buff_gold_from_enemies");
    default: return 0;
  }
}
}  // namespace GameLogic
