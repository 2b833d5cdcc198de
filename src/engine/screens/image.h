#pragma once
#include <memory>

#include "engine/scene/colour.h"
#include "engine/screens/graphic.h"
#include "engine/screens/sprite_resources.h"

ENUM(Fit, contain, cover, stretch)
ENUM(FillWay, right, left, up, down, clock)

// Shows an icon, a frame or another picture. A frame can have any size: its corners do not stretch.
class Image : public Graphic {
 public:
  Sprite sprite;    // empty: a plain rectangle
  Colour colour;    // multiplies the colours of the sprite; without a sprite, the colour of the rectangle
  float alpha = 1;  // opacity of this image only; child objects keep their own
  Fit fit = Fit::contain;  // ignored for frames with fixed corners, and if `tiles` or `shift` is set
  // Share of the `sprite` that is drawn, from 0 to 1, as in a progress bar.
  float fill = 1;
  // Direction in which the image grows with `fill`. `clock`: as `fill` falls, the image disappears clockwise.
  FillWay way = FillWay::right;
  float grey = 0;  // 0: in full colour, 1: grey
  // The image is cut to the shape of this drawing from art/icons/frames; empty: it is not cut.
  Sprite mask;
  FreeText palette;  // name under which setPalette() has set colours; they tint the image
  // If `centre` is below 0, a frame's middle part stretches. Otherwise the middle part keeps its size, and
  // `centre` is its position from left or bottom (0) to right or top (1).
  Vector2 centre{-1, -1};
  bool hollow = false;  // whether a frame is drawn without its middle
  Vector2 tiles{1, 1};  // how often the image is repeated horizontally and vertically
  Vector2 shift;        // how far the image is moved to the left and down; 1: by its own size
  bool touchable = true;
  // Minimum opacity, from 0 to 1, of the pixels that can be touched. 0: all can; above 1: none can.
  float solid = 0;
  WORDS(sprite)
  FIELDS(sprite, colour, alpha, fit, fill, way, grey, mask, palette, centre, hollow, tiles, shift, touchable,
         solid)

  SizeRequest sizeRequest(Axis) override;
  bool catchesTouchAt(Vector2 fromPivot) const override;
  void resizeToSprite();  // resizes the object to the size of the sprite
  // Shows this sheet in place of a sprite, for example a picture of the screen. Null: a plain rectangle.
  void show(const std::shared_ptr<const Sheet>&);
  void freeMesh() override;

 protected:
  bool hasLookChanged(const ScreenNode&) override;
  void build(const ScreenNode&, Mesh&) override;

 private:
  struct Look {
    Colour colour, above, below;
    Fit fit;
    FillWay way;
    float fill, grey;
    Vector2 centre, tiles, shift, size, pivot;
    bool hollow;
    bool operator==(const Look&) const = default;
  };
  const SheetRegion* region() const;
  static void buildWithoutImage(Mesh&, Rect);
  void buildNineSlice(Mesh&, Rect) const;
  void buildUnsliced(Mesh&, Rect) const;
  void buildTiles(Mesh&, Rect) const;
  void buildRadialFill(Mesh&, Rect, Rect shares) const;
  void setVertexColours(Mesh&, Rect) const;

  std::string m_shownSprite, m_shownMask;
  Look m_shown{};
  // The value of `sprite` to which m_cut belongs.
  mutable std::string m_found;
  mutable std::shared_ptr<const SheetRegion> m_cut;
  std::shared_ptr<const SheetRegion> m_mask;
  COMPONENT(Image)
};

// Sets the colours that tint all images with this palette, from their upper edge to their lower one.
void setPalette(std::string_view name, Colour above, Colour below);
