#include "fight/dungeon/dungeon_resources.h"

#include <algorithm>

#include "core/numbers/lang_util.h"
#include "data/config/app.h"
#include "data/config/dungeon_rooms.h"
#include "data/config/gameplay.h"
#include "engine/formats/bytes.h"
#include "player/tables/csv_row.h"

namespace GameLogic {
namespace {
constexpr int DEFAULT_BOSS_POOL_WEIGHT = 556;
constexpr std::string_view skeletonPrefix = "Skeleton";

std::string randomDefenderOf(data::CharacterType type) {
  LangUtil::Weights<std::string> kinds;
  for (auto& [id, weight] : App::ConfigGameplay::CHARACTER_SPAWN_WEIGHTS(type))
    kinds.emplace_back(id, weight);
  return LangUtil::GetKeyFromDictionaryWithWeights(kinds);
}

// Returns the boss for this name. The Chinese version of the game replaces some bosses by other characters.
std::string ResolveBossName(const std::string& name) {
  using enum data::CharacterType;
  if (!App::ConfigApp::IsChina()) return name;
  if (name.starts_with(skeletonPrefix)) return randomDefenderOf(Skeleton);
  if (name == "Rat001") return randomDefenderOf(Rat);
  if (name == "Nomad002" || name == "Nomad003") return randomDefenderOf(Nomad);
  if (name == "Goblin001" || name == "Goblin002") return randomDefenderOf(Goblin);
  return name;
}
std::string replaceFirstBossInChina(const std::string& name) {
  static const std::map<std::string, std::string> instead{
      {"Skeleton002", "Hound002"}, {"Skeleton003", "Shroom003"}, {"Skeleton004", "Hound001"},
      {"Skeleton005", "Hound002"}, {"Skeleton006", "Goblin003"}, {"Skeleton007", "Goblin003"},
      {"Skeleton008", "Hound001"}};
  if (!App::ConfigApp::IsChina() || !name.starts_with(skeletonPrefix)) return name;
  const auto found = instead.find(name);
  return found == instead.end() ? "Rat003" : found->second;
}

// Replaces some bosses for the Chinese version, and removes repeated ones. Each boss keeps its first weight.
std::vector<std::pair<std::string, int>> makeBossPool(
    const std::vector<std::pair<std::string, int>>& written) {
  std::vector<std::pair<std::string, int>> pool;
  for (auto& [name, weight] : written) {
    const std::string boss = ResolveBossName(name);
    if (!std::ranges::count(pool, boss, &std::pair<std::string, int>::first)) pool.emplace_back(boss, weight);
  }
  return pool;
}

Dungeon readDungeon(const CsvRow& row) {
  const auto bosses = row.parseStringIntList(9, DEFAULT_BOSS_POOL_WEIGHT);
  Dungeon dungeon{
      .Id = std::string(row.text(0)),
      .Name = row.text(1),
      .LevelRequirement = row.parseInt(2),
      .ExploreCost = row.parseInt(3),
      .BaseDifficulty = row.parseInt(4),
      .EnergyCost = row.parseInt(5),
      .PrimaryMinionType = row.parseEnumType<data::CharacterType>(7),
      .SecondaryMinionType = row.parseEnumType<data::CharacterType>(8),
      .BossPool = makeBossPool(bosses),
      .FtueBoss = {},
      .EliteTag = row.text(10) == "Elite",
      .Theme = row.parseEnumType<data::DungeonThemeType>(11),
      .Mood = std::string(row.text(12)),
      .MapStyle = std::string(row.text(13)),
      .LootPool = row.parseStringList(14),
      .LayoutPool = row.parseStringList(15),
  };
  if (!bosses.empty() && !dungeon.EliteTag) dungeon.FtueBoss = replaceFirstBossInChina(bosses.front().first);
  return dungeon;
}

// A dungeon for tests. getDungeons() does not list it.
Dungeon createDebugDungeon() {
  return {.Id = "Debug1",
          .PrimaryMinionType = data::CharacterType::Skeleton,
          .BossPool = {{"Skeleton005", 100}},
          .FtueBoss = {},
          .EliteTag = true,
          .Theme = data::DungeonThemeType::Theme001,
          .Mood = "MoodSahara",
          .MapStyle = {},
          .LootPool = {},
          .LayoutPool = App::ConfigDungeons::DEFAULT_DUNGEON_LAYOUT_POOL};
}
}  // namespace

std::string Dungeon::getBossId(bool afterPrestige, int district) const {
  if (!afterPrestige && !FtueBoss.empty()) return FtueBoss;
  const auto number = static_cast<uint32_t>(district);
  std::string bytes;
  for (int shift = 0; shift < 32; shift += 8) bytes += char(number >> shift);
  return LangUtil::GetKeyFromDictionaryWithWeights(BossPool, xxHash(bytes, 1));
}

std::string Dungeon::getRandomMinionId() const {
  const bool isFirst = SecondaryMinionType == data::CharacterType::UNSPECIFIED ||
                       gameRandom().fraction() <= App::ConfigGameplay::SPAWN_CHANCE_FROM_PRIMARY_MINION_POOL;
  return randomDefenderOf(isFirst ? PrimaryMinionType : SecondaryMinionType);
}

DungeonResources::DungeonResources() : DungeonResources(readCsvResource(source)) {}

DungeonResources::DungeonResources(const std::string& csv) {
  forEachCsvRow(csv, std::string(source) + ".csv", [this](const CsvRow& row) {
    const auto [place, isNew] = m_resources.try_emplace(std::string(row.text(0)), readDungeon(row));
    if (!isNew) row.fail(0, "an id that no row above has");
    m_inOrder.push_back(&place->second);
  });
  Dungeon debug = createDebugDungeon();
  m_resources.try_emplace(debug.Id, std::move(debug));
}

std::vector<const Dungeon*> DungeonResources::getDungeons(data::DungeonThemeType theme) const {
  std::vector<const Dungeon*> found;
  std::ranges::copy_if(m_inOrder, std::back_inserter(found),
                       [theme](auto* dungeon) { return dungeon->Theme == theme; });
  return found;
}

std::vector<data::CharacterType> DungeonResources::getMinionCharacterTypes(
    data::DungeonThemeType theme) const {
  std::vector<data::CharacterType> types;
  for (auto* dungeon : m_inOrder) {
    if (dungeon->Theme != theme) continue;
    for (const auto type : {dungeon->PrimaryMinionType, dungeon->SecondaryMinionType}) {
      if (type != data::CharacterType::UNSPECIFIED && !std::ranges::count(types, type)) types.push_back(type);
    }
  }
  return types;
}

const Dungeon* DungeonResources::getResource(std::string_view id) const {
  const auto found = m_resources.find(id);
  return found == m_resources.end() ? nullptr : &found->second;
}
}  // namespace GameLogic
