#pragma once
#include <map>
#include <string>
#include <vector>

#include "data/enums/characters.h"
#include "data/enums/dungeon.h"

namespace GameLogic {
// A place of the campaign: who waits there, and what it takes to go.
struct Dungeon {
  std::string Id;
  TextKey Name;
  int LevelRequirement = 0, ExploreCost = 0, BaseDifficulty = 0, EnergyCost = 0;
  data::CharacterType PrimaryMinionType{}, SecondaryMinionType{};
  std::vector<std::pair<std::string, int>> BossPool;  // with the weight of each
  std::string FtueBoss;                               // for players who have never retired
  bool EliteTag = false;
  data::DungeonThemeType Theme{};
  std::string Mood, MapStyle;
  std::vector<std::string> LootPool, LayoutPool;

  bool hasBoss() const { return !BossPool.empty(); }
  // Who waits on a floor: always the same. Who has never retired meets the first of them.
  std::string getBossId(bool hasRetired, int floor) const;
  std::string getRandomMinionId() const;  // of its first family more often than of its second
};

// The dungeons, from a rule file without a heading.
class DungeonResources {
 public:
  static constexpr std::string_view source = "JDW/Rules/Dungeon-Instances";
  explicit DungeonResources(const std::string& csv);  // throws what is wrong with it
  DungeonResources();                                 // the game's own

  const Dungeon* getResource(std::string_view id) const;  // none if there is no such dungeon
  std::vector<const Dungeon*> getDungeons(data::DungeonThemeType) const;
  // The families that defend a theme's dungeons, each once
  std::vector<data::CharacterType> getMinionCharacterTypes(data::DungeonThemeType) const;

 private:
  std::map<std::string, Dungeon, std::less<>> m_resources;
  std::vector<const Dungeon*> m_inOrder;
};
}  // namespace GameLogic
