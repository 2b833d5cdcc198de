#pragma once
#include "engine/scene/component.h"
#include "engine/scene/vector.h"

namespace data {
enum class ResourceType : int;
}  // namespace data

namespace GameLogic {
class ActiveDungeon;
class DungeonBoost;
class Skill;
struct Kill;
struct MeleeAttack;

// Returns a whole number of coins: baseCoinReward * multiplier. `applyBonuses` also multiplies by 2 and by
// the active monster's coin factor.
double CalculateStandardCoinRoll(double baseCoinReward, int multiplier, bool applyBonuses);

// Pays the player coins for what his monsters defeat and destroy in the fight.
class LootSystem : public Component {
 public:
  // Pays coins for a multikill; nothing for fewer than three kills at once.
  void grantMultikillReward(int killCount);
  void awardBossRewards(ActiveDungeon&);

  // Gives the player `dropCount` times `amountPerDrop` of a currency at once. Images of it fly from around
  // `centre` to the HUD. Does nothing during a super frenzy. `trackingId`: the source in the statistics.
  void triggerResourceExplosion(data::ResourceType, Vector3 centre, double amountPerDrop, int dropCount,
                                const std::string& trackingId = {});

  // Gives the player an empty chest, to which prestige tokens can be added later. Returns false if he cannot
  // get one now.
  bool grantRetirementTriggerChestIfAllowed();
  // Puts a boss's tokens, and sometimes a frenzy potion, into the chest for the next prestige. Returns
  // whether it had to create this chest. Only tests use this yet.
  bool awardRetirementBossDrops(ActiveDungeon&, bool isWildBoss);

 private:
  void enabled() override;
  void update() override;
  void onKilled(const Kill&);
  void dropMidasCoins(const MeleeAttack&);
  void grantMeleeMultikillReward(const MeleeAttack&);
  void onBuildingDestroyed(Ref<SceneObject>);
  void onPropDestroyed(Ref<SceneObject>);
  void grantCoinsForEmptyBox(Ref<DungeonBoost>, Ref<Skill>);

  // How many enemies the active monster has killed with skills in this frame.
  int m_skillKillsInFrame = 0;
};
}  // namespace GameLogic
