#include "engine/screens/canvas.h"

#include <algorithm>
#include <cmath>

#include "engine/device/screen.h"
#include "engine/scene/scene.h"
#include "engine/screens/graphic.h"
#include "engine/screens/letter_sheet.h"
#include "engine/screens/mask.h"
#include "engine/screens/rect.h"
#include "engine/screens/scroll.h"
#include "engine/screens/set_if_different.h"
#include "engine/screens/sprite_resources.h"

DEFINE_COMPONENT(Canvas)

namespace {
std::vector<Canvas*>& enabledCanvases() {
  static std::vector<Canvas*> canvases;
  return canvases;
}

Rect intersection(Rect x, Rect y) {
  const float left = std::max(x.x, y.x), low = std::max(x.y, y.y);
  return {left, low, std::max(0.0f, std::min(x.x + x.width, y.x + y.width) - left),
          std::max(0.0f, std::min(x.y + x.height, y.y + y.height) - low)};
}
}  // namespace

std::vector<Canvas*> enabledCanvasesFromBack() {
  auto all = enabledCanvases();
  std::ranges::stable_sort(all, {}, &Canvas::effectiveOrder);
  return all;
}

std::vector<Canvas*> updateVisibleCanvases() {
  std::vector<Canvas*> shown = enabledCanvasesFromBack();
  std::erase_if(shown, [](const Canvas* canvas) { return !canvas->shown(); });
  // Drawing a text can clear a full letter sheet. Earlier texts would then show wrong glyphs: draw all again.
  for (int tries = 0; tries < 5; ++tries) {
    const unsigned generation = letterSheet().generation();
    for (Canvas* canvas : shown) canvas->updatedDrawList();
    if (generation == letterSheet().generation()) break;
  }
  letterSheet().markAllTextsDrawn();
  return shown;
}

void layOutCanvasNow(SceneObject& object) {
  Canvas* root = object.findHereOrAbove<Canvas>().get();
  while (root && root->outerCanvas()) root = root->outerCanvas();
  if (root) root->layOutEvenIfHidden();
}

Routine<> keepOldImageWhileLoading(Ref<Canvas> canvas) {
  constexpr double longest = 0.2;
  // Calculate the layout first: in updateNewComponents(), new components may need the sizes of their objects.
  layOutCanvasNow(canvas->object());
  canvas->scene().updateNewComponents(canvas->object());
  if (Sheet::neverWaitsForImages) co_return;
  const Token keeps = canvas->keeps.hold();
  const double patience = canvas->clock().unscaledTime + longest;
  layOutCanvasNow(canvas->object());
  updateVisibleCanvases();
  while (canvas && canvas->isLoadingNextLook() && canvas->clock().unscaledTime < patience)
    co_await nextFrame();
}

void Canvas::enabled() { enabledCanvases().push_back(this); }
void Canvas::disabled() {
  std::erase(enabledCanvases(), this);
  m_nodes.clear();
  m_drawing.clear();
  ++m_drawing.version;
}

void Canvas::removeNode(const ScreenNode& node) {
  if (node.index >= m_nodes.size() || m_nodes[node.index] != &node) return;
  m_nodes[node.index] = nullptr;
  m_changed = true;
}

Canvas* Canvas::outerCanvas() const {
  SceneObject* parent = object().parent();
  return parent ? parent->findHereOrAbove<Canvas>().get() : nullptr;
}

int Canvas::effectiveOrder() const {
  if (order) return order;
  const Canvas* outer = outerCanvas();
  return outer ? outer->effectiveOrder() : 0;
}

bool Canvas::shown() const {
  const Canvas* outer = outerCanvas();
  return visible && !covered.on() && isEnabled() && (!outer || outer->shown());
}

bool Canvas::isScrolling() const {
  const auto moves = [](const ScreenPart* part) {
    const auto* list = dynamic_cast<const ScrollRect*>(part);
    return list && list->isEnabled() && list->isMoving();
  };
  return std::ranges::any_of(
      m_nodes, [&](const ScreenNode* node) { return node && std::ranges::any_of(node->parts, moves); });
}

