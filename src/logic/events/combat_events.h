#pragma once
#include "data/enums/characters.h"
#include "engine/scene/event.h"
#include "engine/scene/ref.h"
#include "engine/scene/vector.h"
#include "logic/characters/fighter.h"
#include "logic/skills/ground_area.h"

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

// One blow, shot, step or skill that took hit points.
struct DealtDamage {
  Fighter source, target;  // the source may be gone, or nobody
  Vector3 worldPos;        // of the target
  double amount = 0;
  bool critted = false;
  data::DamageType damageType{};
  data::SkillType fromSkill{};  // NONE: an ordinary attack
  Ref<Skill> skill;
};

struct Kill {
  Fighter target, killer;  // nobody may have done it
  bool critted = false;
  data::SkillType fromSkill{};
  bool instant = false;  // it vanishes at once and does not fall
  Ref<Skill> skill = {};
};

struct MeleeAttack {
  Fighter source, target;
  Vector3 contact;  // known from the contact on
  bool critted = false;
  int killCount = 0;  // known at the end
};

struct RangedAttack {
  Fighter source;
  Vector3 aim;
  Ref<Projectile> projectile;  // known at the end
};

// A blow that sweeps over the ground: whatever can break there takes it.
struct GroundStruck {
  Fighter source;
  Vector3 centre;
  float radius = 0;
  double damage = 0;
  data::DamageType damageType{};
  bool fallOff = false;  // full at the centre, nothing at the edge
  GroundArea area = {};  // of a skill: it strikes only there; others strike the whole circle
  Ref<Skill> skill = {};
};

// What happens between characters, and to the city around them.
struct CombatEvents {
  // ---- coming and going
  Event<Fighter> CharacterSpawnStarted;  // taken from the pool, not placed yet
  Event<Fighter> CharacterSpawned;
  Event<const Spawnpoint&, bool /*isBoss*/> CharacterHordeSpawned;
  Event<Fighter> CharacterFades;  // has lain long enough, and vanishes in a moment
  Event<Fighter> CharacterPreDestroyed;
  LiveEvent<const Kill&> CharacterKilled;
  Event<const Kill&> CharacterKilledWalking;  // also: it was stepped on
  ListEvent<Fighter> LastBossKilled;          // by this one; no boss is left in the room
  ListEvent<Fighter> CharacterRevived;
  Event<Fighter> PlayerActiveCharacterChanged;   // set at once
  Event<Fighter> PlayerActiveCharacterSwitched;  // in the middle of a fight

  // ---- blows
  ListEvent<const DealtDamage&> CharacterDealtDamage;  // the target's hit points have dropped
  Event<Fighter> CharacterDodged;                      // an attack missed it
  Event<Fighter> CharacterDeflected;                   // it gives back what it took
  ListEvent<const MeleeAttack&> CharacterMeleeAttackStarted;
  Event<const MeleeAttack&> CharacterMeleeAttackContact;  // just before the damage
  ListEvent<const MeleeAttack&> CharacterMeleeAttackEnded;
  ListEvent<const RangedAttack&> CharacterRangedAttackStarted;
  ListEvent<const RangedAttack&> CharacterRangedAttackEnded;
  ListEvent<Fighter> CharacterAttackStopped;
  ListEvent<Fighter, bool /*stopSkills*/> CharacterInterrupted;
  ListEvent<Fighter, Fighter /*oldTarget*/> CharacterTargetUpdated;
  Event<Fighter> CharacterVelocityUpdated;
  Event<Fighter> CharacterStepped;  // a foot of it came down
  Event<Ref<Projectile>> ProjectileSpawned;
  Event<Ref<Projectile>, Ref<Collider>> ProjectileCollided;
  Event<Ref<Projectile>> ProjectilePreDestroy;

  // ---- what weakens and strengthens
  Event<Fighter, double /*asked for*/, bool /*silent*/, double /*gained*/> CharacterHpGained;
  Event<> HealingWeakened;  // the boss fight lasts long: from now on each healing gives less
  ListEvent<Fighter, Ref<Buff>> BuffStarted;
  Event<Fighter, Ref<Buff>> BuffRefreshed;
  Event<Fighter, Ref<Buff>> BuffPreEnd;
  ListEvent<Fighter, Ref<Buff>> BuffEnded;
  Event<Fighter, data::CharacterCondition, bool /*has it now*/> CharacterConditionChanged;
  Event<Ref<ActiveStatusEffect>, Fighter> SkillStatusEffectStarted;
  ListEvent<Fighter> CharacterPreBlink;  // jumps in a moment
  ListEvent<Fighter> CharacterBlinked;

  // ---- things
  Event<const GroundStruck&> GroundStruck;
  Event<Ref<DungeonBoost>, Ref<Skill>> DungeonBoostActivated;  // by a skill, or otherwise
  Event<Ref<DungeonBoost>> DungeonBoostPreDestroy;
  Event<Ref<SceneObject>> BuildingDestroyed;
  Event<Ref<SceneObject>> PropDestroyed;
};
CombatEvents& combatEvents();
}  // namespace GameLogic
