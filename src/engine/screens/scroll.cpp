#include "engine/screens/scroll.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/copy_object.h"
#include "engine/screens/canvas.h"
#include "engine/screens/gestures.h"
#include "engine/screens/rect.h"
#include "engine/screens/smart_text.h"

DEFINE_COMPONENT(ScrollRect)
DEFINE_COMPONENT(ScrollPages)
DEFINE_COMPONENT(ScrollList)
DEFINE_COMPONENT(EndlessScroll)

namespace {
// A list stops when it is slower than this, in design pixels per second (a phone is 1242 wide).
constexpr float slowest = 1;
constexpr float springBack = 12, glide = 6;

// Returns how far a list moves past its end when a finger pulls it by `beyond`: less and less, as on a rubber
// band.
float rubberBand(float beyond, float window) {
  return std::copysign((1 - 1 / (std::abs(beyond) * 0.55f / window + 1)) * window, beyond);
}
}  // namespace

float ScrollRect::overscroll(float offset, float range) const {
  return endless ? std::min(offset - begins, 0.0f) : offset - std::clamp(offset, 0.0f, std::max(range, 0.0f));
}

SceneObject* ScrollRect::content() const {
  const auto& children = object().children();
  return children.empty() ? nullptr : children.front().get();
}

Vector2 ScrollRect::maxOffset() const {
  const SceneObject* inner = content();
  if (!inner) return {};
  const Vector2 more = sizeOf(*inner) - size();
  return {std::max(more.x, 0.0f), std::max(more.y, 0.0f)};
}

Vector2 ScrollRect::offset() const {
  const SceneObject* inner = content();
  if (!inner || !inner->rect) return {};
  const Vector2 window = size();
  const Rect r = inner->rect->in(window);
  return {-r.x, r.y + r.height - window.y};
}

// A finger that holds the content moves it on from there.
void ScrollRect::setOffset(Vector2 to) {
  m_wanted += to - offset();
  moveBy(to - offset());
}

void ScrollRect::moveBy(Vector2 by) {
  SceneObject* inner = content();
  if (!inner || !inner->rect) return;
  const Vector2 shift{horizontal ? -by.x : 0, vertical ? by.y : 0};
  inner->rect->offsetMin += shift;
  inner->rect->offsetMax += shift;
}

Vector2 ScrollRect::position() const {
  const Vector2 far = maxOffset(), now = offset();
  return {far.x > 0 ? now.x / far.x : 0, far.y > 0 ? 1 - now.y / far.y : 1};
}
void ScrollRect::scrollToShare(Vector2 to) {
  const Vector2 far = maxOffset();
  setOffset({to.x * far.x, (1 - to.y) * far.y});
}

void ScrollRect::glideTo(Vector2 offset) {
  const Vector2 far = maxOffset();
  velocity = {};
  m_goal = offset - Vector2{overscroll(offset.x, far.x), overscroll(offset.y, far.y)};
}
void ScrollRect::stop() {
  velocity = m_moved = {};
  m_goal.reset();
}
bool ScrollRect::isMoving() const { return m_dragged || m_goal || velocity != Vector2{}; }

bool ScrollRect::isTooFastToTap() const {
  constexpr float fast = 1;  // centimetres per second; a tap on a faster list only stops it
  return draggable && !m_dragged && canvas() && m_pace * canvas()->scale() > fast * pixelsPerCentimetre();
}

void ScrollRect::entered(const Touch&) {
  if (!m_dragged && draggable) stop();
}

bool ScrollRect::dragBegan(const Touch& touch) {
  const Vector2 way = touch.at - touch.start;
  const bool along = horizontal && vertical ? true
                     : horizontal           ? std::abs(way.x) >= std::abs(way.y)
                                            : std::abs(way.y) >= std::abs(way.x);
  if (!draggable || !(horizontal || vertical) || !along) return false;
  m_dragged = true;
  m_wanted = offset();
  m_moved = {};
  stop();
  dragBegins();
  return true;
}

bool ScrollRect::dragged(const Touch& touch) {
  if (!m_dragged) return false;
  const Vector2 way = touch.moved / (canvas() ? canvas()->scale() : 1), far = maxOffset(), window = size();
  m_wanted += Vector2{-way.x, way.y};
  const auto held = [this](float wanted, float range, float window) {
    const float beyond = overscroll(wanted, range);
    return wanted - beyond + (springs && window > 0 ? rubberBand(beyond, window) : 0);
  };
  const Vector2 by = Vector2{held(m_wanted.x, far.x, window.x), held(m_wanted.y, far.y, window.y)} - offset();
  moveBy(by);
  m_moved += by;
  dragMoves(way);
  return true;
}

bool ScrollRect::dragEnded(const Touch&) {
  if (!std::exchange(m_dragged, false)) return false;
  dragEnds();
  return true;
}

