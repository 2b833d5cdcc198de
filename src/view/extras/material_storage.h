#pragma once
#include <map>
#include <memory>

#include "engine/motion/material.h"

namespace data {
enum class CharacterPrefab : int;
}

namespace PlayerView {
// Makes changed copies of materials, which several models can share. Only tests use this class so far.
class MaterialStorage {
 public:
  using Shared = std::shared_ptr<Material>;

  Shared getSharedGenericMaterial(const Shared& original);
  void releaseSharedGenericMaterialReference(const Shared& original);
  Shared getSharedTransparentMaterial(const Shared& opaque);
  Shared instantiateTransparentMaterial(const Shared& opaque) const;  // makes a new copy at each call
  // Returns a copy that glows slightly, for menus.
  Shared getSharedMenuMaterial(const Shared& gameplay);
  Shared getSharedKnockedOutMaterialForCharacterPrefab(data::CharacterPrefab, bool menuVersion);

 private:
  using Copies = std::map<Shared, Shared>;
  static Shared copyOf(const Shared&, Copies&, const char* ending);
  Copies m_generic, m_transparent, m_menu;
  std::map<data::CharacterPrefab, Shared> m_knockedOut, m_knockedOutMenu;
};
}  // namespace PlayerView
