#pragma once
#include "engine/screens/image.h"

// Pictures that the player drags from one place to another.
namespace PlayerView {
// While the image of its object is dragged, a copy of it floats under the finger.
class DragDropSource : public ScreenPart {
 public:
  Event<const Touch&> OnDragStarted, OnDragEnded;
  float DragObjectLocalScale = 0.75f;
  FIELDS(DragObjectLocalScale)

  Ref<SceneObject> DragObject;  // the copy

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

// Lights up while something is held over it, and shows what is dropped on it.
class DragDropTarget : public ScreenPart {
 public:
  Event<Ref<SceneObject>> OnDropped;
  Ref<Image> ContainerImage, ReceivingImage;  // it may have neither, or one
  Colour HighlightColor{0, 1, 0, 1};
  FIELDS(ContainerImage, ReceivingImage, HighlightColor)

  void created() override {
    if (ContainerImage) m_normalColor = ContainerImage->colour;
  }
  void entered(const Touch&) override;
  void left(const Touch&) override {
    if (ContainerImage) ContainerImage->colour = m_normalColor;  // it may go with the finger on it
  }
  bool dropped(const Touch&) override;

 protected:
  virtual bool dropAllowed(SceneObject&) { return true; }

 private:
  Colour m_normalColor;
  COMPONENT(DragDropTarget)
};
}  // namespace PlayerView
