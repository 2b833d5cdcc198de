#include "view/extras/material_storage.h"

#include "data/characters/prefabs.h"
#include "engine/system/log.h"

namespace PlayerView {
namespace {
constexpr auto sharedEnding = "-SHARED_INSTANCE", transparentEnding = "-TRANSPARENT_INSTANCE";
constexpr float screenLight = 0.25f;  // strength of the glow that getSharedMenuMaterial() gives to a surface
}  // namespace

MaterialStorage::Shared MaterialStorage::copyOf(const Shared& from, Copies& copies, const char* ending) {
  if (!from || from->name.ends_with(ending)) return from;
  auto& copy = copies[from];
  if (!copy) {
    copy = std::make_shared<Material>(*from);
    copy->name += ending;
  }
  return copy;
}

MaterialStorage::Shared MaterialStorage::getSharedGenericMaterial(const Shared& original) {
  return copyOf(original, m_generic, sharedEnding);
}
void MaterialStorage::releaseSharedGenericMaterialReference(const Shared& original) {
  m_generic.erase(original);
}

MaterialStorage::Shared MaterialStorage::instantiateTransparentMaterial(const Shared& opaque) const {
  auto copy = std::make_shared<Material>(*opaque);
  copy->name += transparentEnding;
  copy->shader = Shader::SeeThrough;
  return copy;
}

MaterialStorage::Shared MaterialStorage::getSharedTransparentMaterial(const Shared& opaque) {
  auto& copy = m_transparent[opaque];
  if (!copy) {
    copy = instantiateTransparentMaterial(opaque);
    copy->name += "-SHARED";
  }
  return copy;
}

MaterialStorage::Shared MaterialStorage::getSharedMenuMaterial(const Shared& gameplay) {
  const bool isNew = gameplay && !m_menu.contains(gameplay);
  const Shared copy = copyOf(gameplay, m_menu, sharedEnding);
  if (isNew && copy != gameplay) {
    copy->emission = gameplay->tint;
    copy->emission.a = screenLight;
  }
  return copy;
}

MaterialStorage::Shared MaterialStorage::getSharedKnockedOutMaterialForCharacterPrefab(
    data::CharacterPrefab kind, bool menuVersion) {
  using enum data::CharacterPrefab;
  if (m_knockedOut.empty()) {
    for (const auto known : {Dino, Gorilla, Moth, Tortoise}) {
      const Shared own = std::make_shared<Material>(*sharedMaterial("Materials/knocked_out"));
      m_knockedOut[known] = own;
      m_knockedOutMenu[known] = getSharedMenuMaterial(own);
    }
  }
  const auto& all = menuVersion ? m_knockedOutMenu : m_knockedOut;
  const auto found = all.find(kind);
  if (found != all.end()) return found->second;
  logError("No knocked out material defined for prefab: " + std::string(nameOf(kind)));
  return nullptr;
}
}  // namespace PlayerView
