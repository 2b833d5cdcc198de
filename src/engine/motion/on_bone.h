#pragma once
#include "engine/scene/component.h"

struct Model;

// Makes an object follow a bone of its model. Place the object as it should be while the model is not
// animated: ProjectileSpawnpoint  at=0,2.1,1.4  :OnBone jaw
class OnBone : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Views;
  FreeText bone;
  void checkContent();
  WORDS(bone)
  FIELDS(bone)

 private:
  void created() override;
  // Move the object at once: otherwise it could be seen at its old position for one frame.
  void enabled() override { animate(); }
  void animate() override;

  Ref<Model> m_model;
  Placement m_onBone;  // the object's placement relative to the bone
  COMPONENT(OnBone)
};
