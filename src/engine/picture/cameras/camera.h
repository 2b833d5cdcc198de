#pragma once
#include "engine/scene/colour.h"
#include "engine/scene/layers.h"
#include "engine/scene/listed.h"
#include "engine/system/token.h"

// Looks at the world from its object's position, straight ahead. sees() also works without a window.
class Camera : public Listed<Camera> {
 public:
  float fieldOfView = 60;   // angle of view in degrees: vertical, or horizontal if `horizontal` is true
  bool horizontal = false;  // whether fieldOfView is measured from left to right, not from bottom to top
  // Half the height of the view in metres, for a view without perspective. 0: the view has perspective.
  float orthographicSize = 0;
  float near = 0.3f, far = 100;
  int order = 0;  // cameras with a higher order draw over the others
  LayerMask layers = AllLayers & ~maskOf(Layer::TransparentFX, Layer::Invisible, Layer::UI);
  // The part of the phone's screen that the camera fills, in shares of the screen from its lower left corner.
  Rect viewport{0, 0, 1, 1};
  // While a menu that hides the whole view holds this switch, the camera draws nothing; sees() still works.
  Switch covered;

  float aspect() const;  // width of the viewport divided by its height
  float verticalFieldOfView() const;
  Vector3 right() const;  // the direction in the world that points to the right on the screen
  Vector3 up() const;

  // Returns the position in the viewport: x and y as shares from its lower left corner, z in metres ahead of
  // the camera.
  Vector3 toViewport(Vector3 world) const;
  Vector3 toWorld(Vector3 inViewport) const;
  // Returns false only if the sphere is completely out of view. Ignores objects that hide the sphere.
  bool sees(Vector3 centre, float radius) const;
  // Whether the shadow of an object in this sphere can be in view.
  bool seesShadow(Vector3 centre, float radius, Vector3 sunWay) const;

  // Turns the camera to `rotation`, and moves it until something of this size at `middle` fills `part` of the
  // viewport.
  void moveToFill(const Rect& part, Vector3 middle, Vector2 size, Quaternion rotation);

  static const std::vector<Camera*>& enabledInOrder();  // returns the enabled cameras, lowest order first

  FIELDS(fieldOfView, horizontal, orthographicSize, near, far, order)
  COMPONENT(Camera)
};

constexpr float degreesToRadians = 3.14159265f / 180;

// Converts a horizontal field of view into a vertical one, in degrees. `aspect` is width divided by height.
float verticalFromHorizontal(float degrees, float aspect);
