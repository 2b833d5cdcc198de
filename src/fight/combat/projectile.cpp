#include "fight/combat/projectile.h"

#include <algorithm>

#include "core/numbers/math_util.h"
#include "core/root/binder.h"
#include "data/config/gameplay.h"
#include "data/config/perks.h"
#include "engine/scene/scene.h"
#include "engine/system/random.h"
#include "fight/buffs/buff_system.h"
#include "fight/characters/perks.h"
#include "fight/characters/physics_body.h"
#include "fight/combat/attack.h"
#include "fight/combat/damage.h"
#include "fight/commands/character_control.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/events/combat_events.h"
#include "player/binder.h"

namespace GameLogic {
using data::BaseStat, data::BaseStatProperty, data::PerkType;

namespace {
// How far a homing projectile turns towards its target in each step; 1 is the whole angle.
constexpr float homingShare = 0.8f;
constexpr float maxGroundDepth = 1000;

// Returns the direction with a random deviation, which grows as the accuracy falls.
Vector3 scattered(Vector3 direction, double accuracy) {
  const float spread = float(1 - accuracy);
  if (spread == 0) return direction;
  const auto off = [&](float part) { return gameRandom().between(part - spread, part + spread); };
  const float x = off(direction.x), y = off(direction.y), z = off(direction.z);
  return normalised(Vector3{x, y, z});
}
}  // namespace

Projectile& ProjectileProvider::instantiate() {
  static int made = 0;
  SceneObject& object = m_parent->addChild("Projectile_" + std::to_string(made++), false);
  object.layer = Layer::Projectiles;
  auto& sphere = object.add<Collider>();
  sphere.shape = ColliderShape::Sphere;
  sphere.trigger = true;
  return object.add<Projectile>(sphere);
}

void makeProjectilePool(App::Context& context) {
  constexpr int initialCapacity = 32;
  Binder::ProjectilePool = &context.createPersistentPool<ObjectPool<Projectile>>(
      std::make_unique<ProjectileProvider>(*App::Binder::PersistentObjectRootTm), initialCapacity,
      ObjectPoolExpansionMethod::FIXED);
}

// ---- Flight and end of projectiles

void Projectile::spawnUsingCurve(CharacterInstance& owner, Vector3 from, Vector3 curveEnd,
                                 const data::ProjectileData& shot, Fighter target) {
  OwningCharacter = owner;
  TargetCharacter = target;
  m_data = shot;
  m_from = from;
  m_curveEnd = curveEnd;
  m_lifetime = shot.m_maxLifetime;
  m_flown = 0;
  KillCounter = 0;
  const Vector3 ahead =
      target ? normalised(target->getHeadLevelWorldPos() - from) : owner.PhysicsBody->object().forward();
  Velocity = scattered(ahead, owner.GetStat(BaseStat::ProjectileAccuracy)) * shot.m_speed;
  m_sphere->radius = shot.m_radius;
  object().setPosition(from);
  object().setRotation(Quaternion::looking(Velocity));
  object().setActive(true);
  activeRoom()->ActiveProjectiles.push_back(this);
  combatEvents().ProjectileSpawned(this);
}

void Projectile::enabled() { on(m_sphere->touched, &Projectile::onTouched); }

void Projectile::fixedStep() {
  const float dt = float(clock().delta);
  m_lifetime -= dt;
  m_flown += dt;
  const bool isOverNothing =
      m_data.m_requireGroundTouch &&
      !PhysicsUtil::IsOnSurface(scene(), object().position(), maxGroundDepth, GroundLayerMask);
  if (m_lifetime <= 0 || isOverNothing) return finish();
  stepFlight(dt);
  const Vector3 turned = m_data.m_rotationRate * dt;
  if (turned != Vector3{}) object().setRotation(object().rotation() * Quaternion::euler(turned));
}

void Projectile::stepFlight(float dt) {
  if (m_data.m_curveHeight != 0) return stepCurvedFlight(dt);
  if (m_data.m_isHoming && TargetCharacter) {
    const Vector3 wanted = normalised(TargetCharacter->getHeadLevelWorldPos() - object().position());
    Velocity = normalised(lerp(normalised(Velocity), wanted, homingShare)) * length(Velocity);
    object().setRotation(Quaternion::looking(Velocity));
  }
  object().setPosition(object().position() + Velocity * dt);
}

// Flies in a curve to the place at which it was aimed, and beyond it if it has hit nothing.
void Projectile::stepCurvedFlight(float dt) {
  Vector3 top = (m_from + m_curveEnd) / 2;
  top.y = std::max(m_from.y, m_curveEnd.y) + m_data.m_curveHeight;
  const float duration = distance(m_from, m_curveEnd) / m_data.m_speed;
  const Vector3 next =
      MathUtil::QuadraticBezier(duration > 0 ? m_flown / duration : 1, m_from, top, m_curveEnd);
  Velocity = (next - object().position()) / dt;
  if (m_data.m_rotationRate == Vector3{}) object().setRotation(Quaternion::looking(Velocity));
  object().setPosition(next);
}

void Projectile::finish() {
  combatEvents().ProjectilePreDestroy(this);
  if (const auto run = activeRun(); run && run->ActiveRoom) {
    std::erase(run->ActiveRoom->ActiveProjectiles, Ref<Projectile>(this));
  }
  OwningCharacter = {};
  Binder::ProjectilePool->returnObject(*this);
}

void destroyAllProjectiles(const Room& room, Fighter from) {
  const auto flying = room.ActiveProjectiles;
  for (auto& projectile : flying) {
    if (!from || projectile->OwningCharacter == from) projectile->finish();
  }
}

// ---- What a projectile hits

void Projectile::onTouched(Ref<Collider> other) {
  if (OwningCharacter && canHit(*other)) onContact(*other);
}

bool Projectile::canHit(const Collider& other) const {
  using enum data::CharacterCondition;
  const SceneObject& object = other.object();
  const bool isOurs = OwningCharacter->IsPlayerCharacter;
  if (object.layer == Layer::Ground) return m_data.m_collideWithGround;
  if (object.tag == Tags::MONSTER_CHARACTER) {
    return isOurs || OwningCharacter->has(Charm) || OwningCharacter->has(Confuse);
  }
  if (object.tag == Tags::HERO_CHARACTER || object.tag == Tags::SUPPORT_CHARACTER) {
    return !isOurs && !OwningCharacter->has(Charm);
  }
  if (object.tag == Tags::DUNGEON_BOOST) return isOurs;
  return m_data.m_collideWithBuilding && contains(DestructibleLayerMask, object.layer);
}

// Whether the projectile flies through this character without a hit, for example through a pet.
bool Projectile::fliesThrough(const CharacterInstance& character) const {
  if (!character.IsPlayerCharacter) return false;
  if (character.IsSupport) return !character.isDecoyClone();
  return character.IsPrimaryPlayerCharacter() && activeRoom()->numberOfDecoyClonesAlive() > 0;
}

void Projectile::onContact(Collider& other) {
  const bool fights = isFighting();
  if (fights) {
    const auto body = other.object().findHere<PhysicsBody>();
    const auto character = body ? body->AttachedCharacter : nullptr;
    if (character && !character->IsDead) {
      if (fliesThrough(*character)) return;
      hit(*character);
    } else if (!body && other.object().layer != Layer::Ground) {
      combatEvents().GroundStruck({.source = OwningCharacter,
                                   .centre = object().position(),
                                   .radius = m_data.m_radius,
                                   .damage = 1,
                                   .damageType = data::DamageType::Ranged});
    }
    combatEvents().ProjectileCollided(this, other);
  }
  if (m_data.m_destroyAfterContact || !fights) finish();
}

void Projectile::hit(CharacterInstance& character) {
  const Fighter owner = OwningCharacter, struck = character;
  const auto startCondition = [&](float seconds, bool BuffEffect::*what) {
    if (seconds <= 0) return;
    BuffEffect effect{.SourceCharacter = owner, .DurationSeconds = seconds};
    effect.*what = true;
    Binder::BuffSystem->startBuff(character, effect);
  };
  startCondition(m_data.m_stunDurationSeconds, &BuffEffect::Stuns);
  if (!character.IsBoss) startCondition(m_data.m_charmDurationSeconds, &BuffEffect::Charms);
  startCondition(m_data.m_confusionDurationSeconds, &BuffEffect::Confuses);

  const float slowed = m_data.m_knockbackAndSlowDurationSeconds;
  if (slowed > 0) {
    const auto& force = App::ConfigPerks::CritKnockbackSlow;
    character.PhysicsBody->start(CmdPushCharacter(
        character, groundDirection(object().position(), character.position()) *
                       gameRandom().between(force.KnockbackForceMin, force.KnockbackForceMax)));
    Binder::BuffSystem->startBuff(character, {.SourceCharacter = owner,
                                              .BaseStat1 = BaseStatProperty::AttacksPerSecond,
                                              .BaseStat2 = BaseStatProperty::MovementSpeed,
                                              .Modifier = App::ConfigPerks::GlobalFrostEffect.SpeedModifier,
                                              .DurationSeconds = slowed});
  }
  CmdDealDamageToCharacter(owner, character,
                           {.amount = m_data.m_damagePerHit,
                            .critted = m_data.m_isCriticalHit,
                            .damageType = m_data.m_damageType,
                            .fromSkill = m_data.m_fromSkill});
  if (struck && struck->IsDead) ++KillCounter;
  recordOpponents(owner, struck);
  if (owner && owner->IsPet) DamageUtils::CleaveOnHit(*owner, struck, slowed > 0, m_data.m_isCriticalHit);
}
}  // namespace GameLogic
