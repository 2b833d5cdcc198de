#pragma once
#include <vector>

#include "data/enums/characters.h"
#include "engine/motion/animator.h"
#include "engine/motion/model.h"

namespace PlayerView {
// What one sees and hears of a house that is struck: it cracks, flashes, shakes and opens, and at last leans
// away and goes down. Stands on the house; dust and rubble come from a rig that houses of a size share.
class BuildingDestructionEffects : public Component {
 public:
  ENUM_MEMBER(Size, Small = 1, Medium, Large)
  ENUM_MEMBER(State, Normal, Damaged, Destroyed)

  Size size = Size::Medium;                    // of the ground that it covers: that much dust
  Size heard = Size::Medium;                   // of its height: so deep it falls
  std::vector<Ref<SceneObject>> ShakeTargets;  // its model, and what stands on it

  static constexpr double fallSeconds = 0.4;  // from Destroyed until its ruin may take its place

  void UpdateRenderers();  // its models have changed
  // Damage and what is left, in shares of its health
  void Hit(float damagePercent, float remainingPercent, data::DamageType);
  void SetState(State, Vector3 struckFrom = {});
  void CleanUp();  // as if nothing had happened

 private:
  void disabled() override { CleanUp(); }
  void SetCracksVisible(bool);
  Animator* rig();
  void settle();  // upright again
  Routine<> AnimateFlash();
  Routine<> AnimateShake(float damagePercent);
  Routine<> fall(Vector3 struckFrom);

  struct Rest {
    Ref<SceneObject> object;
    Placement place;
  };
  std::vector<Ref<Model>> m_buildingRenderers;
  std::vector<Rest> m_atRest;  // while it shakes or falls
  Ref<SceneObject> m_rig;
  State m_buildingState{};
  RoutineHandle m_shakeAnimation, m_flash, m_fall;
};
}  // namespace PlayerView
