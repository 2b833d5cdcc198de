#include "fight/dungeon/spawn_path.h"

#include <algorithm>

#include "data/world/district_definition.h"
#include "engine/system/random.h"

namespace GameLogic {
namespace {
bool liesBehind(Vector3 point, Vector3 from, CardinalDirectionType direction) {
  using enum CardinalDirectionType;
  switch (direction) {
    case North: return point.z < from.z;
    case East: return point.x < from.x;
    case South: return point.z > from.z;
    case West: return point.x > from.x;
    case MAX: break;
  }
  return false;
}
}  // namespace

int Spawnpoint::GetAvailableSpawnPointByIndex(int connectionIndex) const {
  for (const int next : ConnectedSpawnpoints) {
    if (next >= 0 && connectionIndex-- == 0) return next;
  }
  return -1;
}

int SpawnPath::step(const std::vector<Spawnpoint>& points, int current) {
  const Spawnpoint& from = points.at(size_t(current));
  std::vector<int> candidates;
  for (int i = 0, next = 0; (next = from.GetAvailableSpawnPointByIndex(i)) >= 0; ++i) {
    if (next == current || std::ranges::count(m_currentPath, next)) continue;
    if (!liesBehind(points[size_t(next)].WorldPt, from.WorldPt, PlayerMovementDirection))
      candidates.push_back(next);
  }
  if (candidates.empty()) return -1;
  m_state = LCGParkMiller(m_state);
  return candidates[m_state % candidates.size()];
}

// Goes on to unvisited neighbours, at most `steps` times. Returns the last point; -1 if `from` is a dead end.
int SpawnPath::goToUnvisitedPoint(const std::vector<Spawnpoint>& points, int from, int steps) {
  int at = from;
  for (int i = 0; i < steps; ++i) {
    const int next = step(points, at);
    if (next < 0) {
      if (i == 0) return -1;
      std::erase(m_currentPath, at);
      return at;
    }
    m_currentPath.push_back(at = next);
  }
  return at;
}

int SpawnPath::GetNextCharacterSpawnpointIndex(const std::vector<Spawnpoint>& points, int current,
                                               int spacing) {
  if (!std::ranges::count(m_currentPath, current)) m_currentPath.push_back(current);
  const int found = goToUnvisitedPoint(points, current, spacing + 1);
  if (found >= 0) return found;
  m_currentPath = {current};
  PlayerMovementDirection = opposite(PlayerMovementDirection);
  return goToUnvisitedPoint(points, current, spacing + 1);
}
}  // namespace GameLogic
