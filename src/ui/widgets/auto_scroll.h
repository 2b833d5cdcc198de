#pragma once
#include "engine/screens/image.h"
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

// The same for one that others place: its picture stands where uvOffset says, and that grows.
class ScrollUV : public Component {
 public:
  Vector2 uvAnimationRate{1, 0}, uvOffset;  // pictures in a second, and since it began
  FIELDS(uvAnimationRate, uvOffset)

 private:
  void lateUpdate() override;
  COMPONENT(ScrollUV)
};

// One picture in four layers that move past each other, as bubbles rise. The first is the image itself.
class ScrollingBubbles : public Component {
 public:
  struct Layer {
    Vector2 tiles{1, 1}, shift, speed;  // pictures side by side, how far they have moved, and do in a second
    WORDS(tiles, shift, speed)
    FIELDS(tiles, shift, speed)
  };
  Ref<Image> m_image;
  Layer m_scroll0, m_scroll1, m_scroll2, m_scroll3;
  FIELDS(m_image, m_scroll0, m_scroll1, m_scroll2, m_scroll3)

 private:
  void created() override;
  void update() override;
  std::vector<Ref<Image>> m_layers;
  COMPONENT(ScrollingBubbles)
};

// Lays one of its palettes over the image beside it, and over all that share that palette's name.
class UIColourPaletteImage : public Component {
 public:
  struct Palette {
    Colour above, below;  // at the upper edge and at the lower one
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
