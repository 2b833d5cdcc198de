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

// Pays the player coins for defeated defenders and bosses, for destroyed houses and street furniture, and for
// broken boxes that contain nothing else. Also for killing several defenders at once, and for melee hits
// while the timed boost Midas runs.
class LootSystem : public Component {
 public:
  // Pays coins if `killCount` defenders have been killed at once. Pays nothing for fewer than three, in the
  // tutorial dungeon, or during a super frenzy.
  void grantMultikillReward(int killCount);
  void awardBossRewards(ActiveDungeon&);

  // Drops a currency in a circle around the centre: `dropCount` times the amount `amountPerDrop`.
  void triggerResourceExplosion(data::ResourceType, Vector3 centre, double amountPerDrop, int dropCount,
                                const std::string& trackingId = {});

  // Gives the player an empty chest of the type `RetirementTrigger`. Tokens for his next prestige are put
  // into it later. Returns false if the player has not come far enough, or has such a chest already. Only
  // developers' commands call this yet.
  bool grantRetirementTriggerChestIfAllowed();
  // Puts the tokens for a defeated boss into the player's chest for the next prestige, and sometimes a frenzy
  // potion. If he has no such chest, gives him one first, and returns true. Does nothing if he cannot have
  // this chest yet, or for a wild boss, which is an extra boss that does not count for the district. The game
  // does not call this yet.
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

  // How many defenders the active monster has killed with skills in this frame.
  int m_skillKillsInFrame = 0;
};
}  // namespace GameLogic
