#pragma once
#include <array>
#include <cstdint>
#include <optional>
#include <vector>

#include "engine/scene/vector.h"

// The ground that something covers, such as a house: a rectangle at any angle, with a margin around it.
struct Footprint {
  Vector2 centre, halfSize;
  Vector2 right{1, 0};
  float margin = 0;  // width of the rounded margin around the rectangle

  bool covers(Vector2 point) const;
  Rect bounds() const;
};

// Partial: the path ends at the reachable point nearest to the goal. None: there is no walkable ground near
// the start.
enum class PathState { None, Partial, Complete };

// A map of the ground: small squares that can be walked on or not. x leads east, y north.
class WalkGrid {
 public:
  static constexpr float square = 0.5f;

  void build(const std::vector<Footprint>& ground, const std::vector<Footprint>& blocked);
  bool empty() const { return m_island.empty(); }

  bool walkable(Vector2 point) const { return islandAt(squareAt(point)) != 0; }
  std::optional<Vector2> nearest(Vector2 point, float within) const;
  // Whether the straight line between the two points leads only over walkable ground.
  bool isLineWalkable(Vector2 from, Vector2 to) const;

  // Fills `corners` with the points where the path turns, and its end.
  PathState path(Vector2 from, Vector2 to, std::vector<Vector2>& corners) const;

 private:
  struct Square {
    int x, y;
    bool operator==(const Square&) const = default;
  };
  Square squareAt(Vector2 point) const;
  Vector2 middleOf(Square) const;
  int indexOf(Square s) const { return s.y * m_width + s.x; }
  uint16_t islandAt(Square) const;
  template <class F>
  void mark(const Footprint&, F&& f);
  void findIslands();
  void computeStraightRuns();
  std::optional<Vector2> nearestOn(uint16_t island, Vector2 point, float within) const;
  std::optional<Square> nextTurnOrGoal(Square at, Square step, Square goal) const;
  // Fills `way` with the shortest path, without `from` but with `to`. Walkable squares must connect the two.
  void findShortestPathOnIsland(Square from, Square to, std::vector<Square>& way) const;

  Vector2 m_corner;
  int m_width = 0, m_height = 0;
  // For each square, the number of its island: squares with the same number are connected; 0: not walkable.
  std::vector<uint16_t> m_island;

  static const std::array<Square, 4> straight;
  std::array<std::vector<int16_t>, 4> m_runs;

  // What the search for a path has found out about a square. Valid only if `search` equals m_search:
  // otherwise, it comes from an earlier search.
  struct Visit {
    uint32_t search = 0;
    float cost = 0;
    int from = -1;
  };
  mutable std::vector<Visit> m_visits;
  mutable uint32_t m_search = 0;
};
