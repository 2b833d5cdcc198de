#pragma once
#include "engine/fields/fields.h"
#include "engine/scene/vector.h"

// The light of a whole scene. Colours are linear red, green and blue, and may be brighter than 1.
struct Mood {
  FreeText id;

  Vector3 sun{1, 1, 1};
  float sunStrength = 300;             // thousand lux
  Vector3 sunWay{0.6f, -0.6f, -0.4f};  // where it shines to
  Vector3 second{0, 0, 0};             // another light, without shadows
  float secondStrength = 0;
  Vector3 secondWay{0, -1, 0};
  Vector3 above{0.5f, 0.5f, 0.5f},
      below{0.5f, 0.5f, 0.5f};  // what comes from everywhere, and up from the ground
  float ambient = 25;           // thousand lux

  Vector3 haze{0.5f, 0.5f, 0.5f};
  float fogStart = 25, fogEnd = 125;  // away from the camera,
  float fogStartForEvo = 2,
        fogEndForEvo = 8;  // and so much farther for each tier of the monster that is seen
  Vector3 skyLow{0.5f, 0.5f, 0.5f}, skyMiddle{0.5f, 0.5f, 0.5f}, skyHigh{0.5f, 0.5f, 0.5f};
  Vector3 cloudShade{0.5f, 0.5f, 0.5f}, cloudLight{1, 1, 1};

  Vector3 windowA, windowB, lamp;  // what glows
  Vector3 rim;                     // the edges of all figures, so that they stand out from the haze

  float groundFog = 0;  // how thick: 0 to 1
  float groundFogHeight = 0.6f;
  float groundFogNear = 10;     // fades away nearer to the camera than this
  float groundFogSpeed = 0.3f;  // units a second
  Vector3 groundFogColour{0.5f, 0.5f, 0.5f};

  friend bool operator==(const Mood&, const Mood&) = default;
  WORDS(id)
  FIELDS(id, sun, sunStrength, sunWay, second, secondStrength, secondWay, above, below, ambient, haze,
         fogStart, fogEnd, fogStartForEvo, fogEndForEvo, skyLow, skyMiddle, skyHigh, cloudShade, cloudLight,
         windowA, windowB, lamp, rim, groundFog, groundFogHeight, groundFogNear, groundFogSpeed,
         groundFogColour)
};

// Part of the way from one mood to the other. What glows is already the new one's, the ground fog still the
// old one's.
Mood between(const Mood& from, const Mood& to, float share);
