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

// Sends the city's defenders against the monster, group after group, and calls whoever else enters the fight.
class CharacterSpawningSystem : public Component {
 public:
  // Begins anew from this point of the room, or from where the player begins, with the first group at once.
  void ResetSpawningSystem(int startSpawnpointIndex = -1);

  int getPreviousMobSpawnpointIndex() const { return m_prevMobSpawnpointIndex; }
  // So many of a kind round a point
  void spawnRoomMinionHordeAtSpawnpoint(const Spawnpoint&, int count, const std::string& characterId);

  void summonActiveRoomBoss();         // nothing in a district without one
  void trySummonWildBoss();            // one who does not count for the district, where the last group came
  void splitBoss(CharacterInstance&);  // his double comes out of him, as hurt as he is
  void callDefenders(CharacterInstance& boss, int count);  // of the district, to his side
  void refreshPetSummons();                                // the player's pet is in the room, if he has one
  // Helpers near their owner, or where they are told. None if there are too many.
  void summonSupportCritters(CharacterInstance& owner, std::string_view characterId, int count,
                             std::optional<Vector3> fixedSpawnPos = {});
  // The one that belongs to the perk; none if nobody does.
  Fighter summonPerkBoundCharacter(CharacterInstance& owner, data::PerkType,
                                   std::optional<Vector3> fixedSpawnPos = {});

 private:
  void enabled() override;
  void update() override;
  int nextGroupThreshold() const;  // when the next group comes
  bool spawnNextGroup();
  int nextSpawnpointIndex(bool joinsLastGroup, int spacing) const;  // -1: there is none
  void spawnGroup(const std::string& id, const Spawnpoint&);
  void spawnBoss(const Spawnpoint&, const std::string& characterId, bool isElite, bool isWild);
  Vector3 placeInHorde(const Spawnpoint&, float radius);
  void onStateChanged(GameplayState from, GameplayState to);
  void onRevived(Fighter);
  void onPetSelected(Ref<PetInstanceData>);
  void onRewardConsumed(const Reward&);
  void onSkinSelected(const std::string& petId, const std::string& skinId);
  void onEvolved(Ref<MonsterInstanceData>, const std::vector<Reward>&);

  int m_prevMobSpawnpointIndex = 0;
  int m_groupsSpawned = 0;  // since the last reset
  int m_groupsBefore = 0;   // of them in earlier districts: each begins with its own first group
  int m_district = -1;
  int m_gathered = 0;  // so many stood where the last group came, when it came
};
}  // namespace GameLogic
