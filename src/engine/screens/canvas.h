#pragma once
#include <memory>
#include <vector>

#include "engine/screens/draw_list.h"
#include "engine/screens/node.h"
#include "engine/system/token.h"

// Draws a screen, or a part of one. Lengths are in design pixels: phones have about 1242 x 2208, or more in
// one direction.
class Canvas : public ScreenPart {
 public:
  // Canvases with a higher order lie in front. 0: the order of the canvas around this one, if there is one.
  int order = 0;
  bool visible = true;
  Switch covered;  // hides the canvas while a token from covered.hold() exists
  Switch keeps;    // lets the canvas show its old image while a token from keeps.hold() exists
  // While this switch is on, touches on this canvas do nothing, and do not reach canvases behind it.
  Switch ignoresTouch;
  bool touchable = true;
  FIELDS(order, visible, touchable)

  // Returns the factor from lengths on this canvas to pixels of the phone's screen.
  float scale() const { return m_scale; }
  // The position on the canvas that is shown in the middle of the phone's screen. Nothing sets this yet.
  Vector2 view;

  // Returns where a position on this canvas lies on the phone's screen: from 0, 0 (lower left) to 1, 1.
  Vector2 toViewport(Vector3 onCanvas) const;
  // Returns the position on this canvas for a point of the phone's screen, such as one from
  // Camera::toViewport().
  Vector3 fromViewport(Vector2 viewport) const;
  Vector2 toPixels(Vector3 onCanvas) const;
  Vector3 fromPixels(Vector2 pixels) const;

  void layOut() override;
  void layOutEvenIfHidden();
  const DrawList& updatedDrawList();  // brings the draw list up to date with the last layout, and returns it
  // Returns the draw list as the last updatedDrawList() has left it.
  const DrawList& lastDrawList() const { return m_drawing; }
  // Whether the canvas still shows its old image, because images for the new one are being loaded.
  bool isLoadingNextLook() const { return m_isLoadingNextLook; }
  bool isScrolling() const;  // whether a scrolling list on the canvas is moving

  // Returns the topmost object that can be touched at this point; null if there is none.
  ScreenNode* topmost(Vector2 pixels);
  Canvas* outerCanvas() const;  // the canvas around this one; null if there is none
  int effectiveOrder() const;   // `order`; if that is 0, the effectiveOrder() of outerCanvas()
  bool shown() const;           // whether this canvas and all canvases that contain it are visible

  void enabled() override;
  void disabled() override;
  void removeNode(const ScreenNode&);  // forgets an object on this canvas that is being destroyed

 private:
  void fitToScreen();
  void collectNodes(SceneObject&, ScreenNode* parent, Canvas&);
  void updateMatrixAndOpacity(ScreenNode&);

  float m_scale = 1;
  // All active objects of this canvas, in the order in which they are drawn; null where one was destroyed.
  std::vector<ScreenNode*> m_nodes;
  bool m_changed = true;  // whether m_drawing has to be made again
  // ScreenNode::number of every object that was visible at the last updatedDrawList().
  std::vector<unsigned> m_seen;
  DrawList m_drawing;
  // letterSheet().generation() when m_drawing was made. If it has changed since, m_drawing can show wrong
  // letters.
  unsigned m_generation = 0;
  bool m_isLoadingNextLook = false;

  // Used during a layout: all active objects on this canvas and on canvases inside it, parents first.
  std::vector<ScreenNode*> m_all;
  std::vector<ScreenNode*> m_arranging;
  COMPONENT(Canvas)
};

// Returns all enabled canvases, from back to front.
std::vector<Canvas*> enabledCanvasesFromBack();
// Returns the canvases that can be seen, from back to front, and updates their draw lists.
std::vector<Canvas*> updateVisibleCanvases();

// Updates the layout of the object's whole canvas at once, not only at the end of the frame.
void layOutCanvasNow(SceneObject&);

// Shows the canvas's old image until its new images are loaded, for at most 0.2 s. Start this after changing
// the content.
Routine<> keepOldImageWhileLoading(Ref<Canvas>);

// The size of the screen for which all layouts are designed. Its pixels are called design pixels.
constexpr Vector2 designSize{1242, 2208};
