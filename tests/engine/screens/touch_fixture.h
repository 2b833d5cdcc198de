#pragma once
#include "engine/device/input.h"
#include "engine/screens/image.h"
#include "engine/screens/touch_input.h"
#include "screen_fixture.h"

// Base of tests with touches, on a phone with 100 pixels per centimetre.
class TouchTest : public ScreenTest {
 protected:
  TouchTest() { screen().dpi = 254; }
  ~TouchTest() override { screen().dpi = 420; }

  SceneObject& plate(const std::string& name, Rect r, SceneObject* parent = nullptr) {
    SceneObject& object = box(parent ? *parent : top, name, r);
    object.add<Image>();
    return object;
  }
  // Returns the position as input() expects it: measured from the lower left corner, not from the upper left
  // one.
  static Vector2 at(float x, float y) { return {x, 2208 - y}; }
  void press(float x, float y) { input().pressed(at(x, y)), frame(); }
  void move(float x, float y) { input().moved(at(x, y)), frame(); }
  void release(float x, float y) { input().released(at(x, y)), frame(); }
  void tap(float x, float y) { press(x, y), release(x, y); }

  TouchInput& touch = scene.root().addChild("Touch").add<TouchInput>();
};
