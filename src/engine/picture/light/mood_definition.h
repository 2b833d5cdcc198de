#pragma once
#include "engine/fields/fields.h"
#include "engine/scene/vector.h"

// The light of a whole scene. Colours are linear red, green and blue, and can be brighter than 1.
struct MoodDefinition {
  FreeText id;

  Vector3 sun{1, 1, 1};
  float sunStrength = 300;  // brightness of the sun, in thousands of lux; the real sun has about 100
  Vector3 sunWay{0.6f, -0.6f, -0.4f};  // direction in which the sunlight goes
  Vector3 second{0, 0, 0};             // colour of a second light, which casts no shadows
  float secondStrength = 0;
  Vector3 secondWay{0, -1, 0};
  Vector3 above{0.5f, 0.5f, 0.5f},  // colour of the light from the whole sky
      below{0.5f, 0.5f, 0.5f};      // colour of the light from the ground
  float ambient = 25;               // strength of the light from sky and ground, in thousands of lux

  Vector3 haze{0.5f, 0.5f, 0.5f};
  // Metres from the camera to where the fog begins, and to where it hides nearly everything.
  float fogStart = 25, fogEnd = 125;
  // Metres added to fogStart and fogEnd for each tier above the first: the camera then stands farther away.
  float fogStartForEvo = 2, fogEndForEvo = 8;
  Vector3 skyLow{0.5f, 0.5f, 0.5f}, skyMiddle{0.5f, 0.5f, 0.5f}, skyHigh{0.5f, 0.5f, 0.5f};
  Vector3 cloudShade{0.5f, 0.5f, 0.5f}, cloudLight{1, 1, 1};

  // Colours of what glows: lamps, and lit windows, which form two groups, A and B.
  Vector3 windowA, windowB, lamp;
  Vector3 rim;  // light on the edges of all models, so that they stand out from the haze
  // Colour factor of everything but characters and particles. A darker or bluer city lets them stand out.
  Vector3 city{1, 1, 1};

  float groundFog = 0;  // density of the fog on the ground, 0 to 1
  float groundFogHeight = 0.6f;
  float groundFogNear = 10;     // metres from the camera within which the ground fog is thinner
  float groundFogSpeed = 0.3f;  // metres per second that the ground fog drifts
  Vector3 groundFogColour{0.5f, 0.5f, 0.5f};

  friend bool operator==(const MoodDefinition&, const MoodDefinition&) = default;
  WORDS(id)
  FIELDS(id, sun, sunStrength, sunWay, second, secondStrength, secondWay, above, below, ambient, haze,
         fogStart, fogEnd, fogStartForEvo, fogEndForEvo, skyLow, skyMiddle, skyHigh, cloudShade, cloudLight,
         windowA, windowB, lamp, rim, city, groundFog, groundFogHeight, groundFogNear, groundFogSpeed,
         groundFogColour)
};

// Returns a mood between `from` (`share` 0) and `to` (1). Windows and lamps glow as in `to`; ground fog is as
// in `from`.
MoodDefinition blendMoods(const MoodDefinition& from, const MoodDefinition& to, float share);
