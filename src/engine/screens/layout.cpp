#include "engine/screens/layout.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "engine/screens/node.h"
#include "engine/screens/rect.h"
#include "engine/screens/set_if_different.h"

DEFINE_COMPONENT(LayoutElement)
DEFINE_COMPONENT(Row)
DEFINE_COMPONENT(Column)
DEFINE_COMPONENT(Grid)

namespace {
// The anchors and offsets of a rectangle along one axis.
struct Span {
  float &anchorMin, &anchorMax, &offsetMin, &offsetMax;
  Span(RectTransform& r, Axis axis)
      : anchorMin(along(r.anchorMin, axis)),
        anchorMax(along(r.anchorMax, axis)),
        offsetMin(along(r.offsetMin, axis)),
        offsetMax(along(r.offsetMax, axis)) {}
  bool stretches() const { return anchorMin != anchorMax; }
  float sizeBeyondAnchors() const { return offsetMax - offsetMin; }
};

bool hasOwnSize(SceneObject& object, Axis axis) {
  return !object.rect->grows && !Span(*object.rect, axis).stretches();
}

// Returns the size that the object had before a row, column or grid changed it.
float ownSize(SceneObject& object, Axis axis) {
  ScreenNode& node = nodeOf(object);
  const float now = Span(*object.rect, axis).sizeBeyondAnchors();
  if (now != along(node.given, axis)) along(node.own, axis) = now;
  return along(node.own, axis);
}

// Whether a row, column or grid places this child.
bool isCell(const SceneObject& child) { return child.isSwitchedOn() && child.rect && !child.rect->free; }

// Returns an empty list. All calls clear and return the same list, which saves allocations.
std::vector<double>& sharedEmptyList() {
  static std::vector<double> facts;
  facts.clear();
  return facts;
}

float shareOf(Align align) { return static_cast<float>(align) / 2; }
}  // namespace

SizeRequest sizeRequestOf(SceneObject& object, Axis axis) {
  ScreenNode& node = nodeOf(object);
  node.updatePartList();
  SizeRequest found{0, 0, 0};
  // The ranks of the minimum, preferred and flexible size found so far; -1: none yet. A size with a higher
  // rank wins.
  int ranks[] = {-1, -1, -1};
  const auto hear = [](float& to, int& rank, float wish, int priority) {
    if (wish < 0 || priority < rank) return;
    to = priority > rank ? wish : std::max(to, wish);
    rank = priority;
  };
  for (ScreenPart* part : node.parts) {
    if (!part->isEnabled()) continue;
    const SizeRequest wish = part->sizeRequest(axis);
    // Priorities 0 and 1 become ranks 0 and 2: the object's own size, with rank 1, comes between them.
    const int rank = 2 * wish.priority;
    hear(found.minimum, ranks[0], wish.minimum, rank);
    hear(found.preferred, ranks[1], wish.preferred, rank);
    hear(found.flexible, ranks[2], wish.flexible, rank);
    if (wish.most > 0) found.most = found.most > 0 ? std::min(found.most, wish.most) : wish.most;
  }
  if (hasOwnSize(object, axis)) {
    const float own = ownSize(object, axis);
    hear(found.minimum, ranks[0], own, 1);
    hear(found.preferred, ranks[1], own, 1);
  } else if (ranks[1] < 0 && ranks[0] < 0 && ranks[2] < 0) {
    found.flexible = 1;  // no component asks for a size, so the object takes the space that is left
  }
  if (found.most > 0) found.preferred = std::min(found.preferred, found.most);
  found.preferred = std::max(found.preferred, found.minimum);
  return found;
}

SizeRequest LayoutElement::sizeRequest(Axis axis) {
  if (axis == Axis::Across) return {minWidth, preferredWidth, flexibleWidth, maxWidth, priority};
  return {minHeight, preferredHeight, flexibleHeight, maxHeight, priority};
}

void LayoutGroup::enabled() {
  for (auto& facts : m_facts) facts.clear();
}

std::vector<SceneObject*> LayoutGroup::cells() const {
  std::vector<SceneObject*> cells;
  cells.reserve(object().children().size());
  for (auto& child : object().children()) {
    if (isCell(*child)) cells.push_back(child.get());
  }
  return cells;
}

