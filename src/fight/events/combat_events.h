#pragma once
#include "data/enums/characters.h"
#include "engine/scene/event.h"
#include "engine/scene/ref.h"
#include "engine/scene/vector.h"
#include "fight/skills/ground_area.h"
#include "player/characters/fighter.h"

namespace data {
enum class SkillType : int;
}

class Collider;
class SceneObject;

namespace GameLogic {
class ActiveStatusEffect;
class Buff;
class DungeonBoost;
class Projectile;
class Skill;
struct Spawnpoint;

// Damage that a character has taken at one moment, for example from a hit, a shot or a skill.
struct DealtDamage {
  Fighter source, target;  // source: none if it is gone, or if nobody caused the damage
  Vector3 worldPos;        // where the target stands
  double amount = 0;       // can be more than `lost`: a boss keeps a part of its health for some seconds
  double lost = 0;         // hit points that the target has lost
  bool critted = false;
  bool damageDeflected = false, damageReduced = false;  // nothing sets them yet
  data::DamageType damageType{};
  data::SkillType fromSkill{};  // NONE for an ordinary attack
  Ref<Skill> skill;
  // Whether this is the blow that follows if the player has not interrupted a boss's charged skill.
  bool wasCharged = false;
};

struct Kill {
  // `killer` is empty if no character has killed the target. A helper that dies by itself counts as its own
  // killer.
  Fighter target, killer;
  bool critted = false;
  data::SkillType fromSkill{};
  bool instant = false;  // the target is removed at once, without a death animation
  Ref<Skill> skill = {};
};

struct MeleeAttack {
  Fighter source, target;
  Vector3 contact;  // where the target stood when the attack began; not set in CharacterMeleeAttackStarted
  bool critted = false;
  int killCount = 0;  // characters that the attack has killed; set only in CharacterMeleeAttackEnded
};

struct RangedAttack {
  Fighter source;
  Vector3 aim;
  Ref<Projectile> projectile;  // set only in CharacterRangedAttackEnded
};

// An attack that can damage houses and other destructible objects in an area.
struct GroundStruck {
  Fighter source;
  Vector3 centre;
  float radius = 0;
  double damage = 0;
  data::DamageType damageType{};
  bool fallOff = false;  // whether things that are farther from `centre` take less damage
  GroundArea area = {};  // set only by skills: the area that is hit, in place of `centre` and `radius`
  Ref<Skill> skill = {};
};

// Events of the characters in a fight, such as attacks, deaths, healing and buffs, and damage to the city.
struct CombatEvents {
  // ---- Spawning, death and revival, and which monster is active
  Event<Fighter> CharacterSpawnStarted;  // the character has left CharacterPool, but is not placed yet
  Event<Fighter> CharacterSpawned;
  Event<const Spawnpoint&, bool /*isBoss*/> CharacterHordeSpawned;
  Event<Fighter> DeadBodyShrinks;  // the dead body begins to shrink, and is removed soon
  Event<Fighter> CharacterPreDestroyed;
  LiveEvent<const Kill&> CharacterKilled;
  Event<const Kill&> CharacterKilledWalking;  // raised after CharacterKilled, for kills by a footstep
  // A character has killed the last boss in the room; the argument is this character.
  ListEvent<Fighter> LastBossKilled;
  ListEvent<Fighter> CharacterRevived;
  // Despite its name, raised whenever the squad is placed for a run, also if the active monster stays the
  // same.
  Event<Fighter> PlayerActiveCharacterChanged;
  Event<Fighter> PlayerActiveCharacterSwitched;  // the player has another active monster now

  // ---- Attacks, projectiles, targets and movements
  ListEvent<const DealtDamage&> CharacterDealtDamage;  // the target was hit, even if the damage is 0
  Event<Fighter> CharacterDodged;                      // an attack has missed the character
  Event<Fighter> CharacterDeflected;                   // the character reflects damage to an enemy
  ListEvent<const MeleeAttack&> CharacterMeleeAttackStarted;
  Event<const MeleeAttack&> CharacterMeleeAttackContact;  // raised just before the attack deals damage
  ListEvent<const MeleeAttack&> CharacterMeleeAttackEnded;
  ListEvent<const RangedAttack&> CharacterRangedAttackStarted;
  ListEvent<const RangedAttack&> CharacterRangedAttackEnded;
  ListEvent<Fighter> CharacterAttackStopped;
  ListEvent<Fighter, bool /*stopSkills*/> CharacterInterrupted;
  ListEvent<Fighter, Fighter /*oldTarget*/> CharacterTargetUpdated;
  Event<Fighter> CharacterVelocityUpdated;
  Event<Fighter> CharacterStepped;  // one of the character's feet has touched the ground
  Event<Ref<Projectile>> ProjectileSpawned;
  Event<Ref<Projectile>, Ref<Collider>> ProjectileCollided;
  Event<Ref<Projectile>> ProjectilePreDestroy;

  // ---- Healing, buffs, conditions and teleports
  // The amount can be more than the character lacked.
  Event<Fighter, double /*amount*/, bool /*silent*/> CharacterHpGained;
  ListEvent<Fighter, Ref<Buff>> BuffStarted;
  Event<Fighter, Ref<Buff>> BuffRefreshed;
  Event<Fighter, Ref<Buff>> BuffPreEnd;
  ListEvent<Fighter, Ref<Buff>> BuffEnded;
  Event<Fighter, data::CharacterCondition, bool /*has it now*/> CharacterConditionChanged;
  Event<Ref<ActiveStatusEffect>, Fighter> SkillStatusEffectStarted;
  ListEvent<Fighter> CharacterPreBlink;  // the character teleports to another place in the next physics step
  ListEvent<Fighter> CharacterBlinked;

  // ---- Ground, boxes, houses and objects
  Event<const GroundStruck&> GroundStruck;
  // The effect of a box in the street begins. The skill is null if no skill has hit the box.
  Event<Ref<DungeonBoost>, Ref<Skill>> DungeonBoostActivated;
  Event<Ref<DungeonBoost>> DungeonBoostPreDestroy;
  Event<Ref<SceneObject>> BuildingDestroyed;
  Event<Ref<SceneObject>> PropDestroyed;
};
CombatEvents& combatEvents();
}  // namespace GameLogic
