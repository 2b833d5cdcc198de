#include "view/city/district_plan.h"

#include <cstdlib>

namespace PlayerView {
namespace {
constexpr float tile = 25;
constexpr int ahead = 2;  // tiles to the south and to the north of the middle one

CityPart at(const char* part, float x, float z, float turn) { return {part, {x * tile, 0, z * tile}, turn}; }
}  // namespace

DistrictPlan planDistrict(int number) {
  DistrictPlan plan;
  const int shift = number % 2;
  for (int row = -ahead; row <= ahead; ++row) {
    const bool crosses = (row + ahead + shift) % 2 == 1;
    const float z = float(row);
    plan.ground.push_back(at(crosses ? "crossing" : "straight", 0, z, 0));
    plan.streets.push_back(at(crosses ? "crossing" : "straight", 0, z, float(180 * ((number + row) & 1))));
    for (const float side : {-1.f, 1.f}) {
      plan.ground.push_back(at(crosses ? "crossing" : "straight", side, z, 0));
      plan.ground.push_back(at("border", 2 * side, z, 0));
      // Where no street leads away, houses close the row.
      if (!crosses) plan.squares.push_back(at("gap", side / 2, z, -90 * side));
      if (crosses) plan.squares.push_back(at("gap", 1.5f * side, z, -90 * side));
      if (row == ahead) continue;
      const int kind = std::abs(number * 3 + row * 2 + int(side));
      plan.squares.push_back(
          at(kind % 2 ? "square-1" : "square-2", side / 2, z + 0.5f, float(90 * (kind % 4))));
    }
  }
  for (int column = -2; column <= 2; ++column) {
    plan.ground.push_back(at("border", float(column), -ahead - 1, 0));
    plan.ground.push_back(at("border", float(column), -ahead - 2, 0));
    plan.ground.push_back(at("border", float(column), ahead + 1, 0));
  }
  plan.vista = at("vista", 0, -ahead - 0.5f, 0);
  return plan;
}
}  // namespace PlayerView
