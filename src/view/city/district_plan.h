#pragma once
#include <string>
#include <vector>

#include "engine/scene/vector.h"

// What stands where in a district. A street leads from north to south; at two crossings others cut it.
namespace PlayerView {
struct CityPart {
  std::string part;  // of content/Districts/: a road tile, a square, a gap
  Vector3 place;
  float turn = 0;  // degrees
};
struct DistrictPlan {
  std::vector<CityPart> ground;   // models, which stay as they are
  std::vector<CityPart> squares;  // rows of houses round a yard
  std::vector<CityPart> streets;  // what stands on the road and at its kerb
  CityPart vista;                 // in the axis of the street: what the whole way leads to
};
// Another one for each district, and always the same for the same.
DistrictPlan planDistrict(int number);
}  // namespace PlayerView
