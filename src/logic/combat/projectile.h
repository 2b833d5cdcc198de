#pragma once
#include "core/pools/object_pool.h"
#include "core/root/context.h"
#include "data/characters/projectiles.h"
#include "engine/space/collider.h"
#include "logic/characters/character_instance.h"
#include "logic/characters/fighter.h"

namespace GameLogic {
class Room;

// A shot on its way. It flies straight, in a curve or after its target, and whoever it touches takes it.
class Projectile : public Component {
 public:
  Fighter OwningCharacter;  // without one it hits nobody
  Fighter TargetCharacter;
  Vector3 Velocity;
  int KillCounter = 0;  // who has fallen by it

  explicit Projectile(Collider& sphere) : m_sphere(sphere) {}
  const data::ProjectileData& Data() const { return m_data; }
  void launch(CharacterInstance& owner, Vector3 from, Vector3 aim, const data::ProjectileData&,
              Fighter target);
  void finish();  // back to its pool

 private:
  void enabled() override;
  void fixedStep() override;
  void fly(float time);
  void curve(float time);

  void onTouched(Ref<Collider>);
  bool touches(const Collider&) const;
  bool passes(const CharacterInstance&) const;
  void onContact(Collider&);
  void hit(CharacterInstance&);

  const Ref<Collider> m_sphere;
  data::ProjectileData m_data;  // of this one shot
  float m_lifetime = 0, m_flown = 0;
  Vector3 m_from, m_aim;
};

void destroyAllProjectiles(const Room&, Fighter from = {});  // or only those that one has shot

// Makes projectiles, switched off below `parent` as long as nobody shoots them.
class ProjectileProvider : public IInstanceProvider<Projectile> {
 public:
  explicit ProjectileProvider(SceneObject& parent) : m_parent(parent) {}
  Projectile& instantiate() override;
  void onReturn(Projectile& projectile) override { projectile.object().setActive(false); }
  void onDestroy(Projectile& projectile) override { projectile.object().destroy(); }

 private:
  Ref<SceneObject> m_parent;
};
void makeProjectilePool(App::Context&);  // a line of LogicPlan::pools
}  // namespace GameLogic
