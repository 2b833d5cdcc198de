// Reads a scene file. Most lines place a model from the file's folder or from content/Models; '#' begins a
// comment:
//
//   like street.txt              adds everything from that file
//   mood evening
//   floor yes                    adds a plain floor, for scenes without a street
//   camera 0,11,17 look=0,3,0 view=46
//   dino at=0,0,-2 turn=15 scale=1.2 clip=roar time=0.5
//   puff at=1,0,2 tilt=30 tint=1,.4,.1
//   jeep turn=52 flat=.1         multiplies only its height
#pragma once
#include <math/vec3.h>
#include <string>
#include <vector>

struct Thing {
  std::string model;  // path of the .glb
  filament::math::float3 at{0};
  // In degrees. The model is first tilted forward, then turned to the left (seen from above).
  float turn = 0, tilt = 0;
  filament::math::float3 tint{1};
  float scale = 1, flat = 1;
  std::string clip;
  float time = 0;  // the moment of `clip` that the picture shows, in seconds
};

struct SceneFile {
  std::string mood = "evening";
  bool floor = false;
  filament::math::float3 eye{0, 11, 17}, look{0, 3, 0};
  float view = 46;  // degrees across the width of the picture
  std::vector<Thing> things;

  static SceneFile read(const std::string& path);

 private:
  void add(const std::string& path);
};
