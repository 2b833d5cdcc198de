#pragma once
#include "engine/fields/fields.h"

// How detailed the game's image is. Each performance level of the game has its own values.
struct Quality {
  // Highest resolution of the 3D world, as a share of the screen's. Menus and HUD always have full
  // resolution.
  float renderScale = 1;
  int samples = 1;  // samples for each pixel; 4 give smooth edges
  bool shadows = true;
  int shadowMap = 2048;  // size of the shadow map: pixels along each side
  bool trails = true;
  bool grain = true;  // whether surfaces have a fine grain and small bumps
  float detail = 1;   // factor for the distance up to which houses have all details
  // Factor for the distance up to which props cast shadows. Below 1, small defenders and the trophies of
  // monsters cast none, nor do machines in a frenzy.
  float shade = 1;
  float pictures = 1;  // resolution of icons, portraits and photos, as a share of that in their files
  FIELDS(renderScale, samples, shadows, shadowMap, trails, grain, detail, shade, pictures)
};

inline Quality& quality() {
  static Quality quality;
  return quality;
}
