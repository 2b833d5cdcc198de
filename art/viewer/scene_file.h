// What a scene file says. One thing a line: a model that lies beside the file or in content/Models, then name=value pairs;
// '#' begins a comment.
//
//   like street.txt              everything that stands there
//   mood evening
//   floor yes                    a plain floor, when there is no street
//   camera 0,11,17 look=0,3,0 view=46
//   dino at=0,0,-2 turn=15 scale=1.2 clip=roar time=0.5
//   puff at=1,0,2 tilt=30 tint=1,.4,.1
//   jeep turn=52 flat=.1         its height alone times that
#pragma once
#include <math/vec3.h>

#include <string>
#include <vector>

struct Thing {
  std::string model;  // path of the .glb
  filament::math::float3 at{0};
  float turn = 0, tilt = 0;  // degrees to the left, seen from above; before that, forward
  filament::math::float3 tint{1};
  float scale = 1, flat = 1;
  std::string clip;
  float time = 0;  // seconds
};

struct SceneFile {
  std::string mood = "evening";
  bool floor = false;
  filament::math::float3 eye{0, 11, 17}, look{0, 3, 0};
  float view = 46;  // degrees across the picture's width
  std::vector<Thing> things;

  static SceneFile read(const std::string& path);

 private:
  void add(const std::string& path);
};
