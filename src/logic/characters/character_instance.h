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
#include "logic/characters/fighter.h"
#include "logic/characters/perk_instance.h"
#include "logic/characters/skill_slots.h"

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

// What somebody is in the fight. Every boss has IsBoss, whatever else he is, and every pet IsSupport.
struct CharacterRoles {
  bool IsPlayerCharacter = false;  // on the player's side
  bool IsMonster = false;          // of the squad
  bool IsSupport = false, IsPet = false, IsCritter = false;
  bool IsBoss = false, IsCityBoss = false, IsEliteBoss = false, IsWildBoss = false, IsBossClone = false;
  bool IsPersistent = false;  // goes along from room to room and never vanishes: squad and pet
};

// Whoever fights: the player's monsters, their helpers, the city's defenders and bosses. They are used again:
// whoever holds one across frames holds a Ref, which reads as none once this life of it is over.
class CharacterInstance : public Referable, public CharacterRoles {
 public:
  CharacterInstance();
  ~CharacterInstance();

  // ---- who it is
  std::string Id;  // of this life: "Enemy_soldier_s1_01_17"
  const GameLogic::Character* Character = nullptr;
  const GameLogic::CharacterSkin* CharacterSkin = nullptr;  // what it wears; most wear nothing
  Ref<GameLogic::PhysicsBody> PhysicsBody;                  // where it is; kept for ever
  Ref<GameLogic::MonsterInstanceData> MonsterInstanceData;
  Ref<GameLogic::PetInstanceData> PetInstanceData;
  std::unique_ptr<GameLogic::EnemyInstanceData> EnemyInstanceData;

  CharacterInstanceData* Data() const;  // the one of these three that it has
  data::CharacterPrefab Prefab() const;
  bool IsPrimaryPlayerCharacter() const;  // the monster that fights now
  bool isPlayerClone() const;
  bool isDecoyClone() const;  // it draws the shots
  bool isFriendlyTowards(const CharacterInstance&) const;

  // ---- how it is
  bool IsDead = false;
  double CurrentHp = 0;
  int StunnedCount = 0;          // the more, the shorter the next one
  double SwitchableAt = 0;       // in game time; before it cannot be called in
  double FutureTimeOfDeath = 0;  // in fixed time; 0: it lives on
  double SpawnGameTime = 0;
  Vector3 PositionAtTimeOfDeath;
  bool IsExecutingSkill = false, IsExecutingMovement = false, IsExecutingAnimation = false;
  bool IsInAttackMode = false;
  std::vector<std::shared_ptr<Buff>> Buffs;  // running ones, in the order in which they began
  std::vector<std::shared_ptr<ActiveStatusEffect>> StatusEffects;  // the same, from skills

  float CurrentHpNormalized() const;
  float SwitchTimer() const;   // seconds until it can be called in
  double getLifetime() const;  // seconds fought since it came
  // Whatever imposes it: a buff or a skill.
  bool has(data::CharacterCondition) const;
  bool Stunned() const { return has(data::CharacterCondition::Stun); }
  bool Silenced() const;  // it cannot use skills
  bool HasMovementRestriction() const;
  bool isInvulnerable() const;
  bool isImmuneToCondition(data::CharacterCondition) const;

  // ---- what it wants. The commands of character_control.h change this
  Fighter TargetCharacter;
  std::optional<Vector3> ManualTargetPos;  // where it was sent
  Vector3 Velocity, Facing;
  std::optional<Vector3> Destination;  // where its way leads while it walks; none: straight ahead
  ManualTimer RunAccelerationTimer;    // from standing to full speed
  Switch ExternallyControlled;         // a push, a blink or a skill moves it
  bool RemainInPlaceOnGuard = false;   // it waits until somebody comes near

  // ---- attacks
  RoutineHandle AttackRoutine, BlinkRoutine;
  float AttackCooldownTimer = 0;
  int AttackSourceCounter = 0;  // attacks that it has begun
  bool NextAttackIsGuaranteedCritical = false;

  bool isAttacking() const { return AttackRoutine.running(); }
  bool UsesRangedAttack() const;  // or its own hands
  void resetAttackTimer();        // the next attack keeps the rhythm

  struct Encounters {
    Fighter last, lastByAttack, lastBySkill;
    void add(Fighter other, data::SkillType);
  };
  Encounters Hit, Killed;
  Fighter KilledBy;
  std::vector<Fighter> AttackedCharacters,
      AttackedByCharacters;  // the living, the last at the end

  // ---- stats, with all that runs on it. 0 for who has none
  double GetStat(data::BaseStat) const;
  double MaxLife() const { return GetStat(data::BaseStat::MaxHealth); }
  double DamagePerHit() const { return GetStat(data::BaseStat::AttackDamage); }
  double AttacksPerSecond() const { return GetStat(data::BaseStat::AttackSpeed); }
  float AttackRange() const { return float(GetStat(data::BaseStat::AttackRange)); }
  float MovementSpeed() const { return float(GetStat(data::BaseStat::MovementSpeed)); }
  int EvoLevel() const;
  float EvoScale() const;  // by how far it has evolved; of a pet: how high it flies
  float Size() const;      // how large monsters and bosses are drawn

  PerkContainer BossPerks, SupportPerks;

  // ---- skills. Those of a monster stand on its buttons, in this order; the third is the great one
  std::vector<std::shared_ptr<Skill>> Skills;
  Switch SkillsLocked;

  // ---- and by their types, which runestones upgrade
  std::deque<SkillInstance> SkillInstances;       // those that it has
  std::vector<data::SkillType> ActiveSkillTypes;  // those on its buttons: one of each group

  // ---- where it is
  Vector3 position() const;
  float Radius() const;
  Vector3 getHeadLevelWorldPos() const;
  Vector3 muzzle() const;  // from where it shoots
  void assignToDefaultLayer();

  // Alive and idle again, as after a revival.
  void resetDynamicRuntimeData();
  // Back to what it was before its first life. Its attack, blink and buffs end.
  void cleanUpForReuse();

 private:
  CharacterInstance& operator=(CharacterInstance&&) noexcept;
};

// The same character once only, the last at the end; the dead leave.
void remember(std::vector<Fighter>&, Fighter);
}  // namespace GameLogic
