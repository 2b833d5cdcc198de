#include "data/economy/costs.h"
#include "data/economy/items.h"
#include "data/economy/materials.h"
#include "data/economy/missions.h"
#include "data/economy/offers.h"
#include "data/economy/prestige.h"
#include "data/economy/rewards.h"
#include "data/economy/soft_currency.h"
#include "data/economy/squad.h"
#include "data/economy/summons.h"
#include "data/tables/register.h"

namespace data {
namespace {
const bool registeredAtStart =
    registerTables<CostDatabase, RewardsDatabase, OneOffRewardDatabase, CraftingDatabase,
                   DistrictSoftCurrencyDatabase, SquadStatLevelDatabase, SquadStatUpgradeDatabase,
                   PlayerLevelDatabase, GachaBracketDatabase, GachaContentsMonstersDatabase,
                   LimitedTimeOfferDatabase, LocalOfferDatabase, GameplayBonusDatabase, MissionsDatabase,
                   MissionSetsDatabase, PrestigeLevelDatabase, PrestigeDistrictMilestoneDatabase,
                   PrestigeMissionMilestoneDatabase, PrestigeBuffValuesDatabase, PrestigeBuffOrderDatabase,
                   PrestigeBuffCostDatabase, ItemsWeaponDatabase, ItemsArmorDatabase, ItemsCloakDatabase>();
}  // namespace
}  // namespace data
