#pragma once
#include "engine/screens/image.h"
#include "engine/screens/scroll.h"

namespace PlayerView {
// Scrolls its first child upwards in an endless loop, like the credits of a film.
class AutoScroll : public ScreenPart {
 public:
  float m_scrollSpeed = 90;  // design pixels per second; a phone is 1242 wide
  // After the scrolling child has left its parent at the top, the child moves on by this many design pixels,
  // and then starts again from below.
  float m_buffer = 100;
  FIELDS(m_scrollSpeed, m_buffer)

  void ResetScroll() { SetScroll(GetResetPosition()); }
  // Returns how far the scrolling child's upper edge is above the upper edge of its parent. Nothing uses this
  // yet.
  float GetCurrentPosition() const { return m_position; }
  void SetScroll(float pixelsUp);
  float GetResetPosition() const { return -size().y; }

 private:
  void firstFrame() override { ResetScroll(); }
  void update() override;
  float m_position = 0;
  COMPONENT(AutoScroll)
};

// A ScrollRect that raises an event when it has scrolled, so that a background can move with it.
class CustomScrollRect : public ScrollRect {
 public:
  // Raised when the list has scrolled. The value is above 0 if the list has scrolled towards its top.
  Event<float> OnScrolled;

 private:
  void firstFrame() override;
  void update() override;
  Vector2 m_previous;
  COMPONENT(CustomScrollRect)
};

// Moves the repeating image on the same object, such as clouds, rays or water. Nothing in the game uses it
// yet.
class RawImageScroller : public Component {
 public:
  Vector2 m_scrollSpeeds;  // per second; 1 is the width or height of the image
  FIELDS(m_scrollSpeeds)

 private:
  void update() override;
  COMPONENT(RawImageScroller)
};

// Scrolls the repeating image on the same object without end. Nothing in the game uses it yet.
class ScrollUV : public Component {
 public:
  // `uvAnimationRate`: the speed per second. `uvOffset`: the present offset. 1 is the width or height of the
  // image.
  Vector2 uvAnimationRate{1, 0}, uvOffset;
  FIELDS(uvAnimationRate, uvOffset)

 private:
  void lateUpdate() override;
  COMPONENT(ScrollUV)
};

// Shows one repeating image in four layers that move at different speeds. Nothing in the game uses it yet.
class ScrollingBubbles : public Component {
 public:
  struct Layer {
    Vector2 tiles{1, 1};  // how often the image is repeated in each direction
    Vector2 shift;        // offset of the image; 1 is its width or height
    Vector2 speed;        // per second; 1 is the width or height of the image
    WORDS(tiles, shift, speed)
    FIELDS(tiles, shift, speed)
  };
  Ref<Image> m_image;  // the first layer; the others are copies of it
  Layer m_scroll0, m_scroll1, m_scroll2, m_scroll3;
  FIELDS(m_image, m_scroll0, m_scroll1, m_scroll2, m_scroll3)

 private:
  void created() override;
  void update() override;
  std::vector<Ref<Image>> m_layers;
  COMPONENT(ScrollingBubbles)
};

// Recolours the image on the same object, and all images that share its palette. Nothing in the game uses it
// yet.
class UIColourPaletteImage : public Component {
 public:
  struct Palette {
    Colour above, below;  // the colours at the upper and at the lower edge of the image
    WORDS(above, below)
    FIELDS(above, below)
  };
  std::vector<Palette> m_texturePalettes;
  LINES(m_texturePalettes)
  FIELDS(m_texturePalettes)
  void SetTexturePalette(int index);

 private:
  void firstFrame() override { SetTexturePalette(0); }
  COMPONENT(UIColourPaletteImage)
};
}  // namespace PlayerView
