#include "screens/monsters/workshop_parts.h"

#include "data/looks/art_resource_system.h"
#include "engine/formats/utf8.h"
#include "screens/monsters/workshop.h"
#include "ui/menus/menu_texts.h"
#include "ui/widgets/monster_visuals.h"
#include "ui/widgets/words.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(MonsterMaterial)
DEFINE_COMPONENT(MonsterMaterialHolder)

namespace {
const data::RewardItemResource& artOf(data::EvoMaterialType rarity) {
  return *Binder::ArtResources->RewardItems.GetResourceForEvoMaterial(rarity);
}
Sprite iconOf(const std::string& monsterId) {
  const auto* art = Binder::ArtResources->MonsterPortraits.GetResource(monsterId);
  return art ? art->EvoIconSprite : Sprite();
}
}  // namespace

void MonsterMaterial::Initialise(const std::string& monsterId, data::EvoMaterialType rarity) {
  m_glow->colour = artOf(rarity).Primary;
  m_materialBackingImage->sprite = artOf(rarity).LargeSprite;
  m_evoIconImage->sprite = iconOf(monsterId);
}

void MonsterMaterialHolder::Initialise(const std::string& monsterId, data::EvoMaterialType rarity,
                                       int amount) {
  m_rarity = rarity;
  m_backing->colour = artOf(rarity).Primary;
  m_materialBacking->sprite = artOf(rarity).LargeSprite;
  m_evoIcon->sprite = iconOf(monsterId);
  m_amountText->text = MenuHelpers::BigValueToString(amount, 0);
  m_rarityText->setTranslatedText(
      [rarity] { return upperCase(MonsterVisualUtils::GetRarityFromTier(int(rarity))); });
}

void MonsterMaterialHolder::RefreshVisuals(SelectionState look, bool arrowPointsRight) {
  constexpr float chosen = 1.14f;
  const float size = look == SelectionState::Selected ? chosen : 1;
  object().setLocalScale({size, size, 1});
  m_backing->sprite = look == SelectionState::Crafted ? "slot" : "pointer";
  m_backing->object().setLocalScale({arrowPointsRight ? 1.f : -1.f, 1, 1});
}

void MonsterMaterialHolder::_Select() {
  object().findHereOrAbove<MonsterCraftPanel>()->SelectMaterial(m_rarity);
}
}  // namespace PlayerView