// Makes the canvas fill the phone's screen.
void Canvas::fitToScreen() {
  const Vector2 pixels{static_cast<float>(screen().width), static_cast<float>(screen().height)};
  m_scale = pixels.x / pixels.y < 0.56f ? pixels.x / designSize.x : pixels.y / designSize.y;
  if (!object().rect) object().rect = std::make_unique<RectTransform>();
  RectTransform& rect = *object().rect;
  rect.anchorMin = rect.anchorMax = rect.pivot = {0.5f, 0.5f};
  rect.offsetMax = pixels / m_scale / 2;
  rect.offsetMin = rect.offsetMax * -1;
  // Put all outermost canvases at the same position, so that objects can fly from one to another without a
  // jump.
  if (object().world() != Placement{}) object().setWorld({});

  ScreenNode& node = nodeOf(object());
  node.parent = nullptr;
  node.size = pixels / m_scale;
  node.placed = {};
}

// Updates the layout of an outermost canvas. If that canvas is hidden, it is only fitted to the screen, to
// save time.
void Canvas::layOut() {
  if (outerCanvas()) return;  // the outer canvas updates this one, too
  if (shown())
    layOutEvenIfHidden();
  else
    fitToScreen();
}

void Canvas::layOutEvenIfHidden() {
  fitToScreen();
  m_all.clear();
  m_arranging.clear();
  collectNodes(object(), nullptr, *this);
  for (const Axis axis : {Axis::Across, Axis::Up}) {
    for (ScreenNode* node : m_arranging) node->arrange(axis);
  }
  for (ScreenNode* node : m_all) updateMatrixAndOpacity(*node);
}

void Canvas::collectNodes(SceneObject& object, ScreenNode* parent, Canvas& outer) {
  ScreenNode& node = nodeOf(object);
  node.updatePartList();
  node.parent = parent;
  Canvas* canvas = &outer;
  size_t before = 0;
  bool arranges = object.rect->grows;
  for (ScreenPart* part : node.parts) {
    if (!part->isEnabled()) continue;
    arranges |= part->arrangesChildren();
  }
  if (node.ownCanvas && node.ownCanvas->isEnabled()) {
    canvas = node.ownCanvas;
    canvas->m_scale = m_scale;
    before = canvas->m_nodes.size();
    canvas->m_nodes.clear();
  }
  if (arranges) m_arranging.push_back(&node);
  if (node.canvas.get() != canvas || node.index != canvas->m_nodes.size()) canvas->m_changed = true;
  node.canvas = canvas;
  node.index = canvas->m_nodes.size();
  canvas->m_nodes.push_back(&node);
  m_all.push_back(&node);
  for (auto& child : object.children()) {
    if (child->isSwitchedOn() && child->rect) collectNodes(*child, &node, *canvas);
  }
  if (canvas != &outer || !parent) canvas->m_changed |= before != canvas->m_nodes.size();
}

// Updates what depends on a node's parent, such as the node's matrix, opacity and clipping.
void Canvas::updateMatrixAndOpacity(ScreenNode& node) {
  const ScreenNode* parent = node.parent;
  const RectTransform& rect = *node.object.rect;
  ScreenMatrix matrix;
  std::optional<Rect> clip;
  float alpha = rect.alpha;
  node.reacts = rect.reacts;
  node.touchable = rect.touchable;
  const Vector2 before = node.size;
  if (parent) {
    node.updatePlacement(parent->size, parent->object.rect->pivot);
    matrix = parent->matrix.matrixOfChild(node.object.local());
    if (node.bounce != 1) {
      const Vector2 middle = node.rect().centre(), seen = matrix * middle;
      matrix = {
          matrix.a * node.bounce, matrix.b * node.bounce, matrix.c * node.bounce, matrix.d * node.bounce, {}};
      matrix.origin = seen - matrix * middle;
    }
    matrix.origin += Vector2{matrix.a, matrix.b} * node.sway;
    clip = parent->clip;
    if (parent->mask && parent->mask->isEnabled()) {
      // Texts are drawn at whole pixels. Scroll by whole pixels, too, or texts would move against images.
      matrix.origin = {std::round(matrix.origin.x), std::round(matrix.origin.y)};
      const Rect cut = parent->matrix.bounds(parent->mask->visibleRect());
      clip = clip ? intersection(*clip, cut) : cut;
    }
    alpha *= parent->alpha;
    node.reacts &= parent->reacts;
    node.touchable &= parent->touchable;
  } else {
    matrix = {m_scale, 0, 0, m_scale, (node.size / 2 - view) * m_scale};
  }
  bool changed = before != node.size;
  changed |= setIfDifferent(node.matrix, matrix);
  changed |= setIfDifferent(node.alpha, alpha);
  changed |= setIfDifferent(node.isGrey, node.ignoresFingers || (parent && parent->isGrey));
  changed |= setIfDifferent(node.clip, clip);
  if (changed) node.canvas->m_changed = true;
}

