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

// Shows how many parts of one rarity the player has. A tap chooses these parts for crafting.
class MonsterMaterialHolder : public Component {
 public:
  ENUM_MEMBER(SelectionState,
              Selectable,  // any rarity but the two below
              Selected,    // the rarity that the player gives for crafting
              Crafted)     // the rarity that the monster needs for its next step of evolution
  Ref<Image> m_backing, m_materialBacking, m_evoIcon;
  Ref<Text> m_amountText, m_rarityText;
  FIELDS(m_backing, m_materialBacking, m_evoIcon, m_amountText, m_rarityText)

  void Initialise(const std::string& monsterId, data::EvoMaterialType, int amount);
  // `pointingRight`: whether the arrow in the background points right, to the rarity that the monster needs.
  void RefreshVisuals(SelectionState, bool pointingRight);
  void _Select();
  CALLS(_Select)

 private:
  data::EvoMaterialType m_rarity{};
  COMPONENT(MonsterMaterialHolder)
};
}  // namespace PlayerView
