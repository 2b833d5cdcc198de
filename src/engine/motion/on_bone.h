#pragma once
#include "engine/scene/component.h"

struct Model;

// Makes its object follow a bone of the model above it in the scene.
class OnBone : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Views;
  FreeText bone;
  void checkContent();
  WORDS(bone)
  FIELDS(bone)

 private:
  void created() override;
  // Otherwise the object could be seen at its old position for one frame.
  void enabled() override { animate(); }
  void animate() override;

  Ref<Model> m_model;
  Placement m_onBone;  // the object's placement relative to the bone
  COMPONENT(OnBone)
};
