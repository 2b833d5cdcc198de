#include "engine/screens/draw_list.h"

#include <algorithm>
#include <tuple>
#include <utility>

namespace {
// Returns the first pixel whose centre lies at this position or behind it.
int16_t pixelFrom(float position) {
  constexpr float far = 30'000;
  const float centre = std::clamp(position, -far, far) - 0.5f;
  const int truncated = static_cast<int>(centre);  // faster than std::ceil()
  return static_cast<int16_t>(truncated + (centre > static_cast<float>(truncated)));
}

// Returns the smallest rectangle around both. Returns none if that would also cover what lies beside them.
std::optional<Rect> joined(const Rect& a, const Rect& b) {
  const float right = a.x + a.width, rightOfB = b.x + b.width, top = a.y + a.height, topOfB = b.y + b.height;
  const Rect both{std::min(a.x, b.x), std::min(a.y, b.y), std::max(right, rightOfB) - std::min(a.x, b.x),
                  std::max(top, topOfB) - std::min(a.y, b.y)};
  const float shared = std::max(std::min(right, rightOfB) - std::max(a.x, b.x), 0.f) *
                       std::max(std::min(top, topOfB) - std::max(a.y, b.y), 0.f);
  const float covered = a.width * a.height + b.width * b.height - shared;
  constexpr float rounding = 1.001f;
  return both.width * both.height <= covered * rounding ? std::optional(both) : std::nullopt;
}
}  // namespace

void DrawList::clear() {
  vertices.clear();
  parts.clear();
}

size_t DrawListWriter::numberOfLook(const NewQuads& quads) {
  const auto hasLook = [&](const DrawList::Part& look) {
    return std::tie(look.sheet, look.clip, look.plain, look.masked) ==
           std::tie(quads.sheet, quads.clip, quads.plain, quads.masked);
  };
  // Most quads have the same look as those before them.
  if (!m_runs.empty() && hasLook(m_looks[m_runs.back().look])) return m_runs.back().look;
  const auto known = std::ranges::find_if(m_looks, hasLook);
  const auto number = static_cast<size_t>(known - m_looks.begin());
  if (known == m_looks.end()) m_looks.push_back({quads.sheet, quads.clip, quads.plain, quads.masked});
  return number;
}

void DrawListWriter::add(const NewQuads& quads) {
  const size_t look = numberOfLook(quads);
  const Rect& added = quads.bounds;
  if (!m_runs.empty() && m_runs.back().look == look) {
    Run& last = m_runs.back();
    if (const auto both = joined(last.bounds, added)) {
      last.bounds = *both;
      last.quads += quads.count;
      return;
    }
  }
  if (!m_runs.empty()) placeLastRun();
  m_runs.push_back({.bounds = added, .quads = quads.count, .look = look});
}

// Puts the last run into the lowest layer in which it is drawn after all that it covers.
void DrawListWriter::placeLastRun() {
  Run& run = m_runs.back();
  const Rect& r = run.bounds;
  const int16_t left = pixelFrom(r.x), right = pixelFrom(r.x + r.width), bottom = pixelFrom(r.y),
                top = pixelFrom(r.y + r.height), look = static_cast<int16_t>(run.look);
  int16_t layer = 0;
  for (const Places& below : m_places) {
    if (below.highest <= bottom || top <= below.lowest) continue;
    for (size_t i = 0; i < Places::size; ++i) {
      // Compute all conditions first: after a branch, the compiler would no longer compare eight runs at
      // once.
      const bool across = std::max(left, below.left[i]) < std::min(right, below.right[i]),
                 up = std::max(bottom, below.bottom[i]) < std::min(top, below.top[i]);
      const auto above = static_cast<int16_t>(below.layer[i] + (below.look[i] != look));
      layer = std::max(layer, across && up ? above : int16_t{0});
    }
  }
  run.layer = static_cast<size_t>(layer);
  m_layers = std::max(m_layers, run.layer + 1);

  const size_t i = (m_runs.size() - 1) % Places::size;
  if (i == 0) m_places.push_back({.lowest = bottom, .highest = top});
  Places& places = m_places.back();
  places.lowest = std::min(places.lowest, bottom);
  places.highest = std::max(places.highest, top);
  places.left[i] = left;
  places.right[i] = right;
  places.bottom[i] = bottom;
  places.top[i] = top;
  places.look[i] = look;
  places.layer[i] = layer;
}

void DrawListWriter::arrange() {
  if (!m_runs.empty()) placeLastRun();
  const size_t looks = m_looks.size();
  m_groups.assign(m_layers * looks, 0);
  for (const Run& run : m_runs) groupOf(run) += run.quads;

  m_list.parts.clear();
  size_t quads = 0, last = looks;
  const auto draw = [&](size_t layer, size_t look) {
    size_t& group = m_groups[layer * looks + look];
    if (look != last) m_list.parts.push_back(m_looks[look]);
    m_list.parts.back().quads += group;
    quads += std::exchange(group, quads);
    last = look;
  };
  for (size_t layer = 0; layer < m_layers; ++layer) {
    const size_t* here = &m_groups[layer * looks];
    // Begin with the look that was drawn last, and end with one that the next layer has, too: they need no
    // draw calls of their own.
    const size_t first = last;
    size_t end = looks;
    for (size_t look = 0; look < looks && layer + 1 < m_layers; ++look) {
      if (look != first && here[look] && here[looks + look]) end = look;
    }
    if (first < looks && here[first]) draw(layer, first);
    for (size_t look = 0; look < looks; ++look) {
      if (here[look] && look != first && look != end) draw(layer, look);
    }
    if (end < looks) draw(layer, end);
  }
  m_list.vertices.resize(quads * 4);
}

ScreenVertex* DrawListWriter::nextVertices(size_t quads) {
  if (m_written == m_runs[m_next].quads) {
    ++m_next;
    m_written = 0;
  }
  m_written += quads;
  size_t& quad = groupOf(m_runs[m_next]);
  return &m_list.vertices[std::exchange(quad, quad + quads) * 4];
}
