#pragma once
#include "engine/screens/image.h"

// Drag and drop for images.
namespace PlayerView {
// Lets the player drag a copy of this object's image. Nothing in the game uses this class yet.
class DragDropSource : public ScreenPart {
 public:
  Event<const Touch&> OnDragStarted, OnDragEnded;
  float DragObjectLocalScale = 0.75f;
  FIELDS(DragObjectLocalScale)

  Ref<SceneObject> DragObject;  // the copy below the finger; none if nothing is dragged

  bool dragBegan(const Touch&) override;
  bool dragged(const Touch&) override;
  bool dragEnded(const Touch&) override;

 protected:
  virtual bool dragAllowed() { return true; }

 private:
  void disabled() override;
  void follow(const Touch&);
  COMPONENT(DragDropSource)
};

// An area on which the player can drop images. Nothing in the game uses it yet.
class DragDropTarget : public ScreenPart {
 public:
  Event<Ref<SceneObject>> OnDropped;
  Ref<Image> ContainerImage;  // changes its colour while an image is held over it; optional
  Ref<Image> ReceivingImage;  // shows the image that was dropped; optional
  Colour HighlightColor{0, 1, 0, 1};
  FIELDS(ContainerImage, ReceivingImage, HighlightColor)

  void created() override {
    if (ContainerImage) m_normalColor = ContainerImage->colour;
  }
  void entered(const Touch&) override;
  void left(const Touch&) override {
    // ContainerImage can be missing, or destroyed while the finger is over it.
    if (ContainerImage) ContainerImage->colour = m_normalColor;
  }
  bool dropped(const Touch&) override;

 protected:
  virtual bool dropAllowed(SceneObject&) { return true; }

 private:
  Colour m_normalColor;
  COMPONENT(DragDropTarget)
};
}  // namespace PlayerView
