#include "data/world/city_scene.h"

namespace data {
bool DistrictAvailabilityData::IsUsable(std::string_view districtType) const {
  if (districtType == "Residential") return m_residential;
  if (districtType == "Industrial") return m_industrial;
  return m_city;
}
}  // namespace data
