#pragma once
#include "engine/screens/scroll.h"

namespace PlayerView {
// Lets the first child pass upwards for ever, as credits do.
class AutoScroll : public ScreenPart {
 public:
  float m_scrollSpeed = 90;  // units in a second
  float m_buffer = 100;      // how far it goes on above the upper edge
  FIELDS(m_scrollSpeed, m_buffer)

  void ResetScroll() { SetScroll(GetResetPosition()); }
  float GetCurrentPosition() const { return m_position; }  // of the contents' upper edge, above the window's
  void SetScroll(float);
  float GetResetPosition() const { return -size().y; }

 private:
  void firstFrame() override { ResetScroll(); }
  void update() override;
  float m_position = 0;
  COMPONENT(AutoScroll)
};

// Tells how far the player has scrolled in each frame: what lies behind follows.
class CustomScrollRect : public ScrollRect {
 public:
  Event<float> OnScrolled;  // up, in units

 private:
  void firstFrame() override;
  void update() override;
  float m_previous = 0;
  COMPONENT(CustomScrollRect)
};

// Moves a picture that repeats: clouds, rays, water. Stands beside an Image.
class RawImageScroller : public Component {
 public:
  Vector2 m_scrollSpeeds;  // pictures in a second
  FIELDS(m_scrollSpeeds)

 private:
  void update() override;
  COMPONENT(RawImageScroller)
};
}  // namespace PlayerView