float LayoutGroup::padding(Axis axis) const {
  return axis == Axis::Across ? pad.left + pad.right : pad.top + pad.bottom;
}

bool LayoutGroup::hasArrangementChanged(Axis axis, std::vector<double>& facts) {
  facts.insert(facts.end(), {gap, pad.left, pad.top, pad.right, pad.bottom});
  return setIfDifferent(m_facts[static_cast<int>(axis)], facts);
}

void LayoutGroup::placeChild(SceneObject& child, Axis axis, float fromLeftOrTop, float length) const {
  const float room = along(size(), axis);
  const float from = axis == Axis::Up ? room - fromLeftOrTop - length : fromLeftOrTop;
  const Span s(*child.rect, axis);
  ownSize(child, axis);  // stores the child's own size before it is changed
  s.offsetMin = from - s.anchorMin * room;
  s.offsetMax = from + length - s.anchorMax * room;
  along(nodeOf(child).given, axis) = s.sizeBeyondAnchors();
}

SizeRequest LineGroup::sizeRequest(Axis axis) {
  SizeRequest sum{0, 0, 0};
  int count = 0;
  for (auto& child : object().children()) {
    if (!isCell(*child)) continue;
    ++count;
    const SizeRequest one = sizeRequestOf(*child, axis);
    if (axis == m_main) {
      sum.minimum += one.minimum;
      sum.preferred += one.preferred;
      sum.flexible += one.flexible;
    } else {
      sum.minimum = std::max(sum.minimum, one.minimum);
      sum.preferred = std::max(sum.preferred, one.preferred);
      sum.flexible = std::max(sum.flexible, one.flexible);
    }
  }
  const float rest = padding(axis) + (axis == m_main && count > 0 ? gap * static_cast<float>(count - 1) : 0);
  sum.minimum += rest;
  sum.preferred += rest;
  return sum;
}

void LineGroup::arrange(Axis axis) {
  if (axis == m_main)
    arrangeAlong(cells());
  else
    arrangeAcross(cells());
}

void LineGroup::arrangeAlong(const std::vector<SceneObject*>& all) {
  const float whole = along(size(), m_main);
  float room = whole - padding(m_main);
  if (!all.empty()) room -= gap * static_cast<float>(all.size() - 1);
  std::vector<SizeRequest> wishes;
  wishes.reserve(all.size());
  std::vector<double>& facts = sharedEmptyList();
  facts.insert(facts.end(), {whole, static_cast<double>(align)});
  SizeRequest sum{0, 0, 0};
  for (SceneObject* cell : all) {
    const SizeRequest& one = wishes.emplace_back(sizeRequestOf(*cell, m_main));
    sum.minimum += one.minimum;
    sum.preferred += one.preferred;
    sum.flexible += one.flexible;
    facts.insert(facts.end(),
                 {static_cast<double>(nodeOf(*cell).number), one.minimum, one.preferred, one.flexible});
  }
  if (!hasArrangementChanged(m_main, facts)) return;

  // How much all cells together can shrink if there is too little space.
  const float slack = sum.preferred - sum.minimum;
  const float shrink = slack > 0 ? std::clamp((room - sum.minimum) / slack, 0.0f, 1.0f) : 1;
  const float left = std::max(0.0f, room - sum.preferred);
  float at = m_main == Axis::Across ? pad.left : pad.top;
  if (sum.flexible <= 0) at += (room - (sum.minimum + slack * shrink)) * shareOf(align);
  for (size_t i = 0; i < all.size(); ++i) {
    float length = std::lerp(wishes[i].minimum, wishes[i].preferred, shrink);
    if (sum.flexible > 0) length += left * wishes[i].flexible / std::max(sum.flexible, 1.0f);
    placeChild(*all[i], m_main, at, length);
    at += length + gap;
  }
}

void LineGroup::arrangeAcross(const std::vector<SceneObject*>& all) {
  const Axis axis = m_main == Axis::Across ? Axis::Up : Axis::Across;
  const float whole = along(size(), axis), room = whole - padding(axis);
  std::vector<float> lengths;
  lengths.reserve(all.size());
  std::vector<double>& facts = sharedEmptyList();
  facts.insert(facts.end(), {whole, static_cast<double>(across)});
  for (SceneObject* cell : all) {
    const Span s(*cell->rect, axis);
    float length =
        s.stretches() ? std::min(whole + s.sizeBeyondAnchors(), room) : sizeRequestOf(*cell, axis).preferred;
    if (cell->rect->grows) length = std::min(length, room);
    lengths.push_back(length);
    facts.insert(facts.end(), {static_cast<double>(nodeOf(*cell).number), length});
  }
  if (!hasArrangementChanged(axis, facts)) return;
  const float first = axis == Axis::Across ? pad.left : pad.top;
  for (size_t i = 0; i < all.size(); ++i)
    placeChild(*all[i], axis, first + (room - lengths[i]) * shareOf(across), lengths[i]);
}

