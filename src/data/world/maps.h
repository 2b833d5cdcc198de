#pragma once
#include "data/characters/enemies.h"
#include "data/world/cities.h"
#include "data/world/city_scene.h"
#include "engine/fields/demands.h"

namespace data {
// A district: who defends it, in which rhythm they come, and how it looks.
struct MapData {
  static constexpr std::string_view table = "Data/DatabaseObjects/MapDatabase";
  FreeText m_id;
  bool m_isBossLevel = false;
  Required<RowOf<DistrictTypeDefinitionData>> m_districtType;
  Required<RowOf<MoodData>> m_districtMoodId;
  float m_difficultyMultiplier = 1;                     // of the defenders' health and damage
  Positive<SmallCount> m_groupsRequiredToProgress = 1;  // so many defenders fall before the district is won
  Required<std::vector<Required<RowOf<EnemyGroupData>>>> m_groupIds;  // they come in turn
  std::vector<SmallCount> m_groupSpacing;      // how far each stands from the one before
  Positive<SmallCount> m_groupsBeforeGap = 1;  // after so many groups nobody comes before all have fallen
  SmallCount m_maxEnemiesToSpawnNextGroup;     // else the next comes when so many are left
  bool m_loop = false;
  WORDS(m_id)
  FIELDS(m_id, m_isBossLevel, m_districtType, m_districtMoodId, m_difficultyMultiplier,
         m_groupsRequiredToProgress, m_groupIds, m_groupSpacing, m_groupsBeforeGap,
         m_maxEnemiesToSpawnNextGroup, m_loop)
};

// The districts by their number, from 0. Behind the last one the tail repeats.
class MapDatabase : public TypedDatabase<MapData> {
 public:
  MapDatabase() = default;
  explicit MapDatabase(std::vector<MapData>);

  const MapData* GetNextMap(int district) const;  // none below 0
  int LoopIndex() const { return m_loopIndex; }   // -1 if none loops
  int bossesBefore(int district) const;

 private:
  int m_loopIndex = -1;
  std::vector<int> m_bossesBefore{0};  // each row, and the end
};

struct Tutorial_MapDatabase : MapDatabase {
  using MapDatabase::MapDatabase;
  static constexpr std::string_view table = "Data/DatabaseObjects/Tutorial_MapDatabase";
};
struct BossHunt_MapDatabase : MapDatabase {
  using MapDatabase::MapDatabase;
  static constexpr std::string_view table = "Data/DatabaseObjects/BossHunt_MapDatabase";
};

// The bosses that hold no city, in the order in which they are met. The same one may stand here twice.
struct BossListData : BossData {
  static constexpr std::string_view table = "Data/DatabaseObjects/BossListDatabase";
  CharacterId m_id;
  bool m_loop = false;
  void checkContent() const;  // the button that calls him shows his face, the banner his name
  WORDS(m_id)
  FIELDS_OF(BossData, m_id, m_loop)
};
class BossListDatabase : public TypedDatabase<BossListData> {
 public:
  BossListDatabase() = default;
  explicit BossListDatabase(std::vector<BossListData>);
  const BossListData& GetNextBoss(int bossesKilled) const;
  void GetDefinitionByStringId(std::string_view) const = delete;  // a boss may come several times

 private:
  int m_loopIndex = -1;
};

struct Tutorial_BossListDatabase : BossListDatabase {
  using BossListDatabase::BossListDatabase;
  static constexpr std::string_view table = "Data/DatabaseObjects/Tutorial_BossListDatabase";
};
struct BossHunt_BossListDatabase : BossListDatabase {
  using BossListDatabase::BossListDatabase;
  static constexpr std::string_view table = "Data/DatabaseObjects/BossHunt_BossListDatabase";
};
}  // namespace data
