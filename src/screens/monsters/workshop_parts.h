#pragma once
#include "data/enums/rewards.h"
#include "engine/screens/image.h"
#include "engine/screens/smart_text.h"

namespace PlayerView {
// The picture of a material for a monster's evolution. The background shows the material's rarity.
class MonsterMaterial : public Component {
 public:
  Ref<Image> m_glow, m_materialBackingImage, m_evoIconImage;
  FIELDS(m_glow, m_materialBackingImage, m_evoIconImage)

  void Initialise(const std::string& monsterId, data::EvoMaterialType);
  COMPONENT(MonsterMaterial)
};

// Shows how many materials of one rarity the player has for a monster. A tap chooses them for crafting.
class MonsterMaterialHolder : public Component {
 public:
  ENUM_MEMBER(SelectionState,
              Selectable,  // the player can tap these materials to craft from them
              Selected,    // the player will craft from these materials
              Crafted)     // crafting makes these materials, which the next step of evolution needs
  Ref<Image> m_backing, m_materialBacking, m_evoIcon;
  Ref<SmartText> m_amountText, m_rarityText;
  FIELDS(m_backing, m_materialBacking, m_evoIcon, m_amountText, m_rarityText)

  void Initialise(const std::string& monsterId, data::EvoMaterialType, int amount);
  void RefreshVisuals(SelectionState, bool arrowPointsRight);
  void _Select();
  CALLS(_Select)

 private:
  data::EvoMaterialType m_rarity{};
  COMPONENT(MonsterMaterialHolder)
};
}  // namespace PlayerView
