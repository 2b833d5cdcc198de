#pragma once
#include "core/pools/object_pool.h"
#include "core/root/context.h"
#include "data/characters/projectiles.h"
#include "engine/space/collider.h"
#include "fight/characters/character_instance.h"
#include "player/characters/fighter.h"

namespace GameLogic {
class Room;

// A projectile that flies straight, in a curve, or after its target.
class Projectile : public Component {
 public:
  Fighter OwningCharacter;  // the character that has shot the projectile; without one it hits nothing
  Fighter TargetCharacter;
  Vector3 Velocity;
  int KillCounter = 0;  // characters that the projectile has killed

  explicit Projectile(Collider& sphere) : m_sphere(sphere) {}
  const data::ProjectileData& Data() const { return m_data; }
  void spawnUsingCurve(CharacterInstance& owner, Vector3 from, Vector3 curveEnd, const data::ProjectileData&,
                       Fighter target);
  void finish();  // removes the projectile from the street, and returns it to its pool

 private:
  void enabled() override;
  void fixedStep() override;
  void stepFlight(float dt);
  void stepCurvedFlight(float dt);

  void onTouched(Ref<Collider>);
  bool canHit(const Collider&) const;
  bool fliesThrough(const CharacterInstance&) const;
  void onContact(Collider&);
  void hit(CharacterInstance&);

  const Ref<Collider> m_sphere;
  data::ProjectileData m_data;  // a copy of the table row, with the damage of this shot
  float m_lifetime = 0, m_flown = 0;
  Vector3 m_from, m_curveEnd;
};

// Removes all projectiles from the street; with `from`, only those that this character has shot.
void destroyAllProjectiles(const Room&, Fighter from = {});

// Creates the projectiles of the pool, as children of `parent`. Projectiles that are not in use are inactive.
class ProjectileProvider : public IInstanceProvider<Projectile> {
 public:
  explicit ProjectileProvider(SceneObject& parent) : m_parent(parent) {}
  Projectile& instantiate() override;
  void onReturn(Projectile& projectile) override { projectile.object().setActive(false); }
  void onDestroy(Projectile& projectile) override { projectile.object().destroy(); }

 private:
  Ref<SceneObject> m_parent;
};
void makeProjectilePool(App::Context&);  // creates Binder::ProjectilePool when the game starts
}  // namespace GameLogic
