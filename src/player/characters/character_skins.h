#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/fields/fields.h"

namespace data {
enum class CharacterPrefab : int;
}

namespace GameLogic {
// A skin: another look for one character.
struct CharacterSkin {
  std::string Id;
  TextKey Name, ExclusiveText;
  std::string CharacterId;  // the character that can wear the skin
  data::CharacterPrefab Prefab{};
  ::Sprite Sprite;
  bool AutoUnlock = false;  // whether every player owns the skin
};

// All skins of the game.
class CharacterSkinResources {
 public:
  // Adds skins from CSV without a header row. The game has no such file yet.
  void loadCsvPetSkins(const std::string& csv, const std::string& file);

  const CharacterSkin* getResource(std::string_view id) const;  // null if there is no such skin
  std::vector<const CharacterSkin*> getResources(std::string_view characterId) const;
  std::vector<const CharacterSkin*> getResourcesWithAutoUnlock() const;

 private:
  std::vector<std::unique_ptr<const CharacterSkin>> m_skins;  // in the order in which the CSV files list them
};

// The skins that a player owns, by their ids.
struct CharacterSkins {
  static constexpr std::string_view MALE_FLEDGLING_SKIN_ID = "Pet016_Male";
  std::vector<std::string> Instances;

  bool contains(std::string_view id) const;
  std::vector<const CharacterSkin*> getAll(std::string_view characterId) const;
  // Whether the player owns any skin except MALE_FLEDGLING_SKIN_ID, that of a young owl. Only tests use this
  // yet.
  bool hasNonOwletSkinsAvailable() const;
  // Gives the player all skins with AutoUnlock. Logs an error for each of his skins that the game no longer
  // has.
  void grantSkinsThatEveryoneOwns();
};
}  // namespace GameLogic
