#pragma once
#include <vector>

#include "data/enums/characters.h"
#include "engine/motion/animator.h"
#include "engine/motion/model.h"

namespace PlayerView {
// Shows the damage to a house and plays its sounds, from the first cracks to the collapse. Belongs on the
// house's object.
class BuildingDestructionEffects : public Component {
 public:
  ENUM_MEMBER(BuildingFxSize, Small = 1, Medium, Large)
  ENUM_MEMBER(BuildingState, Normal, Damaged, Destroyed)

  BuildingFxSize size =
      BuildingFxSize::Medium;  // how large the house's ground area is; decides the size of the effects
  BuildingFxSize height = BuildingFxSize::Medium;  // how high the house is; decides how deep its sounds are
  Colour wallColour;                               // colour of the pieces that break off the walls
  std::vector<Ref<SceneObject>> ShakeTargets;      // the objects that shake at a hit and sink at the collapse

  // Seconds from the collapse (BuildingState::Destroyed) until the ruin replaces the house.
  static constexpr double fallSeconds = 0.4;

  // Finds the models of the house, which show the cracks. Call it again after these models have changed.
  void UpdateRenderers();
  // Shows a hit. Both numbers are shares of the full health: 1 stands for all of it.
  void Hit(float damageShare, float remainingShare, data::DamageType);
  void SetState(BuildingState, Vector3 struckFrom = {});
  void CleanUp();  // ends all effects and hides the cracks

 private:
  void disabled() override { CleanUp(); }
  void SetCracksVisible(bool);
  Animator* getOrSpawnRubbleAnimator();
  void undoShaking();  // puts the ShakeTargets back to their original placements
  Routine<> AnimateFlash();
  Routine<> AnimateShake(float damageShare);
  Routine<> tiltAndSink(Vector3 struckFrom);

  struct Rest {
    Ref<SceneObject> object;
    Placement place;
  };
  std::vector<Ref<Model>> m_buildingRenderers;
  std::vector<Rest> m_atRest;  // original placements of the ShakeTargets while they shake or fall
  Ref<SceneObject> m_rig;
  BuildingState m_buildingState{};
  RoutineHandle m_shakeAnimation, m_flash, m_fall;
};
}  // namespace PlayerView
