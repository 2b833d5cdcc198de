#include "engine/screens/sketch.h"

#include "engine/device/input.h"
#include "engine/screens/scroll.h"
#include "engine/screens/touch_input.h"
#include "screen_fixture.h"

namespace {
struct Console : Component {
  std::string line, ran;
  bool shown = true;
  int clicks = 0;
  void update() override {
    if (!shown) return;
    Sketch& sketch = sketchOf(scene());
    sketch.box({0, 0, 500, 100}, {1, 0, 0, 1});
    if (sketch.field({0, 0, 400, 100}, line)) ran += line + ";";
    clicks += sketch.button({400, 0, 100, 100}, "Run");
    sketch.beginList({0, 200, 400, 300}, 1000);
    for (int i = 0; i < 10; ++i) sketch.label({0, float(i) * 100, 400, 100}, std::to_string(i));
    sketch.endList();
  }
};
}  // namespace

using Sketches = ScreenTest;

TEST_F(Sketches, AreSaidAnewEachFrame) {
  scene.root().addChild("Touch").add<TouchInput>();
  auto& console = scene.root().addChild("Console").add<Console>();
  const auto touch = [this](float x, float y, float toY) {
    input().pressed({x, 2208 - y}), frame();
    input().moved({x, 2208 - toY}), frame();
    input().released({x, 2208 - toY}), frame();
  };
  for (int i = 0; i < 3; ++i) frame();
  touch(450, 50, 50);
  frame();
  EXPECT_EQ(console.clicks, 1);

  touch(100, 50, 50);
  input().typed("gain coin 5");
  frame();
  EXPECT_EQ(console.line, "gain coin 5");
  input().keyDown(Key::Enter);
  frame();
  frame();
  EXPECT_EQ(console.ran, "gain coin 5;");

  touch(100, 450, 250);
  EXPECT_GT(sketchOf(scene).object().findBelow<ScrollRect>()->offset().y, 150);

  const int objects = SceneObject::living();
  for (int i = 0; i < 10; ++i) frame();
  EXPECT_EQ(SceneObject::living(), objects);
  console.shown = false;
  frame();
  EXPECT_EQ(objectAt({450, 2208 - 50}), nullptr);
}
