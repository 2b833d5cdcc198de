#pragma once
#include "engine/scene/component.h"

namespace GameLogic {
struct Kill;
struct MeleeAttack;

// Pays coins for defenders, houses and street furniture, each where it fell.
class LootSystem : public Component {
 public:
  void grantMultikillReward(int killCount);  // nothing for fewer

 private:
  void enabled() override;
  void onKilled(const Kill&);
  void onAttackEnded(const MeleeAttack&);
  void onBuildingDestroyed(Ref<SceneObject>);
  void onPropDestroyed(Ref<SceneObject>);
};
}  // namespace GameLogic