// Scrolls when the mouse wheel is turned. A vertical wheel also scrolls horizontal lists.
bool ScrollRect::wheelTurned(const Touch& touch) {
  if (!draggable) return false;
  Vector2 way = touch.moved / (canvas() ? canvas()->scale() : 1);
  if (!vertical) way = {way.x - way.y, 0};
  glideTo(m_goal.value_or(offset()) + Vector2{-way.x, way.y});
  dragBegins();
  dragMoves(way);
  dragEnds();
  return true;
}

void ScrollRect::lateUpdate() {
  const auto dt = static_cast<float>(clock().unscaledDelta);
  if (dt <= 0) return;
  if (m_dragged || m_moved != Vector2{}) {  // a finger moves the content, or did in this frame
    velocity = lerp(velocity, std::exchange(m_moved, {}) / dt, std::min(10 * dt, 1.0f));
  } else if (m_goal) {
    const Vector2 rest = *m_goal - offset();
    const bool there = std::abs(horizontal ? rest.x : 0) + std::abs(vertical ? rest.y : 0) < 0.5f;
    moveBy(there ? rest : rest * std::min(glide * dt, 1.0f));
    if (there) m_goal.reset();
  } else {
    const Vector2 far = maxOffset(), now = offset();
    const auto run = [&](float& speed, float offset, float range) {
      const float beyond = overscroll(offset, range);
      if (beyond != 0) {  // beyond an end: spring back
        speed = 0;
        return std::abs(beyond) < 0.5f || !springs ? -beyond : -beyond * std::min(springBack * dt, 1.0f);
      }
      speed *= std::pow(slowing, dt);
      if (std::abs(speed) < slowest) speed = 0;
      return speed * dt;
    };
    moveBy({run(velocity.x, now.x, far.x), run(velocity.y, now.y, far.y)});
  }
  m_pace = distance(offset(), std::exchange(m_lastOffset, offset())) / dt;
  const Vector2 now = position();
  if (now == m_lastPosition) return;
  m_lastPosition = now;
  scrolled(now);
}

int ScrollPages::count() const {
  if (pages > 0) return pages;
  const auto scroll = object().findHere<ScrollRect>();
  const SceneObject* inner = scroll ? scroll->content() : nullptr;
  return inner ? static_cast<int>(inner->children().size()) : 0;
}

float ScrollPages::scrollPositionOf(int page) const {
  return count() > 1 ? static_cast<float>(page) / static_cast<float>(count() - 1) : 0;
}

void ScrollPages::enabled() {
  const auto scroll = object().findHere<ScrollRect>();
  if (!scroll) return;
  on(scroll->dragBegins, &ScrollPages::startMeasuringDrag);
  on(scroll->dragMoves, &ScrollPages::measureDrag);
  on(scroll->dragEnds, &ScrollPages::onDragEnds);
  turnTo(m_page);
}

void ScrollPages::turnTo(int page, bool atOnce) {
  const auto scroll = object().findHere<ScrollRect>();
  m_page = std::clamp(page, 0, std::max(count() - 1, 0));
  m_from = scroll->position().x;
  m_way = 0;
  scroll->stop();
  if (!atOnce) return;
  m_way = 1;
  scroll->scrollToShare({scrollPositionOf(m_page), scroll->position().y});
  reached(m_page);
}

void ScrollPages::update() {
  const auto scroll = object().findHere<ScrollRect>();
  if (m_way >= 1 || !scroll) return;
  m_way = std::min(m_way + static_cast<float>(clock().unscaledDelta) * speed, 1.0f);
  scroll->stop();
  scroll->scrollToShare({lerp(m_from, scrollPositionOf(m_page), m_way), scroll->position().y});
  if (m_way >= 1) reached(m_page);
}

void ScrollPages::startMeasuringDrag() { m_fastest = m_sum = 0; }
void ScrollPages::measureDrag(Vector2 by) {
  m_fastest = std::max(m_fastest, std::abs(by.x));
  m_sum += by.x;
}
void ScrollPages::onDragEnds() {
  const float now = object().findHere<ScrollRect>()->position().x;
  // While the pages turn by themselves, a swipe turns no other page.
  if (m_way < 1) {
    m_from = now;
    return;
  }
  const int nearest = static_cast<int>(std::lround(now * static_cast<float>(std::max(count() - 1, 0))));
  int next = nearest;
  // A fast swipe turns at least one page, even if the old page is still the nearest.
  if (m_fastest > swipe && m_sum < 0 && nearest <= m_page) next = nearest + 1;
  if (m_fastest > swipe && m_sum > 0 && nearest >= m_page) next = nearest - 1;
  turnTo(next);
}

SceneObject* ScrollList::contents() const {
  const auto scroll = object().findHere<ScrollRect>();
  return scroll ? scroll->content() : nullptr;
}

void ScrollList::created() {
  SceneObject* inner = contents();
  if (!inner) return;
  for (auto& child : inner->children()) m_models.push_back(child.get());
  for (auto& one : m_models) one->setActive(false);
  constexpr int sampleLength = 30;
  if (SmartText::showsSamples && count == 0) count = sampleLength;
}