const DrawList& Canvas::updatedDrawList() {
  const Rect all{0, 0, static_cast<float>(screen().width), static_cast<float>(screen().height)};
  const auto visible = [&all](const ScreenNode& node) {
    const Graphic* graphic = node.graphic;
    if (!graphic || !graphic->isEnabled() || node.alpha <= 0) return false;
    // Also draw objects just outside the visible area: their text can be larger than their rectangle.
    const Rect own = node.matrix.bounds(node.rect());
    const float rim = own.height;
    const Rect seen = intersection({own.x - rim, own.y - rim, own.width + 2 * rim, own.height + 2 * rim},
                                   node.clip ? intersection(*node.clip, all) : all);
    return seen.width > 0 && seen.height > 0;
  };

  bool changed = std::exchange(m_changed, false);
  std::vector<ScreenNode*> seen;
  std::vector<unsigned> numbers;
  seen.reserve(m_nodes.size());
  numbers.reserve(m_nodes.size());
  for (ScreenNode* node : m_nodes) {
    if (!node || !visible(*node)) continue;
    changed |= node->graphic->updateMesh(*node);
    seen.push_back(node);
    numbers.push_back(node->number);
  }
  changed |= setIfDifferent(m_seen, numbers);
  m_isLoadingNextLook = false;
  if (!changed) return m_drawing;
  const bool canStay = m_drawing.parts.empty() || m_generation == letterSheet().generation();
  if (keeps.on() && canStay) {
    for (const ScreenNode* node : seen) {
      for (const Mesh::Piece& piece : node->graphic->mesh().pieces)
        m_isLoadingNextLook |= piece.picture && !piece.sheet()->isLoadedOrStartLoading();
    }
    m_changed = true;
    return m_drawing;
  }
  m_generation = letterSheet().generation();
  DrawListWriter writer(m_drawing);
  for (const ScreenNode* node : seen) node->graphic->addTo(writer, *node);
  writer.arrange();
  for (const ScreenNode* node : seen) node->graphic->writeVertices(writer, *node);
  ++m_drawing.version;
  return m_drawing;
}

ScreenNode* Canvas::topmost(Vector2 pixels) {
  for (size_t i = m_nodes.size(); i-- > 0;) {
    ScreenNode* node = m_nodes[i];
    if (!node || !node->touchable) continue;
    if (node->alpha <= 0) continue;  // objects hidden by RectTransform::alpha cannot be touched
    if (node->clip && !node->clip->contains(pixels)) continue;
    const auto point = node->matrix.toObjectUnits(pixels);
    if (!point || !node->rect().contains(*point) || !node->object.active()) continue;
    if (node->graphic && node->graphic->isEnabled())
      // Update the mesh first, because catchesTouchAt() may test its shape.
      m_changed |= node->graphic->updateMesh(*node);
    const auto catches = [&](const ScreenPart* part) {
      return part->isEnabled() && part->catchesTouchAt(*point);
    };
    if (std::ranges::any_of(node->parts, catches)) return node;
  }
  return nullptr;
}

Vector2 Canvas::toPixels(Vector3 onCanvas) const {
  const Vector2 pixels{static_cast<float>(screen().width), static_cast<float>(screen().height)};
  return (Vector2{onCanvas.x, onCanvas.y} - view) * m_scale + pixels / 2;
}
Vector3 Canvas::fromPixels(Vector2 at) const {
  const Vector2 pixels{static_cast<float>(screen().width), static_cast<float>(screen().height)};
  const Vector2 p = (at - pixels / 2) / m_scale + view;
  return {p.x, p.y, 0};
}
Vector2 Canvas::toViewport(Vector3 onCanvas) const {
  const Vector2 p = toPixels(onCanvas);
  return {p.x / static_cast<float>(screen().width), p.y / static_cast<float>(screen().height)};
}
Vector3 Canvas::fromViewport(Vector2 share) const {
  return fromPixels(
      {share.x * static_cast<float>(screen().width), share.y * static_cast<float>(screen().height)});
}
