#pragma once
#include <map>
#include <string>
#include <vector>

#include "data/enums/characters.h"
#include "data/enums/dungeon.h"

namespace GameLogic {
// A row of JDW/Rules/Dungeon-Instances, which describes one or more districts.
struct Dungeon {
  std::string Id;
  TextKey Name;
  int LevelRequirement = 0, ExploreCost = 0, BaseDifficulty = 0, EnergyCost = 0;
  data::CharacterType PrimaryMinionType{}, SecondaryMinionType{};
  std::vector<std::pair<std::string, int>> BossPool;  // boss ids, with weights for the choice in getBossId()
  std::string FtueBoss;  // the only boss before the player's first prestige; empty: one of BossPool
  bool EliteTag = false;
  data::DungeonThemeType Theme{};
  std::string Mood, MapStyle;
  std::vector<std::string> LootPool, LayoutPool;

  bool hasBoss() const { return !BossPool.empty(); }
  // Returns the dungeon's boss for the district. Nothing uses this yet.
  std::string getBossId(bool afterPrestige, int district) const;
  // Returns the id of a random defender, of PrimaryMinionType or SecondaryMinionType. Nothing uses this yet.
  std::string getRandomMinionId() const;
};

// The dungeons of the game, by id and by theme.
class DungeonResources {
 public:
  static constexpr std::string_view source = "JDW/Rules/Dungeon-Instances";
  // Reads the dungeons from this text. Throws an error if a cell is wrong.
  explicit DungeonResources(const std::string& csv);
  DungeonResources();  // reads the game's own CSV file, DungeonResources::source

  const Dungeon* getResource(std::string_view id) const;  // null if there is no such dungeon
  std::vector<const Dungeon*> getDungeons(data::DungeonThemeType) const;
  // Returns the types of defenders in the dungeons of a theme, each once. So far, this runs only in tests.
  std::vector<data::CharacterType> getMinionCharacterTypes(data::DungeonThemeType) const;

 private:
  std::map<std::string, Dungeon, std::less<>> m_resources;
  std::vector<const Dungeon*> m_inOrder;
};
}  // namespace GameLogic
