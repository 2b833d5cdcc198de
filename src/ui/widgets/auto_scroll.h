#pragma once
#include "engine/screens/image.h"
#include "engine/screens/scroll.h"

namespace PlayerView {
// Scrolls its first child upwards in an endless loop, like the credits of a film.
class AutoScroll : public ScreenPart {
 public:
  float m_scrollSpeed = 90;  // design pixels per second; a phone is 1242 wide
  // How far the child moves on above the upper edge, out of sight, before it starts again from below.
  float m_buffer = 100;
  FIELDS(m_scrollSpeed, m_buffer)

  void ResetScroll() { SetScroll(GetResetPosition()); }
  // Returns how far the child's top is above this object's. Nothing calls it yet.
  float GetCurrentPosition() const { return m_position; }
  void SetScroll(float);
  float GetResetPosition() const { return -size().y; }

 private:
  void firstFrame() override { ResetScroll(); }
  void update() override;
  float m_position = 0;
  COMPONENT(AutoScroll)
};

// A ScrollRect that raises an event when it has scrolled.
class CustomScrollRect : public ScrollRect {
 public:
  // How much the scroll position (0 bottom, 1 top) has changed, times the height of this object.
  Event<float> OnScrolled;

 private:
  void firstFrame() override;
  void update() override;
  float m_previous = 0;
  COMPONENT(CustomScrollRect)
};

// Moves the repeating image on the same object. The game does not use it yet.
class RawImageScroller : public Component {
 public:
  Vector2 m_scrollSpeeds;  // in widths and heights of the image per second
  FIELDS(m_scrollSpeeds)

 private:
  void update() override;
  COMPONENT(RawImageScroller)
};

// Scrolls the repeating image on its object. The game does not use it yet.
class ScrollUV : public Component {
 public:
  // Speed per second and present offset, in widths and heights of the image.
  Vector2 uvAnimationRate{1, 0}, uvOffset;
  FIELDS(uvAnimationRate, uvOffset)

 private:
  void lateUpdate() override;
  COMPONENT(ScrollUV)
};

// Shows a repeating image in four moving layers. The game does not use it yet.
class ScrollingBubbles : public Component {
 public:
  struct Layer {
    Vector2 tiles{1, 1};  // how often the image is repeated in each direction
    Vector2 shift;        // offset of the image; 1 is its width or height
    Vector2 speed;        // in widths and heights of the image per second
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

// Recolours the image on its object with one of several palettes. The game does not use it yet.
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
  void SetTexturePalette(int index);  // recolours this image and all others that use the same palette

 private:
  void firstFrame() override { SetTexturePalette(0); }
  COMPONENT(UIColourPaletteImage)
};
}  // namespace PlayerView
