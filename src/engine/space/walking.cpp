// Moves walkers along their paths, and lets them make room for each other.
#include <algorithm>
#include <cstdlib>
#include <limits>

#include "engine/scene/scene.h"
#include "engine/space/navigation.h"

namespace {
constexpr float lookAhead = 2.5f;     // seconds for which collisions of walkers are predicted
constexpr float longestStep = 0.04f;  // seconds; longer frames are divided into several steps

// Position, velocity and size of a walker while one step is computed.
struct Mover {
  Walker* walker;
  Vector2 start, at, velocity, wanted;
  float pace;  // length of `velocity`
  float radius;
  bool pushes;
};

float crossProduct(Vector2 a, Vector2 b) { return a.x * b.y - a.y * b.x; }
Vector2 rotated(Vector2 v, float radians) {
  const float c = std::cos(radians), s = std::sin(radians);
  return {v.x * c - v.y * s, v.x * s + v.y * c};
}
Vector2 limitedTowards(Vector2 from, Vector2 to, float most) {
  const float way = distance(from, to);
  return way <= most ? to : from + (to - from) * (most / way);
}

// Returns the seconds until two walkers collide, but at most `lookAhead`, even if they never collide.
float timeToMeet(Vector2 between, Vector2 approach, float radii) {
  const float c = dot(between, between) - radii * radii;
  const float b = dot(between, approach);
  // The two walkers overlap already. This counts as a collision only if they still move towards each other.
  if (c < 0) return b > 0 ? 0 : lookAhead;
  const float a = dot(approach, approach), root = b * b - a * c;
  return b <= 0 || root <= 0 ? lookAhead : std::min(lookAhead, (b - std::sqrt(root)) / a);
}

bool mustMakeWayFor(const Walker& who, const Walker& toWhom) {
  return toWhom.avoidancePriority <= who.avoidancePriority;
}

// Returns the distance that the centres of two walkers must keep.
float distanceToKeep(const Mover& a, const Mover& b) {
  constexpr float widest = 1.5f;
  // The priorities of different kinds of walkers differ by at least this.
  constexpr int otherKind = 10;
  const bool areFriends = a.walker->object().layer == b.walker->object().layer &&
                          std::abs(a.walker->avoidancePriority - b.walker->avoidancePriority) < otherKind;
  if (!areFriends) return a.radius + b.radius;
  // Large friends may overlap: otherwise three of the largest would not fit side by side into a street.
  return std::min(a.radius, widest) + std::min(b.radius, widest);
}

// Another walker that must be avoided, seen from the one that avoids it.
struct Obstacle {
  Vector2 between, velocity;
  float radii, distance;
};

std::vector<Obstacle> walkersToAvoid(const Mover& me, const std::vector<Mover>& all, float speed) {
  std::vector<Obstacle> near;
  const Vector2 goal{me.walker->destination->x, me.walker->destination->z};
  for (const Mover& other : all) {
    const Vector2 between = other.at - me.at;
    const float radii = distanceToKeep(me, other), reach = radii + (speed + other.pace) * lookAhead;
    if (&other == &me || dot(between, between) > reach * reach || !mustMakeWayFor(*me.walker, *other.walker))
      continue;
    // Do not avoid an oncoming walker at the goal. Otherwise, two characters that attack each other would
    // both stop.
    const bool isAtGoal = distance(other.at, goal) < std::max(me.radius, other.radius);
    if (isAtGoal && dot(between, other.velocity) < 0) continue;
    near.push_back({between, other.velocity, radii, length(between) - radii});
  }
  // The walker avoids only this many others at the same time: the nearest ones.
  constexpr size_t most = 8;
  if (near.size() > most) {
    std::ranges::nth_element(near, near.begin() + most, {}, &Obstacle::distance);
    near.resize(most);
  }
  return near;
}

// Returns the best velocity for a walker: near the wanted and the present one, and without a collision soon.
// The method is "reciprocal velocity obstacles": each of two walkers makes half of the room that both need.
Vector2 chooseVelocity(const WalkGrid& grid, const Mover& me, const std::vector<Mover>& all) {
  if (me.wanted == Vector2{} || me.pushes) return me.wanted;
  const float speed = std::max(me.walker->speed, 0.1f);
  const std::vector<Obstacle> near = walkersToAvoid(me, all, speed);
  if (near.empty()) return me.wanted;

  const auto danger = [&](float soonest) { return 2.5f / (0.1f + soonest / lookAhead); };
  const float noDanger = danger(lookAhead);
  Vector2 best = me.wanted;
  float bestCost = std::numeric_limits<float>::max();
  // Stores `v` in `best` if its cost is the lowest so far.
  const auto consider = [&](Vector2 v) {
    // Turning right costs more. So two walkers that meet both turn left, and pass each other.
    const float right = std::max(0.0f, crossProduct(me.wanted, v)) / (speed * speed);
    const float change =
        2 * distance(v, me.wanted) / speed + 0.75f * distance(v, me.velocity) / speed + 0.3f * right;
    // This quick test rules out most velocities before the slow tests.
    if (change + noDanger >= bestCost) return;
    float soonest = lookAhead;
    for (const Obstacle& o : near) {
      // Expect the other walker to turn aside as much as this one. If the other walker stands, expect it to
      // stay there.
      const Vector2 approach = o.velocity == Vector2{} ? v : v * 2 - me.velocity - o.velocity;
      soonest = std::min(soonest, timeToMeet(o.between, approach, o.radii));
    }
    if (change + danger(soonest) >= bestCost) return;
    const float wall = v == me.wanted || grid.isLineWalkable(me.at, me.at + v * 0.3f) ? 0 : 3;
    if (const float cost = change + wall + danger(soonest); cost < bestCost) {
      best = v;
      bestCost = cost;
    }
  };
  consider(me.wanted);
  consider({});
  consider(me.velocity);
  for (const float angle : {0.3f, 0.6f, 1.0f, 1.5f, 2.2f}) {
    for (const float share : {1.0f, 0.5f}) {
      consider(rotated(me.wanted * share, -angle));
      consider(rotated(me.wanted * share, angle));
    }
  }
  return best;
}

// Moves overlapping walkers apart. Returns false if nothing had to be moved.
bool separateOverlapping(std::vector<Mover>& all) {
  bool moved = false;
  for (size_t i = 0; i < all.size(); ++i) {
    for (size_t j = i + 1; j < all.size(); ++j) {
      Mover &a = all[i], &b = all[j];
      const float radii = distanceToKeep(a, b);
      Vector2 between = b.at - a.at;
      const float square = dot(between, between);
      if (square >= radii * radii) continue;
      const float apart = std::sqrt(square);
      // If several walkers are at the same point, push each in another direction.
      between = apart > 1e-3f ? between / apart : rotated({1, 0}, 2.4f * j);
      const bool aMoves = mustMakeWayFor(*a.walker, *b.walker), bMoves = mustMakeWayFor(*b.walker, *a.walker);
      const Vector2 push = between * ((radii - apart) * (aMoves && bMoves ? 0.35f : 0.7f));
      if (aMoves) a.at -= push;
      if (bMoves) b.at += push;
      moved |= aMoves || bMoves;
    }
  }
  return moved;
}
}  // namespace

