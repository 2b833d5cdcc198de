#include "data/characters/prefabs.h"
#include "data/config/gameplay.h"
#include "data/config/perks.h"
#include "data/config/runestones.h"
#include "engine/fields/numbers.h"
#include "engine/formats/json_records.h"
#include "fight/characters/character_resources.h"
#include "player/tables/csv_row.h"

namespace GameLogic {
using data::PerkType;

namespace {
// Reads a perk from a cell such as "PetAuraBonus=0.2". The number may be missing.
PerkInstance readPerk(const CsvRow& row, size_t column) {
  const std::string_view cell = row.text(column), name = cell.substr(0, cell.find('='));
  const auto type = enumValue(namesOf(PerkType{}), name);
  PerkInstance perk{static_cast<PerkType>(type.value_or(0))};
  const bool hasNumber = name.size() < cell.size();
  if (!type || (hasNumber && !parseNumber(cell.substr(name.size() + 1), perk.Modifier)))
    row.fail(column, "a perk=number");
  const auto* stone =
      App::ConfigRunestones::GetRunestoneData(App::ConfigPerks::SHARED_DATA(perk.Type).LinkedToRunestone);
  if (stone || perk.Modifier == 0) {
    perk.Modifier = App::ConfigPerks::GetBestModifier(stone ? stone->Perk : perk.Type);
  }
  return perk;
}
}  // namespace

void CharacterResources::LoadCsvEnemyCharacter(const std::string& csv, const std::string& file) {
  forEachCsvRow(csv, file, [&](const CsvRow& row) {
    Character& enemy = add(std::string(row.text(0)));
    enemy.Name = row.text(1);
    enemy.Type = row.parseEnumType<data::CharacterType>(3);
    enemy.Prefab = row.parseEnumType<data::CharacterPrefab>(4);
    enemy.Rarity = row.parseInt(5);
    enemy.CoreAiBehaviour = row.parseEnumType<data::AiBehaviourType>(6);
    enemy.BossAiBehaviour = row.parseEnumType<data::AiBehaviourType>(7);
    for (size_t column = 8; column <= 10; ++column) enemy.BossAiParameters.push_back(row.text(column));
    enemy.BossPerk = row.parseEnumType<PerkType>(11);
    enemy.RangedProjectileId = row.text(12);
  });
}

void CharacterResources::LoadCsvPetCharacter(const std::string& csv, const std::string& file) {
  forEachCsvRow(csv, file, [&](const CsvRow& row) {
    constexpr size_t firstPerk = 9;
    Character& pet = add(std::string(row.text(0)));
    pet.Type = data::CharacterType::Pet;
    pet.Name = row.text(1);
    pet.FlavorText = row.text(3);
    pet.ExclusiveText = row.text(4);
    pet.Prefab = row.parseEnumType<data::CharacterPrefab>(5);
    pet.Rarity = row.parseInt(6);
    pet.AvatarSprite = row.text(7);
    pet.CoreAiBehaviour = row.parseEnumType<data::AiBehaviourType>(8);
    for (size_t i = 0; i < App::ConfigGameplay::PET_PERK_MILESTONE_LEVELS.size(); ++i) {
      if (row.text(firstPerk + i).empty()) continue;
      pet.FixedPerks.push_back(
          {App::ConfigGameplay::PET_PERK_MILESTONE_LEVELS[i], readPerk(row, firstPerk + i)});
    }
    pet.RangedProjectileId = row.text(14);
    pet.MainHeroDamagePerHitPct = row.parseFloat(15);
  });
}

void CharacterResources::loadCharacterJson(const std::string& json) {
  const auto read = fromJson<Character>(readJson(json, "character"), "character");
  add(read.Id) = read;
}
}  // namespace GameLogic
