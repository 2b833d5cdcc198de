#pragma once
#include <vector>

#include "engine/scene/component.h"

// Several objects that a camera treats as one.
class TargetGroup : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Aims;

  struct Member {
    Ref<SceneObject> target;
    float weight = 1;  // how much the member counts in the group; 0: not at all
    float radius = 0.5f;
    WORDS(target)
    FIELDS(target, weight, radius)
  };
  std::vector<Member> members;

  // Returns the radius around the group's object that a camera should show.
  float radius() const;
  // Moves the group's object to the weighted centre of its members.
  void updatePosition();
  void lateUpdate() override { updatePosition(); }

  LINES(members)
  FIELDS(members)
  COMPONENT(TargetGroup)
};
