#pragma once
#include <memory>
#include <vector>

#include "engine/screens/draw_list.h"
#include "engine/screens/node.h"
#include "engine/system/token.h"

// The root of a screen, or of a part of one that is drawn separately.
class Canvas : public ScreenPart {
 public:
  int order = 0;  // canvases with a higher order lie in front
  bool visible = true;
  Switch covered;       // hides the canvas while a token from covered.hold() exists
  Switch keeps;         // lets the canvas show its old image while a token from keeps.hold() exists
  Switch ignoresTouch;  // blocks all touches while a token from ignoresTouch.hold() exists
  bool touchable = true;
  FIELDS(order, visible, touchable)

  // Returns the factor from lengths on this canvas to pixels of the phone's screen.
  float scale() const { return m_scale; }
  // The canvas position shown in the middle of the screen. Nothing sets this yet.
  Vector2 view;

  // Converts a position to shares of the screen: (0, 0) is its lower left corner.
  Vector2 toViewport(Vector3 world) const;
  // The reverse of toViewport(). Also takes points from Camera::toViewport().
  Vector3 fromViewport(Vector2 viewport) const;
  Vector2 toPixels(Vector3 world) const;
  Vector3 fromPixels(Vector2 pixels) const;

  void layOut() override;
  void layOutEvenIfHidden();
  const DrawList& updatedDrawList();  // brings the draw list up to date with the last layout, and returns it
  // Returns the draw list as the last updatedDrawList() has left it.
  const DrawList& lastDrawList() const { return m_drawing; }
  // Whether the canvas shows its old image while images for the new one load.
  bool isLoadingNextLook() const { return m_isLoadingNextLook; }
  bool isScrolling() const;  // whether a scrolling list on the canvas is moving

  // Returns the topmost object that can be touched at this point; null if there is none.
  ScreenNode* topmost(Vector2 pixels);
  Canvas* outerCanvas() const;  // the canvas around this one; null if there is none
  int effectiveOrder() const;   // `order`; if that is 0, the effectiveOrder() of outerCanvas()
  bool shown() const;           // whether this canvas and all canvases around it are visible

  void enabled() override;
  void disabled() override;
  void removeNode(const ScreenNode&);  // forgets an object on this canvas that is being destroyed

 private:
  void fitToScreen();
  void collectNodes(SceneObject&, ScreenNode* parent, Canvas&);
  void updateNode(ScreenNode&);

  float m_scale = 1;
  // This canvas's active objects in drawing order; null where one was destroyed.
  std::vector<ScreenNode*> m_nodes;
  bool m_changed = true;  // whether m_drawing has to be made again
  // ScreenNode::number of every object that was visible at the last updatedDrawList().
  std::vector<unsigned> m_seen;
  DrawList m_drawing;
  // The letter sheet's generation() when m_drawing was made.
  unsigned m_generation = 0;
  bool m_isLoadingNextLook = false;

  // All active objects to lay out, also of inner canvases, parents first.
  std::vector<ScreenNode*> m_all;
  std::vector<ScreenNode*> m_arranging;
  COMPONENT(Canvas)
};

// Returns all enabled canvases, from back to front.
std::vector<Canvas*> canvases();
// Returns the visible canvases from back to front, with updated draw lists.
std::vector<Canvas*> updateVisibleCanvases();

// Updates the layout of the object's outermost canvas at once.
void layOutNow(SceneObject&);

// After a change of content, shows the old image until the new one is loaded, for 0.2 s at most.
Routine<> keepOldImageWhileLoading(Ref<Canvas>);

// The size in design pixels of the screen for which all layouts are made.
constexpr Vector2 designSize{1242, 2208};
