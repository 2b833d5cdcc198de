#include "engine/space/walk_grid.h"

#include <algorithm>
#include <limits>
#include <queue>
#include <stdexcept>

#include "engine/fields/numbers.h"

namespace {
constexpr uint16_t anyIsland = 0;
constexpr float closeEnough = 0.5f;  // metres; a path that ends this near to its destination is complete
constexpr float diagonal = 1.41421356f;
}  // namespace

const std::array<WalkGrid::Square, 4> WalkGrid::straight{{{1, 0}, {-1, 0}, {0, 1}, {0, -1}}};

bool Footprint::covers(Vector2 point) const {
  const Vector2 away = point - centre;
  const float x = std::max(0.0f, std::abs(dot(away, right)) - halfSize.x);
  const float y = std::max(0.0f, std::abs(dot(away, {-right.y, right.x})) - halfSize.y);
  return x * x + y * y <= margin * margin;
}

Rect Footprint::bounds() const {
  const float x = std::abs(right.x) * halfSize.x + std::abs(right.y) * halfSize.y + margin;
  const float y = std::abs(right.y) * halfSize.x + std::abs(right.x) * halfSize.y + margin;
  return {centre.x - x, centre.y - y, 2 * x, 2 * y};
}

WalkGrid::Square WalkGrid::squareAt(Vector2 point) const {
  // Column and row of the square. `whole` limits them: very large numbers would not fit into an int.
  const Vector2 p = (point - m_corner) / square;
  const auto whole = [](float f) { return static_cast<int>(std::floor(std::clamp(f, -1e6f, 1e6f))); };
  return {whole(p.x), whole(p.y)};
}
Vector2 WalkGrid::middleOf(Square s) const { return m_corner + Vector2{s.x + 0.5f, s.y + 0.5f} * square; }
uint16_t WalkGrid::islandAt(Square s) const {
  return s.x >= 0 && s.y >= 0 && s.x < m_width && s.y < m_height ? m_island[indexOf(s)] : 0;
}

template <class F>
void WalkGrid::mark(const Footprint& print, F&& f) {
  const Rect area = print.bounds();
  const Square low = squareAt({area.x, area.y}), high = squareAt({area.x + area.width, area.y + area.height});
  for (int y = std::max(0, low.y); y <= std::min(high.y, m_height - 1); ++y) {
    for (int x = std::max(0, low.x); x <= std::min(high.x, m_width - 1); ++x) {
      if (print.covers(middleOf({x, y}))) f(m_island[indexOf({x, y})]);
    }
  }
}

void WalkGrid::build(const std::vector<Footprint>& ground, const std::vector<Footprint>& blocked) {
  *this = {};
  if (ground.empty()) return;
  Vector2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
  for (auto& print : ground) {
    const Rect area = print.bounds();
    low = {std::min(low.x, area.x), std::min(low.y, area.y)};
    high = {std::max(high.x, area.x + area.width), std::max(high.y, area.y + area.height)};
  }
  const Vector2 size = (high - low) / square;
  if (size.x * size.y > 1e7f || std::max(size.x, size.y) > 3e4f)
    throw std::runtime_error("the ground is too large to find paths on it: " + numberText(high.x - low.x) +
                             " by " + numberText(high.y - low.y) + " metres");
  m_corner = low;
  m_width = static_cast<int>(std::ceil(size.x));
  m_height = static_cast<int>(std::ceil(size.y));
  m_island.assign(size_t(m_width) * m_height, 0);
  m_visits.resize(m_island.size());
  for (auto& print : ground) mark(print, [](uint16_t& s) { s = std::numeric_limits<uint16_t>::max(); });
  for (auto& print : blocked) mark(print, [](uint16_t& s) { s = 0; });
  findIslands();
  computeStraightRuns();
}

void WalkGrid::findIslands() {
  constexpr uint16_t unknown = std::numeric_limits<uint16_t>::max();
  uint16_t island = 0;
  std::vector<int> open;
  for (int first = 0; first < static_cast<int>(m_island.size()); ++first) {
    if (m_island[first] != unknown) continue;
    if (island + 1 == unknown) {  // all numbers for separate areas are used: this area counts as not walkable
      m_island[first] = 0;
      continue;
    }
    m_island[first] = ++island;
    open.push_back(first);
    while (!open.empty()) {
      const int at = open.back();
      open.pop_back();
      const auto spread = [&](bool inside, int next) {
        if (!inside || m_island[next] != unknown) return;
        m_island[next] = island;
        open.push_back(next);
      };
      const int x = at % m_width;
      spread(x > 0, at - 1);
      spread(x + 1 < m_width, at + 1);
      spread(at >= m_width, at - m_width);
      spread(at + m_width < static_cast<int>(m_island.size()), at + m_width);
    }
  }
}

std::optional<Vector2> WalkGrid::nearest(Vector2 point, float within) const {
  return nearestOn(anyIsland, point, within);
}

