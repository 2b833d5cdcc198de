#pragma once
#include "engine/scene/colour.h"
#include "engine/scene/layers.h"
#include "engine/scene/listed.h"
#include "engine/system/token.h"

// An eye that draws what it sees, from where its object is, along its forward direction. It sees the same
// without a picture: what the player could see is part of the game.
class Camera : public Listed<Camera> {
 public:
  float fieldOfView = 60;      // degrees from the lower to the upper edge
  bool horizontal = false;     // fieldOfView reaches from left to right instead, whatever the screen's shape
  float orthographicSize = 0;  // half the height that it sees, without perspective; 0: with perspective
  float near = 0.3f, far = 100;
  int order = 0;  // higher ones draw over lower ones
  LayerMask layers = AllLayers & ~maskOf(Layer::TransparentFX, Layer::Invisible, Layer::UI);
  Rect viewport{0, 0, 1, 1};  // the part of the screen that it fills, from the lower left corner
  Switch covered;  // held by what hides all that it sees: it goes on seeing, but nothing is drawn for it

  float aspect() const;  // width by height
  float verticalField() const;
  Vector3 right() const;  // on the screen
  Vector3 up() const;

  // In shares of the viewport from its lower left corner; z is the distance along the view, negative behind
  // the camera.
  Vector3 toViewport(Vector3 world) const;
  Vector3 toWorld(Vector3 inViewport) const;
  bool sees(Vector3 centre, float radius) const;  // a part of this sphere lies in view
  // Whatever stands within the sphere: its shadow may lie in view, on the ground or on the way there.
  bool seesShadow(Vector3 centre, float radius, Vector3 sunWay) const;

  // Stands where something of that width and height fills a part of the viewport, as a monster behind a menu
  // does. An empty part leaves it in the middle of the thing.
  void fill(const Rect& part, Vector3 middle, Vector2 size, Quaternion rotation);

  static const std::vector<Camera*>& inOrder();  // the enabled ones, the lowest order first

  FIELDS(fieldOfView, horizontal, orthographicSize, near, far, order)
  COMPONENT(Camera)
};

constexpr float degreesToRadians = 3.14159265f / 180;

// The same view across the other edge: degrees, and the shape of the screen.
float verticalFromHorizontal(float degrees, float aspect);
