#include "ui/widgets/drag_drop.h"

#include "engine/screens/canvas.h"
#include "engine/screens/rect.h"

namespace PlayerView {
DEFINE_COMPONENT(DragDropSource)
DEFINE_COMPONENT(DragDropTarget)

namespace {
// Returns the sprite of the dragged object; none if it has no Image.
Sprite pictureOf(const Ref<SceneObject>& dragged) {
  const auto image = dragged ? dragged->findHere<Image>() : nullptr;
  return image ? image->sprite : Sprite();
}
}  // namespace

bool DragDropSource::dragBegan(const Touch& touch) {
  if (!dragAllowed() || !canvas()) return false;
  SceneObject& copy = canvas()->object().addChild("DraggedObject", false);
  copy.rect = std::make_unique<RectTransform>();
  // Touches must reach the object below the copy.
  copy.rect->touchable = false;
  auto& image = copy.add<Image>();
  image.sprite = pictureOf(object());
  image.resizeToSprite();
  copy.setLocalScale(Vector3{1, 1, 1} * DragObjectLocalScale);
  copy.setActive(true);
  DragObject = copy;
  follow(touch);
  OnDragStarted(touch);
  return true;
}

bool DragDropSource::dragged(const Touch& touch) {
  if (DragObject) follow(touch);
  return true;
}

bool DragDropSource::dragEnded(const Touch& touch) {
  OnDragEnded(touch);
  disabled();
  return true;
}

void DragDropSource::disabled() {
  if (DragObject) DragObject->destroy();
  DragObject = {};
}

void DragDropSource::follow(const Touch& touch) {
  const Vector3 at = canvas()->object().world().toLocal(canvas()->fromPixels(touch.at));
  setAnchoredPosition(*DragObject, {at.x, at.y});
}

void DragDropTarget::entered(const Touch& touch) {
  if (ContainerImage && !pictureOf(touch.dragged).empty()) ContainerImage->colour = HighlightColor;
}

bool DragDropTarget::dropped(const Touch& touch) {
  if (!touch.dragged || !dropAllowed(*touch.dragged)) return false;
  if (ContainerImage) ContainerImage->colour = m_normalColor;
  if (const Sprite picture = pictureOf(touch.dragged); ReceivingImage && !picture.empty()) {
    ReceivingImage->sprite = picture;
    ReceivingImage->setEnabled(true);
  }
  OnDropped(touch.dragged);
  return true;
}
}  // namespace PlayerView
