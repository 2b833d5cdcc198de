#pragma once
#include <gtest/gtest.h>

#include "engine/content/resources.h"
#include "engine/device/screen.h"
#include "engine/scene/scene.h"
#include "engine/screens/canvas.h"
#include "engine/screens/rect.h"
#include "engine/screens/style.h"

// Base of tests for screens: an empty canvas on a phone with 1242 x 2208 pixels, where design pixels are real
// pixels.
class ScreenTest : public testing::Test {
 protected:
  ScreenTest() {
    static const bool ready = (loadStyle(), true);
    EXPECT_TRUE(ready);
    screen().resize(1242, 2208);
  }
  ~ScreenTest() override { screen().resize(1080, 1920); }

  // Adds an object at `r`, in pixels from its parent's upper left corner. Rows, columns and grids will move
  // the object.
  SceneObject& box(SceneObject& parent, const std::string& name, Rect r = {}) {
    SceneObject& object = parent.addChild(name);
    object.rect = std::make_unique<RectTransform>();
    object.rect->anchorMin = object.rect->anchorMax = {0, 1};
    object.rect->offsetMin = {r.x, -r.y - r.height};
    object.rect->offsetMax = {r.x + r.width, -r.y};
    return object;
  }
  // Returns where the object is on the screen, in pixels from the upper left corner.
  Rect seen(SceneObject& object) {
    const Rect view = rectInViewport(object);
    const auto w = static_cast<float>(screen().width), h = static_cast<float>(screen().height);
    const auto whole = [](float f) { return std::round(f * 100) / 100; };
    return {whole(view.x * w), whole((1 - view.y - view.height) * h), whole(view.width * w),
            whole(view.height * h)};
  }
  void frame() { scene.frame(1.0 / 30); }

  Clock clock;
  Scene scene{clock};
  SceneObject& top = scene.root().addChild("Screen");
  Canvas& canvas = top.add<Canvas>();
};
