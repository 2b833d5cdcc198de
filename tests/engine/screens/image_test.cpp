#include "engine/screens/image.h"

#include <atomic>
#include <future>
#include <thread>

#include "../../folder.h"
#include "engine/screens/mask.h"
#include "engine/screens/sprite_resources.h"
#include "engine/system/log.h"
#include "engine/system/other_threads.h"
#include "screen_fixture.h"

namespace {
class Images : public ScreenTest {
 protected:
  Image& image(const std::string& sprite, Rect r, SceneObject* parent = nullptr) {
    auto& image = box(parent ? *parent : top, sprite, r).add<Image>();
    image.sprite = sprite;
    return image;
  }
  // Returns what is drawn, as rectangles in pixels from the upper left corner of the screen.
  std::vector<Rect> quads() {
    std::vector<Rect> all;
    frame();
    const auto& vertices = canvas.updatedDrawList().vertices;
    for (size_t i = 0; i < vertices.size(); i += 4) {
      const Vector2 low = vertices[i].at, high = vertices[i + 2].at;
      all.push_back({low.x, 2208 - high.y, high.x - low.x, high.y - low.y});
    }
    return all;
  }
};
}  // namespace

TEST_F(Images, AreFittedFilledAndStretchedBetweenTheirCorners) {
  Image& coin = image("coin", {100, 100, 200, 100});
  EXPECT_EQ(quads(), (std::vector<Rect>{{150, 100, 100, 100}}));
  coin.fit = Fit::cover;
  EXPECT_EQ(quads(), (std::vector<Rect>{{100, 100, 200, 100}}));
  coin.fit = Fit::stretch;
  coin.fill = 0.25f;
  EXPECT_EQ(quads(), (std::vector<Rect>{{100, 100, 50, 100}}));
  coin.way = FillWay::down;
  EXPECT_EQ(quads(), (std::vector<Rect>{{100, 100, 200, 25}}));
  coin.setEnabled(false);

  // The sprite "bar" has 96 x 64 pixels. Its borders, 30 pixels at the top and 32 at the other sides, are not
  // stretched.
  Image& bar = image("bar", {0, 0, 200, 100});
  ASSERT_EQ(quads().size(), 9);
  EXPECT_EQ(quads()[4], (Rect{32, 30, 136, 38}));
  bar.fill = 0.5f;
  EXPECT_EQ(quads()[4], (Rect{32, 30, 36, 38}));
  bar.fill = 0.16f;  // the bar is now too narrow for its two ends, so these are scaled down
  EXPECT_EQ(quads().size(), 6);
  EXPECT_EQ(quads()[3], (Rect{16, 68, 16, 32}));
  bar.fill = 1;
  bar.centre = {0.25f, -1};
  EXPECT_EQ(quads()[4], (Rect{42, 30, 32, 38}));
  bar.hollow = true;
  EXPECT_EQ(quads().size(), 8);
}

TEST_F(Images, DamagedFilesAreInvisibleAndLoggedOnce) {
  const TestFolder folder;
  const std::string whole = readFile("content/Portraits/dino.png");
  writeFile(folder / "half.png", whole.substr(0, whole.size() / 2));
  writeFile(folder / "empty.png", "");
  writeFile(folder / "begun.png", whole.substr(0, 10));
  resources().addFolder(folder);
  for (int times = 0; times < 2; ++times) {
    const auto half = SpriteResources::getSprite("half");
    ASSERT_TRUE(half);
    EXPECT_EQ(half->sheet->opacity({0.5f, 0.5f}), 0);
    EXPECT_EQ(half->size, SpriteResources::getSprite("dino")->size);
    EXPECT_FALSE(SpriteResources::getSprite("empty"));
    EXPECT_FALSE(SpriteResources::getSprite("begun"));
  }
  EXPECT_EQ(loggedErrors("half.png: Read Error"), 1);
  EXPECT_EQ(loggedErrors("not a PNG picture"), 2);
}

TEST_F(Images, AreLoadedAtOnceEvenIfAllThreadsAreBusy) {
  std::promise<void> end;
  const auto ends = end.get_future().share();
  const auto late = std::make_shared<std::atomic<int>>(0);
  for (int i = 0; i < 8; ++i) {  // enough tasks to keep all 4 worker threads of the game busy
    runOnWorker([ends, late] {
      if (ends.wait_for(std::chrono::seconds(5)) != std::future_status::ready) ++*late;
    });
  }
  const auto coin = SpriteResources::getSprite("coin")->sheet;
  EXPECT_FALSE(coin->pixels(false));
  EXPECT_GT(coin->pixels(true)->width, 0);
  EXPECT_EQ(*late, 0);
  end.set_value();
}

TEST_F(Images, AreAveragedWhenScaledDown) {
  Pixels pixels(3, 2);
  for (size_t i = 0; i < 6; ++i) pixels.rgba[i * 4 + i % 2] = uint8_t(30 * (i + 1));
  const Pixels half = scaledDown(pixels, 0.5f);
  ASSERT_EQ(std::pair(half.width, half.height), std::pair(2, 1));
  EXPECT_EQ(half.rgba, (std::vector<uint8_t>{35, 50, 0, 0, 55, 70, 0, 0}));
  pixels.rgba.assign(24, 255);
  EXPECT_EQ(scaledDown(pixels, 0.7f).rgba, std::vector<uint8_t>(8, 255));
}

