#pragma once
#include <array>
#include <cstdint>
#include <optional>
#include <vector>

#include "engine/scene/vector.h"

// A rectangle on the ground, perhaps turned, and all that lies within `round` of it: a house, a lamp post, a
// road.
struct Footprint {
  Vector2 centre, halfSize;
  Vector2 right{1, 0};
  float round = 0;

  bool covers(Vector2 point) const;
  Rect bounds() const;
};

enum class PathState { None, Partial, Complete };

// The ground seen from above, x east and y north, in small squares that can be walked on or not.
class WalkGrid {
 public:
  static constexpr float square = 0.5f;

  void build(const std::vector<Footprint>& ground, const std::vector<Footprint>& blocked);
  bool empty() const { return m_island.empty(); }

  bool walkable(Vector2 point) const { return islandAt(squareAt(point)) != 0; }
  std::optional<Vector2> nearest(Vector2 point, float within) const;
  bool clear(Vector2 from, Vector2 to) const;  // whether a straight walk stays on the ground

  // The corners of the way, its end included. One that cannot be reached has a way to the nearest place that
  // can.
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
  void findRuns();
  std::optional<Vector2> nearestOn(uint16_t island, Vector2 point, float within) const;
  std::optional<Square> jump(Square at, Square step, Square goal) const;
  void search(Square from, Square to,
              std::vector<Square>& way) const;  // without the first; both of one island

  Vector2 m_corner;
  int m_width = 0, m_height = 0;
  std::vector<uint16_t> m_island;  // 0: not walkable; squares of one number are connected

  static const std::array<Square, 4> straight;
  std::array<std::vector<int16_t>, 4> m_runs;

  // What a search knows of a square, if it is of this search.
  struct Visit {
    uint32_t search = 0;
    float cost = 0;
    int from = -1;
  };
  mutable std::vector<Visit> m_visits;
  mutable uint32_t m_search = 0;
};
