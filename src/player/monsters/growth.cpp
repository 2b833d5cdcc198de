#include "player/monsters/growth.h"

#include "data/config/ui.h"
#include "data/enums/chest_type.h"
#include "data/enums/potion_type.h"
#include "engine/system/log.h"
#include "player/commands/deal.h"
#include "player/commands/rewards.h"
#include "player/events/collection_events.h"
#include "player/fight_link.h"
#include "player/game_state.h"
#include "player/monsters/monster_utils.h"

namespace GameLogic {
using data::ChestType;

namespace {
// Returns the monster if the player has summoned it, and null otherwise.
Ref<MonsterInstanceData> findSummonedMonster(const std::string& id) {
  auto* monster = player().collection.GetOwnedMonsterById(id);
  return monster && monster->IsSummoned() ? monster : nullptr;
}

Price evolutionPrice(const MonsterInstanceData& monster, int steps) {
  Price price{.monsterId = monster.Id(),
              .material = MonsterUtils::costOfNextStep(monster.EvoEnhancement()).tier};
  for (int i = 0; i < steps; ++i)
    price.materials += MonsterUtils::costOfNextStep(monster.EvoEnhancement() + i).count;
  return price;
}

std::vector<Reward> grant(const MonsterInstanceData& monster, const online::RewardResponseData& given) {
  auto shown = CmdGrantAndListRewards(
      given.Rewards, {.words = App::ConfigUi::CeremonyEntries::ITEM_UNLOCK,
                      .combined = {ChestType::Evolution, ChestType::Enhancement, ChestType::PlayerLevel}});
  for (auto& reward : shown) reward.EnhancementTargetMonsterId = monster.Id();
  return shown;
}
}  // namespace

Routine<bool> CmdBuyMonsterLevel(std::string monsterId) {
  const auto monster = findSummonedMonster(monsterId);
  if (!monster || !MonsterUtils::CanLevelUp(player(), *monster)) co_return false;
  const Price price{
      .potions = {{data::PotionType::Xp, MonsterUtils::GetXpRequiredForMonsterLevel(monster->Level + 1)}}};
  const online::requests::LevelMonster level{monsterId};
  if (!co_await buy(price, level, MenuDuringDeal::MayClose) || !monster) co_return false;
  fightLink().changeSquadStats([&] { monster->LevelUp(); });
  monster->SkillPoints += data::skillPointsPerLevel;
  collectionEvents().MonsterLevelUp(monster);
  co_return true;
}

Routine<bool> CmdBuyMonsterEvo(std::string monsterId, int steps, bool withoutEvent) {
  const auto monster = findSummonedMonster(monsterId);
  if (!monster) co_return false;
  if (monster->IsMaxEvo()) {
    logWarning("[CmdBuyMonsterEvo] Evo failed, monster already at max evo");
    co_return false;
  }
  const MonsterUtils::Enhancements most = MonsterUtils::affordableEnhancements(player(), *monster);
  if (steps < 1 || steps > most.timesToEnhance) co_return false;
  const bool evolves = most.canEvolve && steps == most.timesToEnhance;
  const Price price = evolutionPrice(*monster, steps);
  std::optional<online::RewardResponseData> grown;
  if (evolves)
    grown = co_await buy(price,
                         online::requests::EvolveMonster{.MonsterId = monsterId, .ExtraEnhances = steps - 1});
  else
    grown = co_await buy(price, online::requests::EnhanceMonster{.MonsterId = monsterId, .Enhances = steps});
  if (!grown || !monster) co_return false;
  fightLink().changeSquadStats([&] {
    monster->EvoEnhancementLevelUp(evolves ? steps - 1 : steps);
    if (evolves) monster->EvoLevelUp();
  });
  const auto shown = grant(*monster, *grown);
  auto& events = collectionEvents();
  if (!withoutEvent) (evolves ? events.MonsterEvoTierUp : events.MonsterEvoUp)(monster, shown);
  co_return true;
}

void CmdLowerMonsterEvo(const std::string& monsterId, bool wholeTier) {
  const auto monster = findSummonedMonster(monsterId);
  if (!monster || (wholeTier ? monster->EvoTier() : monster->EvoEnhancement()) <= 1) return;
  if (wholeTier) {
    monster->SetEvoLevel(monster->EvoTier() - 1);
    collectionEvents().MonsterEvoTierUp(monster, {});
  } else {
    monster->SetEvoEnhancementLevel(monster->EvoEnhancement() - 1);
    collectionEvents().MonsterEvoUp(monster, {});
  }
}
}  // namespace GameLogic