TEST_F(Images, CanBeFilledClockwise) {
  Image& disc = image("disc", {0, 0, 100, 100});
  disc.way = FillWay::clock;
  for (const float left : {0.7f, 0.25f, 0.1f, 0.0f}) {
    disc.fill = left;
    frame();
    const auto& v = canvas.updatedDrawList().vertices;
    float area = 0;
    for (size_t i = 0; i < v.size(); i += 4) {
      const Vector2 a = v[i + 1].at - v[i].at, b = v[i + 2].at - v[i].at;
      area += (a.y * b.x - a.x * b.y) / 2;
      EXPECT_LE(v[i + 2].at.x, left <= 0.5f ? 50.01f : 100.01f);
    }
    if (left == 0.25f || left == 0) EXPECT_NEAR(area, left * 10000, 1);
    if (left == 0.1f) EXPECT_NEAR(area, 0.5f * 50 * 50 * std::tan(0.2f * 3.14159f), 1);
  }
}

TEST_F(Images, AreRedrawnOnlyAfterAChange) {
  SceneObject& window = box(top, "Window", {100, 100, 300, 300});
  window.add<Mask>();
  Image& first = image("coin", {250, 0, 100, 100}, &window);
  Image& below = image("gem", {0, 400, 100, 100}, &window);
  ASSERT_EQ(quads().size(), 1);  // the gem lies outside the window and is not drawn
  EXPECT_EQ(canvas.updatedDrawList().parts[0].clip, (Rect{100, 2208 - 400, 300, 300}));
  const unsigned version = canvas.updatedDrawList().version;
  frame();
  EXPECT_EQ(canvas.updatedDrawList().version, version);

  const std::vector<std::function<void()>> changes{
      [&] {
        setAnchoredPosition(below.object(), {50, -250});
      },
      [&] { first.colour.a = 0.5f; },
      [&] { window.rect->alpha = 0.5f; },
      [&] { first.object().setSiblingIndex(1); },
      [&] { first.setEnabled(false), below.setEnabled(true); },
      [&] { first.setEnabled(true), below.setEnabled(false); },
      [&] { below.setEnabled(true); },
      [&] { first.object().setActive(false); },
      [&] { below.object().destroy(); },
  };
  for (size_t i = 0; i < changes.size(); ++i) {
    const unsigned before = canvas.updatedDrawList().version;
    changes[i]();
    frame();
    frame();
    EXPECT_EQ(canvas.updatedDrawList().version, before + 1) << "change " << i;
  }
  EXPECT_TRUE(canvas.updatedDrawList().vertices.empty());
}

TEST_F(Images, ShowTheLastSpriteThatWasSetBetweenTwoFrames) {
  Image& portrait = image("alien", {0, 0, 100, 100});
  ASSERT_EQ(quads().size(), 1);
  // Set another sprite and then the first one again, before a frame is drawn. The first one must be shown.
  for (const char* next : {"admiral", "alien"}) {
    portrait.sprite = next;
    portrait.resizeToSprite();
    setSize(portrait.object(), {100, 100});
  }
  ASSERT_EQ(quads().size(), 1);
  const auto shown = canvas.updatedDrawList().parts[0].sheet;
  EXPECT_EQ(shown, SpriteResources::getSprite("alien")->sheet);
  EXPECT_GT(shown->width, 0);
}

TEST_F(Images, ShareTheColoursOfTheirPalette) {
  Image &a = image("white", {0, 0, 10, 10}), &b = image("disc", {0, 20, 10, 10});
  a.palette = b.palette = "test";
  b.colour = {0.5f, 0.5f, 0.5f, 1};
  setPalette("test", {1, 0, 0, 1}, {0, 0, 1, 1});
  frame();
  const auto& v = canvas.updatedDrawList().vertices;
  EXPECT_EQ(v[v.size() - 4].colour, (Colour{0, 0, 0.5f, 1}).bytes());
  EXPECT_EQ(v[v.size() - 2].colour, (Colour{0.5f, 0, 0, 1}).bytes());
  setPalette("test", {0, 1, 0, 1}, {0, 1, 0, 1});
  frame();
  EXPECT_EQ(canvas.updatedDrawList().vertices[0].colour, (Colour{0, 1, 0, 1}).bytes());
}

TEST_F(Images, VertexColorObjectColoursAWholeMesh) {
  Mesh mesh;
  mesh.add(nullptr, 2);
  VertexColorObject(mesh).setColor({1, 0, 0, 1});
  ASSERT_EQ(mesh.vertices.size(), 8u);
  for (auto& vertex : mesh.vertices) EXPECT_EQ(vertex.colour, (Colour{1, 0, 0, 1}).bytes());
}

TEST_F(Images, LetTouchesThroughTheirTransparentParts) {
  Image& behind = image("white", {0, 0, 200, 200});
  Image& disc = image("disc", {0, 0, 200, 200});
  frame();
  EXPECT_EQ(canvas.topmost({4, 2204})->graphic, &disc);
  disc.solid = 0.5f;
  EXPECT_EQ(canvas.topmost({4, 2204})->graphic, &behind);
  EXPECT_EQ(canvas.topmost({100, 2108})->graphic, &disc);
  disc.object().rect->touchable = false;
  frame();
  EXPECT_EQ(canvas.topmost({100, 2108})->graphic, &behind);
  EXPECT_EQ(canvas.topmost({300, 2108}), nullptr);
}
