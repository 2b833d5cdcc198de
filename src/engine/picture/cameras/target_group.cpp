/*
 * Puts the group's object at the weighted centre of its members, and measures from that object how
 * far they reach, so radius() needs an up-to-date position.
 */
#include "engine/picture/cameras/target_group.h"

#include <algorithm>

DEFINE_COMPONENT(TargetGroup)

void TargetGroup::updatePosition() {
  Vector3 sum;
  float weights = 0;
  for (const Member& member : members) {
    if (!member.target) continue;
    // Larger members pull harder: with equal weights, radii of 1 and 3 put the centre three
    // quarters of the way to the second.
    sum += member.target->position() * (member.weight * member.radius);
    weights += member.weight * member.radius;
  }
  if (weights > 0) object().setPosition(sum / weights);
}

float TargetGroup::radius() const {
  float heaviest = 0, radius = 0;
  for (const Member& member : members) heaviest = std::max(heaviest, member.target ? member.weight : 0);
  for (const Member& member : members) {
    if (!member.target || member.weight <= 0) continue;
    const float reach = distance(member.target->position(), object().position()) + member.radius;
    // Give members with less weight less space: otherwise the view would jump when a weight reaches 0.
    radius = std::max(radius, reach * member.weight / heaviest);
  }
  return radius;
}
