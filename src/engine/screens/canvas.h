#pragma once
#include <memory>
#include <vector>

#include "engine/screens/draw_list.h"
#include "engine/screens/node.h"
#include "engine/system/token.h"

// The root of one screen. It is as large as the phone, in design pixels: 1242 across on slim phones, 2208 up
// on wide ones. Each frame it lays out what changed below it; whoever draws asks for its drawing list.
class Canvas : public ScreenPart {
 public:
  int order = 0;  // higher ones lie in front; inside another canvas, 0 is that one's place
  bool visible = true;
  Switch covered;       // held by a screen that hides it, whether it would be visible or not
  Switch keeps;         // held while much changes at once: it goes on showing what it showed
  Switch ignoresTouch;  // held while it goes: a finger meets it, but nothing on it
  bool touchable = true;
  FIELDS(order, visible, touchable)

  float scale() const { return m_scale; }  // pixels of the screen for one unit
  Vector2 view;                            // how far a screen larger than the phone has been scrolled

  // A world point of a screen's object, as a share of the screen, and back: the way from a mark over a head
  // to its canvas.
  Vector2 toViewport(Vector3 world) const;
  Vector3 fromViewport(Vector2 viewport) const;
  Vector2 toPixels(Vector3 world) const;
  Vector3 fromPixels(Vector2 pixels) const;

  void layOut() override;
  const DrawList& drawing();                           // as of the last layout
  const DrawList& drawn() const { return m_drawing; }  // the same as it was when last asked for
  bool isLoadingImages() const { return m_reads; }     // while it keeps what it showed: for what comes next
  bool isScrolling() const;                            // a list on it moves

  // What lies there, the topmost first.
  ScreenNode* topmost(Vector2 pixels);
  Canvas* above() const;  // the one that it lies in, if any
  int depth() const;      // the order that holds
  bool shown() const;     // it and those above it

  void enabled() override;
  void disabled() override;
  void leave(const ScreenNode&);  // its object goes

 private:
  void fit();
  void gather(SceneObject&, ScreenNode* parent, Canvas&);
  void finish(ScreenNode&);

  float m_scale = 1;
  std::vector<ScreenNode*> m_nodes;  // what it draws, from back to front; none where an object has gone
  bool m_changed = true;             // the drawing list no longer holds
  std::vector<unsigned> m_seen;      // the graphics that the list holds, by their nodes' numbers
  DrawList m_drawing;
  unsigned m_generation = 0;  // of its letters
  bool m_reads = false;

  // Of the outermost canvas, while it lays out: everything active below it, parents first.
  std::vector<ScreenNode*> m_all;
  std::vector<ScreenNode*> m_arranging;
  COMPONENT(Canvas)
};

// All enabled ones, from back to front.
std::vector<Canvas*> canvases();
// Those that can be seen, with their drawing lists brought up to date.
std::vector<Canvas*> drawnCanvases();

// Takes the sizes of everything on its canvas now, not at the end of the frame.
void layOutNow(SceneObject&);

// After much has changed at once, such as a page: shows it whole, and until then what was there before. What
// takes longer to read than a tap may wait comes later.
Routine<> showWhenLoaded(Ref<Canvas>);

// The design that all screens are drawn for.
constexpr Vector2 designSize{1242, 2208};