int Grid::columnsIn(float width) const {
  if (columns > 0) return columns;
  const auto all = cells();
  const float one = cell.x > 0 ? cell.x : all.empty() ? 0 : sizeRequestOf(*all[0], Axis::Across).preferred;
  return one > 0 ? std::max(1, static_cast<int>((width - padding(Axis::Across) + gap) / (one + gap) + 1e-3f))
                 : 1;
}

Vector2 Grid::sizeOfCell(SceneObject& object) const {
  const float width = cell.x > 0 ? cell.x : sizeRequestOf(object, Axis::Across).preferred;
  if (cell.y >= 0) return {width, cell.y > 0 ? cell.y : sizeRequestOf(object, Axis::Up).preferred};
  const float between = rowGap < 0 ? gap : rowGap;
  const int across = columnsIn(size().x), rows = (static_cast<int>(cells().size()) + across - 1) / across;
  return {width, (size().y - padding(Axis::Up) + between) / static_cast<float>(std::max(rows, 1)) - between};
}

std::vector<float> Grid::rowHeights(const std::vector<SceneObject*>& all, int across) const {
  std::vector<float> heights((all.size() + across - 1) / across);
  for (size_t i = 0; i < all.size(); ++i) {
    heights[i / across] = std::max(heights[i / across], sizeOfCell(*all[i]).y);
  }
  return heights;
}

SizeRequest Grid::sizeRequest(Axis axis) {
  const auto all = cells();
  const int across = columnsIn(size().x);
  float length = padding(axis);
  if (axis == Axis::Across) {
    float widest = 0;
    for (SceneObject* one : all) widest = std::max(widest, sizeOfCell(*one).x);
    const auto count = static_cast<float>(std::min<size_t>(columns > 0 ? columns : all.size(), all.size()));
    if (count > 0) length += count * (widest + gap) - gap;
  } else {
    const auto heights = rowHeights(all, across);
    length = std::accumulate(heights.begin(), heights.end(), length);
    if (!heights.empty()) length += (rowGap < 0 ? gap : rowGap) * static_cast<float>(heights.size() - 1);
  }
  return {length, length, 0};
}

void Grid::arrange(Axis axis) {
  const auto all = cells();
  const float whole = along(size(), axis);
  const int across = columnsIn(size().x);
  std::vector<Vector2> sizes;
  sizes.reserve(all.size());
  std::vector<double>& facts = sharedEmptyList();
  facts.insert(facts.end(), {whole, static_cast<double>(across), rowGap});
  for (SceneObject* one : all) {
    const Vector2 own = sizes.emplace_back(sizeOfCell(*one));
    facts.insert(facts.end(), {static_cast<double>(nodeOf(*one).number), own.x, own.y});
  }
  if (!hasArrangementChanged(axis, facts)) return;

  const auto heights = rowHeights(all, across);
  float top = pad.top;
  for (size_t first = 0, row = 0; first < all.size(); first += across, ++row) {
    const size_t end = std::min(first + across, all.size());
    if (axis == Axis::Up) {
      for (size_t i = first; i < end; ++i) {
        placeChild(*all[i], axis, top + (heights[row] - sizes[i].y) / 2, sizes[i].y);
      }
      top += heights[row] + (rowGap < 0 ? gap : rowGap);
      continue;
    }
    // The width of the first row. The first row is centred, and all other rows begin at its left edge.
    float length = -gap;
    for (size_t i = 0; i < std::min<size_t>(across, all.size()); ++i) length += sizes[i].x + gap;
    float at = pad.left + (whole - padding(axis) - length) / 2;
    for (size_t i = first; i < end; ++i) {
      placeChild(*all[i], axis, at, sizes[i].x);
      at += sizes[i].x + gap;
    }
  }
}
