#pragma once
#include <vector>

#include "engine/scene/component.h"

// Several things that a camera looks at as one. Its object stands between them, nearer to the heavier ones.
class TargetGroup : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Aims;

  struct Member {
    Ref<SceneObject> target;
    float weight = 1;  // 0: it does not count
    float radius = 0.5f;
    WORDS(target)
    FIELDS(target, weight, radius)
  };
  std::vector<Member> members;

  float radius() const;  // around the object's place, so that everybody fits in
  void settle();         // moves the object; cameras call this when they look
  void lateUpdate() override { settle(); }

  LINES(members)
  FIELDS(members)
  COMPONENT(TargetGroup)
};
