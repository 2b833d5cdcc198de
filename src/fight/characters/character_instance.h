#pragma once
#include <deque>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/timing/manual_timer.h"
#include "data/enums/characters.h"
#include "engine/scene/routine.h"
#include "engine/scene/vector.h"
#include "engine/system/token.h"
#include "fight/characters/skill_slots.h"
#include "player/characters/fighter.h"
#include "player/characters/perk_instance.h"

namespace data {
enum class CharacterPrefab : int;
enum class SkillType : int;
}  // namespace data

namespace GameLogic {
class ActiveStatusEffect;
class Buff;
class CharacterInstanceData;
class EnemyInstanceData;
class MonsterInstanceData;
class PetInstanceData;
class PhysicsBody;
class Skill;
struct Character;
struct CharacterSkin;

// The roles of a character in the fight. CmdSpawnCharacter() adds IsBoss to each type of boss, and IsSupport
// to each pet.
struct CharacterRoles {
  bool IsPlayerCharacter = false;  // fights on the player's side
  bool IsMonster = false;          // a monster of the player's squad
  bool IsSupport = false, IsPet = false, IsCritter = false;
  bool IsBoss = false, IsCityBoss = false, IsEliteBoss = false, IsWildBoss = false, IsBossClone = false;
  bool IsPersistent = false;  // stays when the district changes, as the squad and the pet do
};

// A character in the fight. Keep a Ref, never a reference: the object is used again for other characters.
class CharacterInstance : public Referable, public CharacterRoles {
 public:
  CharacterInstance();
  ~CharacterInstance();

  // ---- Identity, body, data and side
  std::string Id;  // unique while the program runs, such as "Enemy_soldier_s1_01_17"
  const GameLogic::Character* Character = nullptr;
  const GameLogic::CharacterSkin* CharacterSkin = nullptr;  // null: the character has its usual look
  // The character's body in the scene. The character keeps this body when the pool uses the character again.
  Ref<GameLogic::PhysicsBody> PhysicsBody;
  Ref<GameLogic::MonsterInstanceData> MonsterInstanceData;
  Ref<GameLogic::PetInstanceData> PetInstanceData;
  std::unique_ptr<GameLogic::EnemyInstanceData> EnemyInstanceData;

  // Returns MonsterInstanceData, PetInstanceData or EnemyInstanceData, whichever is set; null if none is.
  CharacterInstanceData* Data() const;
  data::CharacterPrefab Prefab() const;
  bool IsPrimaryPlayerCharacter() const;  // whether this is the squad's active monster
  bool isPlayerClone() const;
  bool isDecoyClone() const;  // whether this is a clone that enemy shots hit in place of the active monster
  bool isFriendlyTowards(const CharacterInstance&) const;

  // ---- State in the fight, such as health, running skills and buffs
  bool IsDead = false;
  double CurrentHp = 0;
  // Used to make an enemy's repeated stuns shorter.
  int StunnedCount = 0;
  // The value of Clock::time from which the player can switch to the character again; 0: at any time.
  double SwitchableAt = 0;
  double SwitchDuration = 0.5;  // length in seconds of the wait that ends at `SwitchableAt`
  // The value of Clock::fixedTime at which a summoned helper dies by itself; 0: never.
  double FutureTimeOfDeath = 0;
  double SpawnGameTime = 0;
  Vector3 PositionAtTimeOfDeath;
  bool IsExecutingSkill = false, IsExecutingMovement = false, IsExecutingAnimation = false;
  bool IsInAttackMode = false;
  // The skill that a boss charges now; null if it charges none.
  Ref<GameLogic::Skill> ChargedSkill;
  std::vector<std::shared_ptr<Buff>> Buffs;                        // active buffs, the oldest first
  std::vector<std::shared_ptr<ActiveStatusEffect>> StatusEffects;  // active effects of skills and squad perks