int ScrollList::cellKindOf(int index) const {
  if (model) return model(index);
  if (!SmartText::showsSamples || sample.empty()) return index % int(m_models.size());
  const auto shown = std::ranges::find(m_models, sample[size_t(index) % sample.size()]);
  return int(shown - m_models.begin()) % int(m_models.size());
}

void ScrollList::computeCellPositions() {
  SceneObject* inner = contents();
  if (!inner || m_models.empty()) return;
  std::vector<Vector2> sizes;
  for (auto& one : m_models) sizes.push_back(sizeOf(*one));
  const float width = sizeOf(*inner).x;
  m_places.clear();
  float top = pad, height = 0;
  int column = 0, across = 0;
  for (int i = 0; i < count; ++i) {
    const Vector2 cell = sizes[size_t(cellKindOf(i))];
    const bool isNewRow = i == 0 || ++column == across || cell.x != m_places.back().width;
    if (isNewRow) {
      if (i > 0) top += height + gap.y;
      column = 0;
      height = 0;
      across = std::max(1, int((width + gap.x) / (cell.x + gap.x)));
      if (columns > 0) across = std::min(across, columns);
    }
    const float step = cell.x + gap.x, row = float(across) * step - gap.x;
    m_places.push_back({(width - row) / 2 + float(column) * step, top, cell.x, cell.y});
    height = std::max(height, cell.y);
  }
  const float whole = top + height + pad;
  // Move only the lower edge of the content, so that the list does not scroll.
  inner->rect->offsetMin.y += sizeOf(*inner).y - whole;
}

float ScrollList::topOfCell(int index) {
  if (int(m_places.size()) != count) computeCellPositions();
  return m_places[size_t(index)].y;
}

void ScrollList::show(int many) {
  count = many;
  computeCellPositions();
  for (Cell& cell : m_cells) {
    if (cell.index < 0) continue;
    if (cell.index >= count || cell.model != cellKindOf(cell.index))
      cell.index = -1;
    else if (fill)
      fill(*cell.object, cell.index);
  }
}

SceneObject* ScrollList::cell(int index) const {
  const auto found = std::ranges::find(m_cells, index, &Cell::index);
  return found == m_cells.end() ? nullptr : found->object.get();
}

ScrollList::Cell& ScrollList::takeCell(int index) {
  const int kind = cellKindOf(index);
  for (Cell& cell : m_cells) {
    if (cell.index >= 0 || cell.model != kind) continue;
    cell.index = index;
    return cell;
  }
  SceneObject& model = *m_models[size_t(kind)];
  SceneObject& made = copyObject(model, *model.parent());
  made.rect->free = true;
  return m_cells.emplace_back(Cell{&made, kind, index});
}

void ScrollList::moveCell(Cell& cell) {
  const Rect place = m_places[size_t(cell.index)];
  RectTransform& rect = *cell.object->rect;
  rect.anchorMin = rect.anchorMax = {0, 1};
  rect.offsetMin = {place.x, -place.y - place.height};
  rect.offsetMax = {place.x + place.width, -place.y};
}

void ScrollList::layOut() {
  if (!contents() || m_models.empty()) return;
  computeCellPositions();
  const auto scroll = object().findHere<ScrollRect>();
  const float top = scroll->offset().y, bottom = top + scroll->size().y;
  const auto isSeen = [&](int index) {
    const Rect& place = m_places[size_t(index)];
    return place.y < bottom && place.y + place.height > top;
  };
  for (Cell& cell : m_cells) {
    if (cell.index >= count || (cell.index >= 0 && !isSeen(cell.index))) cell.index = -1;
  }
  for (int i = 0; i < count; ++i) {
    if (!isSeen(i) || cell(i)) continue;
    Cell& next = takeCell(i);
    next.object->setActive(true);
    if (fill) fill(*next.object, i);
  }
  for (Cell& cell : m_cells) {
    cell.object->setActive(cell.index >= 0);
    if (cell.index >= 0) moveCell(cell);
  }
}

void EndlessScroll::lateUpdate() { arrangeNow(); }

void EndlessScroll::arrangeNow() {
  const auto scroll = object().findHere<ScrollRect>();
  SceneObject* inner = scroll ? scroll->content() : nullptr;
  if (!inner || inner->children().size() < 2) return;
  const float window = scroll->size().x, gone = scroll->offset().x;
  const auto left = [&](SceneObject& child) { return child.rect->in(sizeOf(*inner)).x - gone; };
  std::vector<SceneObject*> order;
  for (auto& child : inner->children()) order.push_back(child.get());
  std::ranges::sort(order, {}, [&](SceneObject* child) { return left(*child); });
  SceneObject &first = *order.front(), &last = *order.back();
  const float end = left(last) + sizeOf(last).x;
  const auto shift = [this](SceneObject& child, float by) {
    child.rect->offsetMin.x += by;
    child.rect->offsetMax.x += by;
    moved(&child);
  };
  if (left(first) + sizeOf(first).x < 0 && end <= window)
    shift(first, end - left(first));
  else if (left(last) > window && left(first) >= 0)
    shift(last, left(first) - end);
  arranged();
}
