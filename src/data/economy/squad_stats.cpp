#include "data/economy/squad_stats.h"

#include "data/enums/feature_type.h"

namespace data {
const std::array<SquadStat, 3> squadStats{{
    {SquadUpgradeStatType::AttackDamage, BaseStat::AttackDamage, FeatureType::SquadStats_AttackTab,
     "STAT_NAME_ATTACK_DAMAGE", "attack"},
    {SquadUpgradeStatType::SkillDamage, BaseStat::SkillDamage, FeatureType::SquadStats_SkillTab,
     "STAT_NAME_SKILL_DAMAGE", "skill-damage"},
    {SquadUpgradeStatType::MaxHealth, BaseStat::MaxHealth, FeatureType::SquadStats_HealthTab,
     "STAT_NAME_MAX_HEALTH", "health"},
}};
}  // namespace data
