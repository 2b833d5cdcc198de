#include "data/world/city_scene.h"

#include "engine/content/check.h"

namespace data {
bool IsUsable(DistrictAvailability where, std::string_view districtType) {
  using enum DistrictAvailability;
  const auto wanted = districtType == "Residential"  ? Residential
                      : districtType == "Industrial" ? Industrial
                                                     : City;
  return (static_cast<int>(where) & static_cast<int>(wanted)) != 0;
}

void DistrictData::checkContent() const { checkNamesExist({{"resource", m_districtDefinition}}); }
}  // namespace data