void Walker::planPath(const WalkGrid& grid, Vector2 from, Vector2 to) {
  // `last` is where the path's last section begins. If a straight way leads from there to the new
  // destination, move only the path's end: that is faster than planning a new path.
  const Vector2 last = m_corners.size() > 1 ? m_corners[m_corners.size() - 2] : from;
  if (m_planned && !m_corners.empty() && grid.isLineWalkable(last, to)) {
    m_corners.back() = to;
  } else {
    grid.path(from, to, m_corners);
  }
  m_planned = to;
}

// Returns the velocity that leads along the walker's path; 0 if it should stand.
Vector2 Walker::wantedVelocity(const WalkGrid& grid, Vector2 from) {
  if (!destination) {
    m_corners.clear();
    m_planned.reset();
    return {};
  }
  if (stopped) return {};
  if (const Vector2 to{destination->x, destination->z}; m_planned != to) planPath(grid, from, to);
  while (m_corners.size() > 1 && grid.isLineWalkable(from, m_corners[1])) m_corners.erase(m_corners.begin());
  if (m_corners.empty()) return {};
  // The straight way can be blocked, for example because others have pushed the walker off its path.
  if (!grid.isLineWalkable(from, m_corners[0])) {
    std::vector<Vector2> back;
    grid.path(from, m_corners[0], back);
    m_corners.insert(m_corners.begin(), back.begin(), back.empty() ? back.end() : back.end() - 1);
  }
  const float left = remainingDistance() - stoppingDistance;
  if (left < 0.02f) return {};
  return normalised(m_corners[0] - from) * std::min(speed, std::sqrt(2 * acceleration * left));
}

