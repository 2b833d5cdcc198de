#include "data/looks/screen_art.h"

#include "data/tables/find.h"

namespace data {
Colour TextColourResources::GetColorFromRarity(EvoMaterialType type) {
  switch (type) {
    case EvoMaterialType::Common: return rgb(195, 220, 254);
    case EvoMaterialType::Rare: return rgb(73, 221, 255);
    case EvoMaterialType::Epic: return rgb(242, 0, 241);
    case EvoMaterialType::Legendary: return rgb(255, 216, 0);
    case EvoMaterialType::Mythic: return rgb(237, 25, 105);
    default: return {};
  }
}

TaskPanelItemResources::Content TaskPanelItemResources::GetTaskPanelItem(TaskPanelItemType type) const {
  const auto found = m_items.find(type);
  return found == m_items.end() ? Content() : found->second;
}

std::string_view SkillNodeIconResources::GetSpriteById(std::string_view statusEffectIconId) const {
  const auto* icon = findBy(m_skillNodeIcons, &SkillNodeIcon::Id, statusEffectIconId);
  return icon ? icon->Icon : m_defaultFallbackIcon;
}

std::string_view DialogResources::DialogCharacterResource::GetExpression(
    DialogCharacterExpressionType expression, bool isFullPortrait) const {
  const auto& faces = isFullPortrait ? Full : Small;
  switch (expression) {
    case DialogCharacterExpressionType::Happy: return faces.Happy;
    case DialogCharacterExpressionType::Sad: return faces.Sad;
    case DialogCharacterExpressionType::Angry: return faces.Angry;
    default: return faces.Neutral;
  }
}
const DialogResources::DialogCharacterResource* DialogResources::GetCharacterResource(
    DialogCharacterType type) const {
  return findBy(m_characters, &DialogCharacterResource::CharacterType, type);
}
std::string_view DialogResources::GetSprite(DialogCharacterType type,
                                            DialogCharacterExpressionType expression,
                                            bool isFullPortrait) const {
  const auto* speaker = GetCharacterResource(type);
  return speaker ? speaker->GetExpression(expression, isFullPortrait) : "";
}

const LTOVisualConfig* LTOVisualConfigResources::GetConfig(std::string_view visualTheme) const {
  return findBy(m_visualConfigs, &LTOVisualConfig::VisualThemeId, visualTheme);
}
}  // namespace data
