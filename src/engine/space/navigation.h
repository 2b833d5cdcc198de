#pragma once
#include <optional>
#include <vector>

#include "engine/scene/component.h"
#include "engine/space/walk_grid.h"

class Walker;

// An area on which nobody may walk, even while nothing is there: for example the plot of a future building.
class NotWalkable : public Component {
 public:
  Vector3 centre;
  Vector3 size{1, 1, 1};

  FIELDS(centre, size)
  COMPONENT(NotWalkable)
};

struct Path {
  PathState state = PathState::None;
  std::vector<Vector3> corners;  // the points where the path turns, and then its end
};

// Finds paths through the city, and moves all Walkers along them. Call rebuildWalkGrid() after colliders have
// changed.
class Navigation : public Component {
 public:
  // Finds out where walkers can stand, from the colliders of the layers Ground and Obstacles, and from each
  // NotWalkable.
  void rebuildWalkGrid();

  // Returns the nearest walkable point within this distance, if any. A character may already stand there.
  std::optional<Vector3> nearest(Vector3 point, float within) const;
  Path path(Vector3 from, Vector3 to) const;

  void update() override;

 private:
  friend class Walker;
  void moveWalkers(float time);

  WalkGrid m_grid;
  float m_height = 0;
  std::vector<Walker*> m_walkers;  // all enabled walkers, in the order in which they were enabled
};

Navigation& navigationOf(Scene&);

// Makes its object walk to `destination`, round corners and around other walkers.
class Walker : public Component {
 public:
  float speed = 3.5f;
  float acceleration = 8;
  float turningSpeed = 120;  // degrees a second
  float stoppingDistance = 0;
  float radius = 0.5f;
  int avoidancePriority = 50;  // the walker makes room for others with the same number or a lower one
  bool stopped = false;        // if true, the walker stands still, but makes room for others

  std::optional<Vector3> destination;
  Vector3 velocity;

  // Walks to where the object with this name is now. For animations and cutscenes in content/.
  void walkTo(std::string object);
  // Whether the walker is on or near walkable ground; elsewhere it cannot move. Only tests use this.
  bool isOnWalkableGround() const;
  void stopAvoidingOthers() { m_blockedTime = -1; }  // for one second
  float remainingDistance() const;  // how much of the planned path is left, in metres; 0 if there is none

  void enabled() override;
  void disabled() override;

  FIELDS(speed, acceleration, turningSpeed, stoppingDistance, radius, avoidancePriority)
  CALLS(walkTo)
  COMPONENT(Walker)

 private:
  friend class Navigation;
  Vector2 wantedVelocity(const WalkGrid&, Vector2 from);
  void planPath(const WalkGrid&, Vector2 from, Vector2 to);
  void countBlockedTime(float wanted, float made, float time);

  std::vector<Vector2> m_corners;
  std::optional<Vector2> m_planned;  // the destination to which the path in m_corners leads
  // Grows while others block the walker. After a second it becomes negative: the walker then pushes others
  // aside.
  float m_blockedTime = 0;
};
