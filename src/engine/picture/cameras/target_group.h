#pragma once
#include <vector>

#include "engine/scene/component.h"

// Several objects that a camera treats as one. The group's own object moves to their weighted centre.
class TargetGroup : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Aims;

  struct Member {
    Ref<SceneObject> target;
    // How strongly the member pulls the group's position towards itself; 0: it does not count.
    float weight = 1;
    float radius = 0.5f;
    WORDS(target)
    FIELDS(target, weight, radius)
  };
  std::vector<Member> members;

  // Returns the radius around the group's object that a camera should show. Members with less weight widen it
  // less.
  float radius() const;
  // Moves the group's object to the weighted centre of its members. Virtual cameras call this.
  void updatePosition();
  void lateUpdate() override { updatePosition(); }

  LINES(members)
  FIELDS(members)
  COMPONENT(TargetGroup)
};
