#include "engine/screens/show.h"

#include <fstream>
#include <unistd.h>

#include "engine/screens/image.h"
#include "engine/screens/mesh_effects.h"
#include "engine/screens/smart_text.h"
#include "engine/screens/window_sizer.h"
#include "screen_fixture.h"

using Shows = ScreenTest;

TEST_F(Shows, ScreenPreviewsAreReloadedWhenTheirFileChanges) {
  const auto folder = std::filesystem::temp_directory_path() / ("ironpace-show-" + std::to_string(getpid()));
  std::filesystem::create_directories(folder);
  const auto write = [&](const std::string& text) {
    std::ofstream(folder / "ShowTest.txt") << text;
    // Seconds added to the file's time. Each write needs another time, or the preview does not notice it.
    static int age = 0;
    std::filesystem::last_write_time(
        folder / "ShowTest.txt", std::filesystem::file_time_type::clock::now() + std::chrono::seconds(++age));
    for (int i = 0; i < 15; ++i) frame();
  };
  const auto words = [this] {
    const auto label = scene.root().child("Show")->findWithin<SmartText>();
    return label ? label->text : "";
  };
  resources().addFolder(folder);
  top.destroyNow();
  write("size=300,100\nTitle  :SmartText \"\" sample=\"A gift!\"\n");
  previewResource(scene, "ShowTest");
  frame(), frame();
  EXPECT_EQ(words(), "A gift!");
  write("size=300,100\nTitle  :SmartText \"Two\"\n");
  EXPECT_EQ(words(), "Two");
  write("size=300,100\nTitle  :Txet \"Three\"\n");
  // The preview shows the error in place of the screen.
  EXPECT_NE(words().find("ShowTest.txt:2"), std::string::npos) << words();
  EXPECT_EQ(loggedErrors("there is no component 'Txet'"), 1);
  write("size=300,100\nTitle  :SmartText \"Four\"\n");
  EXPECT_EQ(words(), "Four");
  SmartText::showsSamples = false;
  std::filesystem::remove_all(folder);
}

TEST_F(Shows, WindowSizerKeepsScreensInsideTheSafeArea) {
  screen().resize(1000, 2000);
  SceneObject& root = box(top, "Root");
  auto& sizer = root.add<WindowSizer>();
  frame();
  EXPECT_EQ(seen(root), (Rect{0, 0, 1000, 2000}));
  EXPECT_FALSE(sizer.HaveSafeArea);
  screen().safeArea = {0, 50, 1000, 1850};
  frame();
  EXPECT_EQ(seen(root), (Rect{0, 100, 1000, 1850}));
  EXPECT_TRUE(sizer.HaveSafeArea);
}

TEST_F(Shows, WindowSizerScalesRootsDownOnSlimPhones) {
  SceneObject& root = box(top, "Root");
  root.add<WindowSizer>().slim = 0.8f;
  SceneObject& corner = box(root, "Corner", {10, 10, 100, 50});
  frame();
  EXPECT_EQ(seen(corner), (Rect{10, 10, 100, 50}));
  for (const int height : {2553, 2700}) {
    screen().resize(1242, height);
    frame();
    EXPECT_EQ(seen(root), (Rect{0, 0, 1242, float(height)}));
    EXPECT_EQ(seen(corner), (Rect{8, 8, 80, 40}));
  }
}

TEST_F(Shows, AnImageIsDrawnWithItsGradientAndShadow) {
  SceneObject& object = box(top, "Plate", {0, 0, 100, 100});
  auto& image = object.add<Image>();
  auto& gradient = object.add<GradientColor>();
  gradient.first = {1, 0, 0, 1};
  gradient.second = {0, 0, 1, 1};
  frame();
  const auto& v = canvas.updatedDrawList().vertices;
  EXPECT_EQ(v[0].colour, (Colour{0, 0, 1, 1}).bytes());  // the lower edge has the gradient's second colour
  EXPECT_EQ(v[2].colour, (Colour{1, 0, 0, 1}).bytes());
  auto& shadow = object.add<Shadow>();
  frame();
  EXPECT_EQ(canvas.updatedDrawList().vertices.size(), 8);
  EXPECT_EQ(canvas.updatedDrawList().vertices[0].at, (Vector2{4, 2208 - 104}));
  shadow.setEnabled(false);
  frame();
  EXPECT_EQ(canvas.updatedDrawList().vertices.size(), 4);
  image.alpha = 0;
  frame();
  EXPECT_TRUE(canvas.updatedDrawList().vertices.empty());
  EXPECT_TRUE(canvas.topmost({50, 2208 - 50}));  // an image whose own `alpha` is 0 can still be touched
}
