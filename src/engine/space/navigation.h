#pragma once
#include <optional>
#include <vector>

#include "engine/scene/component.h"
#include "engine/space/walk_grid.h"

class Walker;

// Nobody walks here, whatever stands here at the moment: a slot for a building.
class NotWalkable : public Component {
 public:
  Vector3 centre;
  Vector3 size{1, 1, 1};

  FIELDS(centre, size)
  COMPONENT(NotWalkable)
};

struct Path {
  PathState state = PathState::None;
  std::vector<Vector3> corners;  // where it turns, and its end
};

// Finds ways through the city and moves those who walk on them. It knows the city as it stood at the last
// rebuild: the colliders on Ground, without those on Obstacles and without what is NotWalkable.
class Navigation : public Component {
 public:
  void rebuild();

  // The nearest place on the walkable ground. Somebody may stand there: walkers part by themselves.
  std::optional<Vector3> nearest(Vector3 point, float within) const;
  Path path(Vector3 from, Vector3 to) const;

  void update() override;

 private:
  friend class Walker;
  void walk(float time);

  WalkGrid m_grid;
  float m_height = 0;
  std::vector<Walker*> m_walkers;  // in the order in which they were enabled
};

Navigation& navigationOf(Scene&);

// Walks to its destination by itself, round corners and around others.
class Walker : public Component {
 public:
  float speed = 3.5f;
  float acceleration = 8;
  float turningSpeed = 120;  // degrees a second
  float stoppingDistance = 0;
  float radius = 0.5f;
  int avoidancePriority = 50;  // gives way to those with the same number or a lower one
  bool stopped = false;        // it still makes room

  std::optional<Vector3> destination;
  Vector3 velocity;

  void walkTo(std::string object);  // where the object of that name stands, for timed lines
  bool onMesh() const;              // only there does it walk
  float remainingDistance() const;  // along its way, as far as it is planned

  void enabled() override;
  void disabled() override;

  FIELDS(speed, acceleration, turningSpeed, stoppingDistance, radius, avoidancePriority)
  CALLS(walkTo)
  COMPONENT(Walker)

 private:
  friend class Navigation;
  Vector2 wanted(const WalkGrid&, Vector2 from);
  void plan(const WalkGrid&, Vector2 from, Vector2 to);
  void countBlockedTime(float wanted, float made, float time);

  std::vector<Vector2> m_corners;
  std::optional<Vector2> m_planned;  // the destination to which the corners lead
  float m_held = 0;  // seconds in which others let it get no further; below 0 it pushes through
};
