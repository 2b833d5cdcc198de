#include "player/characters/character_skins.h"

#include <algorithm>

#include "data/characters/prefabs.h"
#include "engine/system/log.h"
#include "player/binder.h"
#include "player/tables/csv_row.h"

namespace GameLogic {
namespace {
template <class Fits>
std::vector<const CharacterSkin*> skinsWhere(const std::vector<std::unique_ptr<const CharacterSkin>>& skins,
                                             Fits&& fits) {
  std::vector<const CharacterSkin*> result;
  for (auto& skin : skins) {
    if (fits(*skin)) result.push_back(skin.get());
  }
  return result;
}
}  // namespace

void CharacterSkinResources::loadCsvPetSkins(const std::string& csv, const std::string& file) {
  forEachCsvRow(csv, file, [this](const CsvRow& row) {
    if (getResource(row.text(0))) row.fail(0, "an id that no row above has");
    const auto tags = row.parseStringList(6);
    m_skins.push_back(std::make_unique<const CharacterSkin>(
        CharacterSkin{.Id = std::string(row.text(0)),
                      .Name = row.text(1),
                      .ExclusiveText = row.text(2),
                      .CharacterId = std::string(row.text(3)),
                      .Prefab = row.parseEnumType<data::CharacterPrefab>(4),
                      .Sprite = row.text(5),
                      .AutoUnlock = std::ranges::count(tags, "AutoUnlock") > 0}));
  });
}

const CharacterSkin* CharacterSkinResources::getResource(std::string_view id) const {
  const auto found = std::ranges::find(m_skins, id, [](auto& skin) { return std::string_view(skin->Id); });
  return found == m_skins.end() ? nullptr : found->get();
}
std::vector<const CharacterSkin*> CharacterSkinResources::getResources(std::string_view characterId) const {
  return skinsWhere(m_skins, [&](const CharacterSkin& skin) { return skin.CharacterId == characterId; });
}
std::vector<const CharacterSkin*> CharacterSkinResources::getResourcesWithAutoUnlock() const {
  return skinsWhere(m_skins, [](const CharacterSkin& skin) { return skin.AutoUnlock; });
}

bool CharacterSkins::contains(std::string_view id) const { return std::ranges::count(Instances, id) > 0; }

std::vector<const CharacterSkin*> CharacterSkins::getAll(std::string_view characterId) const {
  auto skins = Binder::CharacterSkinResources->getResources(characterId);
  std::erase_if(skins, [&](auto* skin) { return !contains(skin->Id); });
  return skins;
}

bool CharacterSkins::hasNonOwletSkinsAvailable() const {
  return std::ranges::any_of(Instances, [](auto& id) { return id != MALE_FLEDGLING_SKIN_ID; });
}

void CharacterSkins::grantSkinsThatEveryoneOwns() {
  for (auto* skin : Binder::CharacterSkinResources->getResourcesWithAutoUnlock()) {
    if (!contains(skin->Id)) Instances.push_back(skin->Id);
  }
  for (auto& id : Instances) {
    if (!Binder::CharacterSkinResources->getResource(id)) {
      logError("Cannot link CharacterSkin with id " + id);
    }
  }
}
}  // namespace GameLogic
