#include <gtest/gtest.h>

#include "engine/content/table.h"
#include "engine/picture/light/mood_lighting_handler.h"
#include "engine/scene/scene.h"

namespace {
struct Moods : testing::Test {
  Clock clock;
  Scene scene{clock};
  MoodLightingHandler& light = scene.root().add<MoodLightingHandler>();
  MoodDefinition day, night;

  Moods() {
    day.sunStrength = 100;
    night.sunStrength = 200;
    night.lamp = {2, 1, 0};
    night.groundFog = 1;
    light.now = day;
  }
  void frames(int count) {
    for (int i = 0; i < count; ++i) scene.frame(0.125);
  }
};
}  // namespace

TEST_F(Moods, BlendSmoothlyWithTheLampFirstAndTheGroundFogLast) {
  light.change(night, 1);
  EXPECT_EQ(light.now.lamp, night.lamp);
  EXPECT_FLOAT_EQ(light.now.sunStrength, 100);
  frames(2);
  EXPECT_FLOAT_EQ(light.now.sunStrength, 115.625f);
  frames(2);
  EXPECT_FLOAT_EQ(light.now.sunStrength, 150);
  EXPECT_EQ(light.now.groundFog, 0);
  frames(4);
  EXPECT_EQ(light.now, night);
}

TEST_F(Moods, StartABlendFromTheLightOnTheScreen) {
  light.change(night, 1);
  frames(4);
  light.change(day, 1);
  EXPECT_FLOAT_EQ(light.now.sunStrength, 150);
  frames(4);
  EXPECT_FLOAT_EQ(light.now.sunStrength, 125);
  light.change(night, 0);
  EXPECT_EQ(light.now, night) << "a blend of 0 seconds must end at once";
}

// Developers copy the printed row into content/Moods.txt, where it must give the same light as before.
TEST_F(Moods, ArePrintedAsATableRowThatReadsTheSame) {
  light.now = blendMoods(day, night, 0.3f);
  light.now.id = "dusk";
  const SourceFile file{"Moods.txt", Retreive(light)};
  std::vector<MoodDefinition> moods;
  Reader reader;
  readRows(parseNotation(file), &moods, typeOf<std::vector<MoodDefinition>>(), reader);
  EXPECT_EQ(moods.at(0), light.now);
}
