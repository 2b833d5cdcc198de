#pragma once
#include "engine/scene/colour.h"
#include "engine/scene/layers.h"
#include "engine/scene/listed.h"
#include "engine/system/token.h"

// Shows the world from its object's position, in the object's direction.
class Camera : public Listed<Camera> {
 public:
  float fieldOfView = 60;      // angle of view in degrees: vertical, or horizontal if `horizontal` is true
  bool horizontal = false;     // whether fieldOfView is measured from left to right, not from bottom to top
  float orthographicSize = 0;  // half the view's height in metres, without perspective; 0: with perspective
  float near = 0.3f, far = 100;
  int order = 0;  // cameras with a higher order draw over the others
  LayerMask layers = AllLayers & ~maskOf(Layer::TransparentFX, Layer::Invisible, Layer::UI);
  Rect viewport{0, 0, 1, 1};  // the part of the screen that it fills, as shares from the lower left corner
  Switch covered;             // stops drawing while a token from covered.hold() exists

  float aspect() const;  // width of the viewport divided by its height
  float verticalFieldOfView() const;
  Vector3 right() const;  // the direction in the world that points to the right on the screen
  Vector3 up() const;

  // Returns x and y as shares of the viewport, and z in metres ahead of the camera.
  Vector3 toViewport(Vector3 world) const;
  Vector3 toWorld(Vector3 inViewport) const;
  // Whether a part of this sphere is in view, even if something hides it.
  bool sees(Vector3 centre, float radius) const;
  // Whether the shadow of an object in this sphere can be in view.
  bool seesShadow(Vector3 centre, float radius, Vector3 sunWay) const;

  // Moves the camera until an object of this size fills `part` of the viewport.
  void moveToFill(const Rect& part, Vector3 middle, Vector2 size, Quaternion rotation);

  static const std::vector<Camera*>& enabledInOrder();  // returns the enabled cameras, lowest order first

  FIELDS(fieldOfView, horizontal, orthographicSize, near, far, order)
  COMPONENT(Camera)
};

constexpr float degreesToRadians = 3.14159265f / 180;

// Converts a horizontal field of view into a vertical one, in degrees.
float verticalFromHorizontal(float degrees, float aspect);
