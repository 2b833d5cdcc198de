#pragma once
#include "engine/scene/component.h"

struct Model;

// Carries its object with a bone of the model above: a muzzle, a mark over the head. It keeps the place that
// is written for it, as if it were glued to the model at rest.
//   ProjectileSpawnpoint  at=0,2.1,1.4  :OnBone jaw
class OnBone : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Views;
  FreeText bone;
  void checkContent();
  WORDS(bone)
  FIELDS(bone)

 private:
  void created() override;
  void enabled() override { animate(); }  // whoever puts it on late in a frame sees it where it belongs
  void animate() override;

  Ref<Model> m_model;
  Placement m_onBone;  // its place as the bone sees it
  COMPONENT(OnBone)
};
