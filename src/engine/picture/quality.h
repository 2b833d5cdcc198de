#pragma once
#include "engine/fields/fields.h"

// How much the device can draw. Whoever rates the device sets it.
struct Quality {
  float renderScale = 1;  // of the screen's size, for the world at most; screens are always sharp
  int samples = 1;        // of each pixel; 4 give smooth edges
  bool shadows = true;
  int shadowMap = 2048;  // pixels along each side
  bool trails = true;
  float detail = 1, shade = 1;  // times the distance from the fight at which houses are whole, cast shadows
  float pictures = 1;           // times the pixels along each side of icons, portraits and photos
  FIELDS(renderScale, samples, shadows, shadowMap, trails, detail, shade, pictures)
};

inline Quality& quality() {
  static Quality quality;
  return quality;
}
