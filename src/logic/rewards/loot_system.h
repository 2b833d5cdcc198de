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

// Pays coins for defenders, bosses, houses and street furniture, each where it fell.
class LootSystem : public Component {
 public:
  void grantMultikillReward(int killCount);  // nothing for fewer
  void awardBossRewards(ActiveDungeon&);

  // So many drops all around a place
  void triggerResourceExplosion(data::ResourceType, Vector3 centre, double amountPerDrop, int dropCount,
                                const std::string& trackingId = {});

  // The chest that waits for who may begin again. False if it is too early, or if one waits already.
  bool grantRetirementTriggerChestIfAllowed();
  // The same for a district's boss, who puts tokens into it, and sometimes a frenzy potion.
  bool awardRetirementBossDrops(ActiveDungeon&, bool isWildBoss);

 private:
  void enabled() override;
  void update() override;
  void onKilled(const Kill&);
  void onAttackContact(const MeleeAttack&);
  void onAttackEnded(const MeleeAttack&);
  void onBuildingDestroyed(Ref<SceneObject>);
  void onPropDestroyed(Ref<SceneObject>);
  void onBoxBroken(Ref<DungeonBoost>, Ref<Skill>);

  int m_fellToSkill = 0;  // in this frame
};
}  // namespace GameLogic
