#pragma once
#include "data/characters/enemies.h"
#include "data/world/cities.h"
#include "data/world/city_scene.h"
#include "engine/fields/demands.h"

namespace data {
// A district: its defenders, when they appear, and how it looks.
struct MapData {
  static constexpr std::string_view table = "Data/DatabaseObjects/MapDatabase";
  FreeText m_id;
  bool m_isBossLevel = false;
  Required<RowOf<DistrictTypeDefinitionData>> m_districtType;
  Required<RowOf<MoodData>> m_districtMoodId;
  float m_difficultyMultiplier = 1;  // factor for enemies' health, attack damage and skill damage
  // The number of defenders, not of groups, to defeat before the district is won or its boss can be called.
  Positive<SmallCount> m_groupsRequiredToProgress = 1;
  // The groups of defenders, which appear one after the other. After the last one, the first one follows
  // again.
  Required<std::vector<Required<RowOf<EnemyGroupData>>>> m_groupIds;
  // For each group: how many spawn points usually stay free between this group and the one before.
  std::vector<SmallCount> m_groupSpacing;
  // Each time this many groups have appeared, the next one waits until all defenders near the monster are
  // defeated. A frenzy ignores this.
  Positive<SmallCount> m_groupsBeforeGap = 1;
  // The next group appears when no more than this many defenders are alive. Another limit applies in a
  // frenzy, and after m_groupsBeforeGap groups.
  SmallCount m_maxEnemiesToSpawnNextGroup;
  bool m_loop = false;
  WORDS(m_id)
  FIELDS(m_id, m_isBossLevel, m_districtType, m_districtMoodId, m_difficultyMultiplier,
         m_groupsRequiredToProgress, m_groupIds, m_groupSpacing, m_groupsBeforeGap,
         m_maxEnemiesToSpawnNextGroup, m_loop)
};

// The districts of a campaign by their number, from 0. After the last one, those with m_loop repeat for ever.
class MapDatabase : public TypedDatabase<MapData> {
 public:
  MapDatabase() = default;
  explicit MapDatabase(std::vector<MapData>);

  // Returns the district that comes after this many completed ones.
  const MapData* GetNextMap(int completedDistricts) const;
  int LoopIndex() const { return m_loopIndex; }  // index of the first district that repeats; -1 if none does
  int bossesBefore(int district) const;

 private:
  int m_loopIndex = -1;
  // For each district in the table, the number of bosses before it. The last entry is the number of all
  // bosses.
  std::vector<int> m_bossesBefore{0};
};

struct Tutorial_MapDatabase : MapDatabase {
  using MapDatabase::MapDatabase;
  static constexpr std::string_view table = "Data/DatabaseObjects/Tutorial_MapDatabase";
};
struct BossHunt_MapDatabase : MapDatabase {
  using MapDatabase::MapDatabase;
  static constexpr std::string_view table = "Data/DatabaseObjects/BossHunt_MapDatabase";
};

// A boss that is not the last one of its city: one row of BossListDatabase.
struct BossListData : IBossData {
  static constexpr std::string_view table = "Data/DatabaseObjects/BossListDatabase";
  CharacterId m_id;
  bool m_loop = false;
  void checkContent() const;  // throws if the boss has no portrait, or no name
  WORDS(m_id)
  template <class Walk>
  void fields(const Walk& see) {
    see("m_id", m_id);
    see("m_bossLevel", m_bossLevel);
    see("m_bossHealthMultiplier", m_bossHealthMultiplier);
    see("m_bossDamageMultiplier", m_bossDamageMultiplier);
    see("m_bossReward", m_bossRewardId);
    see("m_loop", m_loop);
  }
};
// The bosses of a campaign, without the last boss of each city. After the last row, those with m_loop repeat
// for ever.
class BossListDatabase : public TypedDatabase<BossListData> {
 public:
  BossListDatabase() = default;
  explicit BossListDatabase(std::vector<BossListData>);
  const BossListData& GetNextBoss(int bossesKilled) const;
  // Deleted, because an id does not identify a row: the same boss can be in several rows.
  void GetDefinitionByStringId(std::string_view) const = delete;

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
