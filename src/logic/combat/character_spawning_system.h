#pragma once
#include "engine/scene/component.h"
#include "logic/characters/character_instance.h"
#include "logic/characters/fighter.h"
#include "logic/gameplay/gameplay_state.h"

namespace data {
enum class PerkType : int;
struct EnemyGroupData;
}  // namespace data

namespace GameLogic {
class Reward;
struct Spawnpoint;

// Spawns groups of defenders, and also bosses, the pet and helpers.
class CharacterSpawningSystem : public Component {
 public:
  // Starts again with the first group of defenders. Its place is searched from this spawn point on.
  void ResetSpawningSystem(int startSpawnpointIndex = -1);  // -1: where the player starts

  int getPreviousMobSpawnpointIndex() const { return m_prevMobSpawnpointIndex; }
  // Spawns defenders round a spawn point; soldiers if `characterId` is empty.
  void spawnRoomMinionHordeAtSpawnpoint(const Spawnpoint&, int count, const std::string& characterId);

  void summonActiveRoomBoss();  // does nothing in a district without a boss
  // Spawns an extra boss. Its death is not counted for the district. Only tests use this yet.
  void trySummonWildBoss();
  void spawnBossClone(CharacterInstance&);  // spawns a clone of the boss, with the same share of health
  void callDefenders(CharacterInstance& boss, int count);  // spawns defenders near the boss
  // Brings the active pet into the fight, or the player's first pet if none is active.
  void refreshPetSummons();
  // Spawns helpers near `owner` or at `fixedSpawnPos`, unless CRITTER_MAX_COUNT of them are alive.
  void summonSupportCritters(CharacterInstance& owner, std::string_view characterId, int count,
                             std::optional<Vector3> fixedSpawnPos = {});
  // Spawns this perk's helper near `owner` or at `fixedSpawnPos`; returns none if that fails.
  Fighter summonPerkBoundCharacter(CharacterInstance& owner, data::PerkType,
                                   std::optional<Vector3> fixedSpawnPos = {});

 private:
  void enabled() override;
  void update() override;
  // The next group appears when no more defenders than this are left.
  int maxDefendersBeforeNextGroup() const;
  bool spawnNextGroup();
  // Returns the index of the spawn point for the next group; -1 if there is none.
  int nextSpawnpointIndex(bool joinsLastGroup, int spacing) const;
  void spawnGroup(const std::string& id, const Spawnpoint&);
  void spawnBoss(const Spawnpoint&, const std::string& characterId, bool isElite, bool isWild);
  Vector3 placeInHorde(const Spawnpoint&, float radius);
  void onStateChanged(GameplayState from, GameplayState to);
  void onRevived(Fighter);
  void onPetSelected(Ref<PetInstanceData>);
  void onRewardConsumed(const Reward&);
  void onSkinSelected(const std::string& petId, const std::string& skinId);
  void resizeEvolved(Ref<MonsterInstanceData>, const std::vector<Reward>&);

  int m_prevMobSpawnpointIndex = 0;
  int m_groupsSpawned = 0;  // groups of defenders that have appeared since the last ResetSpawningSystem()
  int m_groupsInEarlierDistricts = 0;  // the value of m_groupsSpawned when the district began
  int m_district = -1;
  int m_lastGroupSize = 0;  // size of the last group of defenders; groups that have joined count as one
};
}  // namespace GameLogic
