#pragma once
#include "engine/scene/component.h"
#include "fight/characters/character_instance.h"
#include "player/characters/fighter.h"
#include "player/events/gameplay_state.h"

namespace data {
enum class PerkType : int;
struct EnemyGroupData;
}  // namespace data

namespace GameLogic {
class Reward;
struct Spawnpoint;

// Spawns the city's defenders, group after group, and also bosses, the pet and helpers.
class CharacterSpawningSystem : public Component {
 public:
  // Starts again with the first group of defenders, from this spawn point on. -1: from the player's spawn
  // point. Also spawns the pet, and the helpers that belong to perks.
  void ResetSpawningSystem(int startSpawnpointIndex = -1);

  int getPreviousMobSpawnpointIndex() const { return m_prevMobSpawnpointIndex; }
  // Spawns `count` defenders with this character id round a spawn point. If the id is empty, they are
  // soldiers.
  void spawnRoomMinionHordeAtSpawnpoint(const Spawnpoint&, int count, const std::string& characterId);

  void summonActiveRoomBoss();  // does nothing in a district without a boss
  // Spawns an extra boss, which does not count for the district. Only tests use this yet.
  void trySummonWildBoss();
  void spawnBossClone(CharacterInstance&);  // spawns a clone of the boss, with the same share of health
  void callDefenders(CharacterInstance& boss, int count);  // spawns defenders near the boss
  // Brings the active pet into the fight, with its present skin. If none is active, takes the first pet.
  void refreshPetSummons();
  // Spawns helpers near their owner, or at `fixedSpawnPos`. Does nothing if the fight is over, or if
  // CRITTER_MAX_COUNT critters are alive already.
  void summonSupportCritters(CharacterInstance& owner, std::string_view characterId, int count,
                             std::optional<Vector3> fixedSpawnPos = {});
  // Spawns the helper that belongs to this perk. Returns none if the perk has no helper or the fight is over.
  Fighter summonPerkBoundCharacter(CharacterInstance& owner, data::PerkType,
                                   std::optional<Vector3> fixedSpawnPos = {});

 private:
  void enabled() override;
  void update() override;
  // Returns how many defenders may still be left when the next group appears.
  int maxDefendersBeforeNextGroup() const;
  // Does nothing during some transitions, or in a frenzy if the boss can come.
  void spawnNextGroup();
  void spawnGroup(const std::string& id, const Spawnpoint&);
  void spawnBoss(const Spawnpoint&, const std::string& characterId, bool isElite, bool isWild);
  Vector3 placeOnNextRing(Vector3 middle, float& ring) const;
  void resetForStartCeremony(GameplayState from, GameplayState to);
  void refreshPetAfterRevival(Fighter);
  void onPetSelected(Ref<PetInstanceData>);
  void onRewardConsumed(const Reward&);
  void onSkinSelected(const std::string& petId, const std::string& skinId);
  void resizeEvolved(Ref<MonsterInstanceData>, const std::vector<Reward>&);

  int m_prevMobSpawnpointIndex = 0;
  // Since the last ResetSpawningSystem(): how often the next group was due, and how many groups have
  // appeared.
  int m_groupsKilled = 0, m_groupsSpawned = 0;
};
}  // namespace GameLogic