// Returns the nearest point on an island (connected walkable squares); none if it is farther away than
// `within`.
std::optional<Vector2> WalkGrid::nearestOn(uint16_t island, Vector2 point, float within) const {
  const Square middle = squareAt(point);
  const auto fits = [&](Square s) { return island == anyIsland ? islandAt(s) != 0 : islandAt(s) == island; };
  if (fits(middle)) return point;
  std::optional<Vector2> best;
  float bestDistance = within;
  const auto look = [&](int x, int y) {
    if (!fits({x, y})) return;
    constexpr float inside = square / 2 - 1e-3f;
    const Vector2 m = middleOf({x, y});
    const Vector2 edge{std::clamp(point.x, m.x - inside, m.x + inside),
                       std::clamp(point.y, m.y - inside, m.y + inside)};
    if (const float d = distance(point, edge); d <= bestDistance && (!best || d < bestDistance)) {
      best = edge;
      bestDistance = d;
    }
  };
  const int last = std::max({middle.x, m_width - middle.x, middle.y, m_height - middle.y});
  const int first = std::max({1, -middle.x, middle.x - m_width, -middle.y, middle.y - m_height});
  for (int ring = first; ring <= last && (ring - 1) * square <= bestDistance; ++ring) {
    for (int x = std::max(0, middle.x - ring); x <= std::min(m_width - 1, middle.x + ring); ++x) {
      look(x, middle.y - ring);
      look(x, middle.y + ring);
    }
    for (int y = std::max(0, middle.y + 1 - ring); y < std::min(m_height, middle.y + ring); ++y) {
      look(middle.x - ring, y);
      look(middle.x + ring, y);
    }
  }
  return best;
}

bool WalkGrid::isLineWalkable(Vector2 from, Vector2 to) const {
  Square at = squareAt(from);
  const Square end = squareAt(to);
  if (!islandAt(at)) return false;
  const Vector2 start = (from - m_corner) / square, way = (to - from) / square;
  const int stepX = way.x > 0 ? 1 : -1, stepY = way.y > 0 ? 1 : -1;
  constexpr float never = std::numeric_limits<float>::infinity();
  // How much of the line lies in one column (`betweenX`) or row (`betweenY`) of squares, as a share of its
  // length.
  const float betweenX = way.x != 0 ? std::abs(1 / way.x) : never,
              betweenY = way.y != 0 ? std::abs(1 / way.y) : never;
  // Where the line next enters another column (`nextX`) or row (`nextY`) of squares, as a share of the line's
  // length.
  float nextX = way.x != 0 ? (at.x + (stepX > 0) - start.x) / way.x : never;
  float nextY = way.y != 0 ? (at.y + (stepY > 0) - start.y) / way.y : never;
  for (int left = std::abs(end.x - at.x) + std::abs(end.y - at.y); left > 0; --left) {
    // Where the line passes exactly through a corner, the squares on both sides must be walkable, too.
    if (std::abs(nextX - nextY) < 1e-6f) {
      if (!islandAt({at.x + stepX, at.y}) || !islandAt({at.x, at.y + stepY})) return false;
    }
    if (at.y == end.y || (at.x != end.x && nextX < nextY)) {
      at.x += stepX;
      nextX += betweenX;
    } else {
      at.y += stepY;
      nextY += betweenY;
    }
    if (!islandAt(at)) return false;
  }
  return true;
}

PathState WalkGrid::path(Vector2 from, Vector2 to, std::vector<Vector2>& corners) const {
  corners.clear();
  const auto start = nearest(from, 2 * closeEnough);
  if (!start) return PathState::None;
  const uint16_t island = islandAt(squareAt(*start));
  const auto end = nearestOn(island, to, std::numeric_limits<float>::max());
  const PathState state = distance(*end, to) <= closeEnough ? PathState::Complete : PathState::Partial;
  if (isLineWalkable(*start, *end)) {
    corners.push_back(*end);
    return state;
  }
  std::vector<Square> way;
  findShortestPathOnIsland(squareAt(*start), squareAt(*end), way);
  // Leave out needless corners: from each corner, go straight to the last square that is in sight.
  Vector2 corner = *start;
  for (size_t i = 0; i < way.size();) {
    size_t seen = i;
    while (seen + 1 < way.size() && isLineWalkable(corner, middleOf(way[seen + 1]))) ++seen;
    corner = middleOf(way[seen]);
    corners.push_back(corner);
    i = seen + 1;
  }
  if (corners.size() > 1 && isLineWalkable(corners[corners.size() - 2], *end)) corners.pop_back();
  corners.push_back(*end);
  return state;
}

