#pragma once
#include <memory>

#include "engine/scene/colour.h"
#include "engine/screens/graphic.h"
#include "engine/screens/sprites.h"

ENUM(Fit, contain, cover, stretch)
ENUM(FillWay, right, left, up, down, clock)

// Shows an icon, a frame or a picture. Frames keep their corners; everything else keeps its shape, unless
// told otherwise.
class Image : public Graphic {
 public:
  Sprite sprite;    // none: a plain rectangle
  Colour colour;    // multiplies it
  float alpha = 1;  // of the image alone
  Fit fit = Fit::contain;
  float fill = 1;                // how much of it is there
  FillWay way = FillWay::right;  // clock: the last part of a turn, as a waiting time that runs out
  float grey = 0;                // 1: without colours
  Sprite mask;                   // an icon in whose shape it is cut
  FreeText palette;              // tinted by the shared palette of this name
  // Below 0 the middle of a frame stretches. From 0 on it keeps its size, the borders stretch, and this is
  // where it stands: 0 is left or bottom, 1 right or top.
  Vector2 centre{-1, -1};
  bool hollow = false;         // a frame without its middle
  Vector2 tiles{1, 1}, shift;  // a picture that repeats, and how far it has moved
  bool touchable = true;
  float solid = 0;  // a finger goes through what is less opaque than this
  WORDS(sprite)
  FIELDS(sprite, colour, alpha, fit, fill, way, grey, mask, palette, centre, hollow, tiles, shift, touchable,
         solid)

  SizeRequest sizeRequest(Axis) override;
  bool covers(Vector2) const override;
  void setNativeSize();                            // that of its sprite
  void show(const std::shared_ptr<const Sheet>&);  // what the graphics card has drawn, in place of a sprite;
                                                   // or none
  void letGo() override;

 protected:
  bool outdated(const ScreenNode&) override;
  void build(const ScreenNode&, Mesh&) override;

 private:
  struct Look {
    std::string sprite, mask;
    Colour colour, above, below;
    Fit fit;
    FillWay way;
    float fill, grey;
    Vector2 centre, tiles, shift, size, pivot;
    bool hollow;
    bool operator==(const Look&) const = default;
  };
  const SheetRegion* cut() const;
  static void buildPlain(Mesh&, Rect);
  void buildFrame(Mesh&, Rect) const;
  void buildWhole(Mesh&, Rect) const;
  void buildTiles(Mesh&, Rect) const;
  void buildClock(Mesh&, Rect, Rect shares) const;
  void finish(Mesh&, Rect) const;

  Look m_shown{};
  mutable std::string m_found;  // the name that m_cut was looked up for
  mutable std::shared_ptr<const SheetRegion> m_cut;
  std::shared_ptr<const SheetRegion> m_mask;
  COMPONENT(Image)
};

// The colours that every image of a palette is tinted with, from its upper edge to its lower one.
void setPalette(std::string_view name, Colour above, Colour below);