// A walker that is blocked for one second stops avoiding others for the next second. `wished`, `made`: metres
// that it wanted to walk, and has walked.
void Walker::countBlockedTime(float wished, float made, float time) {
  if (m_blockedTime < 0) {
    m_blockedTime = std::min(0.0f, m_blockedTime + time);
  } else if (made < 0.3f * wished) {
    m_blockedTime += time;
    if (m_blockedTime > 1) m_blockedTime = -1;
  } else {
    m_blockedTime = std::max(0.0f, m_blockedTime - time);
  }
}

void Navigation::update() {
  if (m_grid.empty() || m_walkers.empty()) return;
  const double delta = clock().delta;
  const int parts = std::max(1, static_cast<int>(std::ceil(delta / longestStep - 1e-6)));
  for (int i = 0; i < parts; ++i) moveWalkers(static_cast<float>(delta / parts));
}

void Navigation::moveWalkers(float time) {
  std::vector<Mover> all;
  for (Walker* walker : m_walkers) {
    const Vector3 place = walker->object().position();
    const auto at = m_grid.nearest({place.x, place.z}, 1);
    if (!at) {
      walker->velocity = {};
      continue;
    }
    all.push_back({.walker = walker,
                   .start = *at,
                   .at = *at,
                   .velocity = {walker->velocity.x, walker->velocity.z},
                   .wanted = walker->wantedVelocity(m_grid, *at),
                   .pace = length(Vector2{walker->velocity.x, walker->velocity.z}),
                   .radius = walker->radius,
                   .pushes = walker->m_blockedTime < 0});
  }
  std::vector<Vector2> chosen;
  for (const Mover& mover : all) chosen.push_back(chooseVelocity(m_grid, mover, all));
  for (size_t i = 0; i < all.size(); ++i) {
    all[i].velocity = limitedTowards(all[i].velocity, chosen[i], all[i].walker->acceleration * time);
    all[i].at += all[i].velocity * time;
  }
  for (int round = 0; round < 3 && separateOverlapping(all); ++round) {
  }
  for (const Mover& mover : all) {
    Walker& walker = *mover.walker;
    SceneObject& object = walker.object();
    const Vector2 at = m_grid.nearest(mover.at, 10).value_or(mover.at);
    object.setPosition({at.x, object.position().y, at.y});
    walker.velocity = {mover.velocity.x, 0, mover.velocity.y};
    walker.countBlockedTime(length(mover.wanted) * time, distance(mover.start, at), time);
    if (mover.wanted == Vector2{}) continue;
    // A walker that moves more than 60 degrees (cosine 0.5) off its path counts as making room, not as going
    // ahead.
    constexpr float ahead = 0.5f;
    const bool goesAhead = dot(normalised(mover.velocity), normalised(mover.wanted)) > ahead;
    // Turn a walker to where it moves. If it only makes room for others, turn it to where it wants to go.
    const Vector2 way = goesAhead ? mover.velocity : mover.wanted;
    const Quaternion facing = Quaternion::looking({way.x, 0, way.y});
    const float turn = angleBetween(object.rotation(), facing);
    if (turn > 0.01f) object.setRotation(slerp(object.rotation(), facing, walker.turningSpeed * time / turn));
  }
}
