#pragma once
#include "data/enums/growing.h"
#include "engine/fields/fields.h"
#include "engine/scene/colour.h"
#include "engine/scene/vector.h"

namespace GameLogic {
// The light and colours of a themed room. Nothing uses this yet: the city's districts use data::MoodDatabase.
struct DungeonMood {
  static constexpr std::string_view table = "JDW/DungeonMoods";
  FreeText Id;
  Colour AmbientLightColor{0, 0, 0, 1};
  Colour MainLightColor;
  float MainLightIntensity = 1;
  Vector3 MainLightDirection{50, -100, 0};  // the rotation of the main light, in degrees
  Colour SecondaryLightColor{0, 0, 0, 1};
  float SecondaryLightIntensity = 0;
  Vector3 SecondaryLightDirection;
  Colour FogColor{28 / 255.f, 172 / 255.f, 155 / 255.f, 1};
  Colour BackgroundColor{30 / 255.f, 88 / 255.f, 86 / 255.f, 1};
  Colour HeroLightColor{240 / 255.f, 128 / 255.f, 128 / 255.f, 1};
  float HeroLightIntensity = 1.2f, HeroLightRange = 5;
  float HorizontalFogStartTerm = 12, HorizontalFogEndTerm = 28;
  data::EffectType Weather{};
  WORDS(Id)
  FIELDS(Id, AmbientLightColor, MainLightColor, MainLightIntensity, MainLightDirection, SecondaryLightColor,
         SecondaryLightIntensity, SecondaryLightDirection, FogColor, BackgroundColor, HeroLightColor,
         HeroLightIntensity, HeroLightRange, HorizontalFogStartTerm, HorizontalFogEndTerm, Weather)
};
namespace DungeonMoodResources {
const DungeonMood* getResource(std::string_view id);  // null if there is no such mood
}
}  // namespace GameLogic