  float CurrentHpNormalized() const;
  float SwitchTimer() const;   // seconds until the player can switch to the character; 0: no wait is left
  double getLifetime() const;  // seconds of fighting since the character appeared; nothing uses this yet
  // Whether a buff has put the character into this condition. For `Stun`, stuns by skills count too.
  bool has(data::CharacterCondition) const;
  bool Stunned() const { return has(data::CharacterCondition::Stun); }
  bool Silenced() const;  // whether a skill effect keeps the character from using skills
  bool HasMovementRestriction() const;
  bool isInvulnerable() const;
  bool isImmuneToCondition(data::CharacterCondition) const;

  // ---- Target and movement, mostly set by the commands of character_control.h
  Fighter TargetCharacter;
  std::optional<Vector3> ManualTargetPos;  // a place to which the player or the AI has sent the character
  Vector3 Velocity, Facing;
  std::optional<Vector3> Destination;  // the end of the path; none: the character moves straight ahead
  ManualTimer RunAccelerationTimer;    // runs from the first step until the character has its full speed
  // Held while something other than the AI controls the character, such as a push, a teleport or a cutscene.
  Switch ExternallyControlled;
  bool RemainInPlaceOnGuard = false;  // on guard: the character stays until an enemy comes near

  // ---- Attacks and teleports of this character, and attacks on it
  RoutineHandle AttackRoutine, BlinkRoutine;
  float AttackCooldownTimer = 0;
  int AttackSourceCounter = 0;  // number of attacks that the character has started
  bool NextAttackIsGuaranteedCritical = false;

  bool isAttacking() const { return AttackRoutine.running(); }
  bool UsesRangedAttack() const;  // false: the character attacks in melee
  void resetAttackTimer();        // call it when an attack starts: sets the seconds until the next one

  struct Encounters {
    Fighter last, lastByAttack, lastBySkill;
    void add(Fighter other, data::SkillType fromSkill);
  };
  Encounters Hit, Killed;
  Fighter KilledBy;
  // Characters that this one has attacked, and characters that have attacked it. The latest comes last.
  std::vector<Fighter> AttackedCharacters, AttackedByCharacters;

  // ---- Stats, scale and perks
  // Returns the stat with all effects on the character; 0 if Data() is null.
  double GetStat(data::BaseStat) const;
  double MaxLife() const { return GetStat(data::BaseStat::MaxHealth); }
  double DamagePerHit() const { return GetStat(data::BaseStat::AttackDamage); }
  double AttacksPerSecond() const { return GetStat(data::BaseStat::AttackSpeed); }
  float AttackRange() const { return float(GetStat(data::BaseStat::AttackRange)); }
  float MovementSpeed() const { return float(GetStat(data::BaseStat::MovementSpeed)); }
  int EvoLevel() const;
  // Returns the scale for the character's tier. For a pet, despite the name, how high it flies, in metres.
  float EvoScale() const;
  float Size() const;  // the model's scale; for a pet, despite the name, its height above the street

  PerkContainer BossPerks, SupportPerks;

  // ---- Skills and skill types
  // A monster's skills are on the player's buttons in this order; the third is its ultimate.
  std::vector<std::shared_ptr<Skill>> Skills;
  Switch SkillsLocked;

  // The skill types that the character owns, with their ranks. The skills themselves are in `Skills`. Each
  // runestone improves the skills of one type.
  std::deque<SkillInstance> SkillInstances;
  // Types of the SkillInstances in use, one for each skill button.
  std::vector<data::SkillType> ActiveSkillTypes;

  // ---- Position, size and collision layer
  Vector3 position() const;
  float Radius() const;
  Vector3 getHeadLevelWorldPos() const;
  Vector3 projectileOrigin() const;  // where the character's shots start
  void assignToDefaultLayer();

  // ---- Resetting the character
  // Makes the character alive and idle, and ends buffs such as stuns. Does not change its hit points.
  void resetDynamicRuntimeData();
  // Resets all members except PhysicsBody, before the pool uses the object for another character.
  void cleanUpForReuse();

 private:
  CharacterInstance& operator=(CharacterInstance&&) noexcept;
};

// Moves a character to the end of the list, or adds it there. Also removes all dead characters from the list.
void putLastAndRemoveDead(std::vector<Fighter>&, Fighter);
}  // namespace GameLogic
