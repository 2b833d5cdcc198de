#pragma once
#include "data/enums/rewards.h"
#include "engine/screens/image.h"
#include "engine/screens/text.h"

namespace PlayerView {
// The picture of a monster's part in one rarity.
class MonsterMaterial : public Component {
 public:
  Ref<Image> m_glow, m_materialBackingImage, m_evoIconImage;
  FIELDS(m_glow, m_materialBackingImage, m_evoIconImage)

  void Initialise(const std::string& monsterId, data::EvoMaterialType);
  COMPONENT(MonsterMaterial)
};

// A slot that shows how many parts of one rarity the player has. A tap chooses this rarity for crafting. The
// slot is an arrow that points to the rarity that is needed.
class MonsterMaterialHolder : public Component {
 public:
  // Crafted: the slot has the rarity that the next step of evolution needs. Selected: the player crafts from
  // this slot's rarity. Selectable: all other slots.
  ENUM_MEMBER(SelectionState, Selectable, Selected, Crafted)
  Ref<Image> m_backing, m_materialBacking, m_evoIcon;
  Ref<Text> m_amountText, m_rarityText;
  FIELDS(m_backing, m_materialBacking, m_evoIcon, m_amountText, m_rarityText)

  void Initialise(const std::string& monsterId, data::EvoMaterialType, int amount);
  void RefreshVisuals(SelectionState, bool pointingRight);
  void _Select();
  CALLS(_Select)

 private:
  data::EvoMaterialType m_rarity{};
  COMPONENT(MonsterMaterialHolder)
};
}  // namespace PlayerView