// Stores for each square and direction the steps to the next possible turn; negative: the steps up to a wall.
void WalkGrid::computeStraightRuns() {
  const auto free = [&](Square s) { return islandAt(s) != 0; };
  for (size_t way = 0; way < straight.size(); ++way) {
    const Square step = straight[way], side{step.y, step.x};
    auto& runs = m_runs[way];
    runs.assign(m_island.size(), 0);
    const auto look = [&](Square at) {
      const Square next{at.x + step.x, at.y + step.y};
      if (!free(next)) return;
      // A path may have to turn where an obstacle beside it ends.
      const bool opens =
          (free({next.x + side.x, next.y + side.y}) && !free({at.x + side.x, at.y + side.y})) ||
          (free({next.x - side.x, next.y - side.y}) && !free({at.x - side.x, at.y - side.y}));
      const int16_t further = runs[indexOf(next)];
      runs[indexOf(at)] = opens ? 1 : further > 0 ? further + 1 : further - 1;
    };
    // The result for a square depends on its neighbour in the direction `step`, so compute that neighbour
    // first.
    const bool backwards = step.x + step.y > 0;
    for (int i = 0; i < static_cast<int>(m_island.size()); ++i) {
      const int at = backwards ? static_cast<int>(m_island.size()) - 1 - i : i;
      look({at % m_width, at / m_width});
    }
  }
}

// Returns the next square in this direction where the path may turn, or `goal`; none if a wall comes first.
std::optional<WalkGrid::Square> WalkGrid::nextTurnOrGoal(Square at, Square step, Square goal) const {
  if (!step.x || !step.y) {
    const size_t way = step.x ? (step.x > 0 ? 0 : 1) : (step.y > 0 ? 2 : 3);
    const int run = m_runs[way][indexOf(at)];
    const int toGoal = (goal.x - at.x) * step.x + (goal.y - at.y) * step.y;
    const bool inLine = step.x ? goal.y == at.y : goal.x == at.x;
    if (inLine && toGoal > 0 && toGoal <= std::abs(run)) return goal;
    if (run > 0) return Square{at.x + run * step.x, at.y + run * step.y};
    return {};
  }
  // A diagonal step is only possible if the two squares beside it are free.
  while (islandAt({at.x + step.x, at.y}) && islandAt({at.x, at.y + step.y})) {
    at = {at.x + step.x, at.y + step.y};
    if (!islandAt(at)) return {};
    if (at == goal || nextTurnOrGoal(at, {step.x, 0}, goal) || nextTurnOrGoal(at, {0, step.y}, goal))
      return at;
  }
  return {};
}

// Finds the shortest path with A*. It jumps from turn to turn (jump point search), and so looks at few
// squares.
void WalkGrid::findShortestPathOnIsland(Square from, Square to, std::vector<Square>& way) const {
  struct Open {
    float total;
    int at;
    bool operator<(const Open& o) const { return total != o.total ? total > o.total : at > o.at; }
  };
  const auto steps = [](Square a, Square b) {
    const int x = std::abs(a.x - b.x), y = std::abs(a.y - b.y);
    return std::max(x, y) + (diagonal - 1) * std::min(x, y);
  };
  const auto squareOf = [&](int index) { return Square{index % m_width, index / m_width}; };
  const auto direction = [](Square a, Square b) {
    return Square{(b.x > a.x) - (b.x < a.x), (b.y > a.y) - (b.y < a.y)};
  };
  ++m_search;
  std::priority_queue<Open> open;
  m_visits[indexOf(from)] = {m_search, 0, -1};
  open.push({steps(from, to), indexOf(from)});
  while (!open.empty()) {
    const auto [total, index] = open.top();
    open.pop();
    const Square here = squareOf(index);
    const Visit visit = m_visits[index];
    // Skip this entry of the queue if a shorter path to its square has been found since.
    if (total > visit.cost + steps(here, to) + 1e-3f) continue;
    if (here == to) break;
    const Square came = visit.from < 0 ? Square{0, 0} : direction(squareOf(visit.from), here);
    for (int y = -1; y <= 1; ++y) {
      for (int x = -1; x <= 1; ++x) {
        // Do not search backwards or, after a diagonal step, sideways: a shorter path leads there.
        if ((!x && !y) || x * came.x + y * came.y < 0 || (came.x && came.y && x * came.x + y * came.y == 0))
          continue;
        const auto next = nextTurnOrGoal(here, {x, y}, to);
        if (!next) continue;
        const float cost = visit.cost + steps(here, *next);
        Visit& known = m_visits[indexOf(*next)];
        if (known.search == m_search && known.cost <= cost) continue;
        known = {m_search, cost, index};
        open.push({cost + steps(*next, to), indexOf(*next)});
      }
    }
  }
  for (Square at = to; at != from;) {
    const Square turn = squareOf(m_visits[indexOf(at)].from), back = direction(at, turn);
    for (; at != turn; at = {at.x + back.x, at.y + back.y}) way.push_back(at);
  }
  std::ranges::reverse(way);
}
