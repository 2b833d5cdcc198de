#pragma once
#include "data/tables/stat_increase_data.h"
#include "data/tables/typed_database.h"
#include "engine/fields/fields.h"

namespace data {
// How many coins defenders, buildings and street furniture contain, from district m_districtThreshold on.
struct DistrictSoftCurrencyData {
  static constexpr std::string_view table = "Data/DatabaseObjects/DistrictSoftCurrencyDatabase";
  ENUM_MEMBER(IncreaseType, Enemy, Building, Prop)
  int m_districtThreshold = 0;
  float m_softCurrencyPerDistrictIncrease = 0;
  float m_softCurrencyEnemyScale = 1;
  float m_softCurrencyBuildingScale = 1;
  float m_softCurrencyPropScale = 1;
  float m_progressHelper = 0;
  // Seconds of absence for which the player gets the coins of one defeated defender, up to
  // m_offlineMaxEnemyKills defenders.
  float m_offlineSecondsPerKill = 20;
  float m_offlineMaxEnemyKills = 30240;

  std::string Id() const { return std::to_string(m_districtThreshold); }
  int LevelThreshold() const { return m_districtThreshold; }
  float GetIncrease(IncreaseType) const { return m_softCurrencyPerDistrictIncrease; }
  float GetScale(IncreaseType) const;
  float GetProgressHelper(IncreaseType) const { return m_progressHelper; }
  WORDS(m_districtThreshold)
  FIELDS(m_districtThreshold, m_softCurrencyPerDistrictIncrease, m_softCurrencyEnemyScale,
         m_softCurrencyBuildingScale, m_softCurrencyPropScale, m_progressHelper, m_offlineSecondsPerKill,
         m_offlineMaxEnemyKills)
};
class DistrictSoftCurrencyDatabase : public TypedDatabase<DistrictSoftCurrencyData> {
 public:
  using TypedDatabase::TypedDatabase;
  double GetStatIncrease(DistrictSoftCurrencyData::IncreaseType type, int district) const {
    return StatIncreaseDataHelper::CalculateProgressStatIncrease(Definitions(), type, district);
  }
  const DistrictSoftCurrencyData* GetTierForLevel(int district) const {
    return StatIncreaseDataHelper::GetTierForLevel(Definitions(), district);
  }
};
}  // namespace data
