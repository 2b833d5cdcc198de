#pragma once
#include "data/enums/characters.h"
#include "data/enums/rewards.h"
#include "data/enums/task_panel_item_type.h"
#include "engine/fields/fields.h"
#include "engine/scene/colour.h"
#include "engine/scene/curve.h"
#include "engine/scene/vector.h"

namespace data {
constexpr Colour rgb(int r, int g, int b) { return {r / 255.f, g / 255.f, b / 255.f}; }

// The colours of damage numbers, of rarities, of highlighted words in texts, and of the bonuses of monster
// families.
struct TextColourResources {
  static constexpr std::string_view resource = "ArtResourceObjects/TextColourResources";
  struct CombatColours {
    Colour DamageColour = rgb(228, 221, 204);
    Colour CleaveDamageColour = rgb(228, 221, 204);
    Colour SkillDamageColour = rgb(200, 156, 233);
    Colour CritColour = rgb(255, 235, 4);
    Colour DeflectedColor{0.5f, 0.5f, 0.5f};
    Colour PetDamageColor = rgb(233, 227, 156);
    FIELDS(DamageColour, CleaveDamageColour, SkillDamageColour, CritColour, DeflectedColor, PetDamageColor)
  };
  CombatColours Player;
  CombatColours Enemy{.DamageColour = rgb(228, 10, 10),
                      .CleaveDamageColour = rgb(228, 10, 10),
                      .SkillDamageColour = rgb(0, 255, 255),
                      .CritColour = rgb(255, 150, 0)};
  Colour Highlight = rgb(221, 233, 25), Superhighlight = rgb(221, 233, 25);
  Colour CategoryNormal, CategoryCityBonus = rgb(255, 235, 4), CategoryEventBonus = rgb(0, 255, 0);

  static Colour GetColorFromRarity(EvoMaterialType);  // white for `None`
  FIELDS(Player, Enemy, Highlight, Superhighlight, CategoryNormal, CategoryCityBonus, CategoryEventBonus)
};

// The icons of the items in the task panel.
struct TaskPanelItemResources {
  static constexpr std::string_view resource = "ArtResourceObjects/TaskPanelItemResources";
  struct Content {
    Vector2 IconOffset, IconSize;
    Sprite IconSprite;
    Colour SparklesColor{0, 0, 0, 0};
    FIELDS(IconOffset, IconSize, IconSprite, SparklesColor)
  };
  std::map<TaskPanelItemType, Content> m_items;
  Content GetTaskPanelItem(TaskPanelItemType) const;  // an empty Content if this type has no icon
  FIELDS(m_items)
};

// The icons of status effects in a fight. Despite its name, it has no icons of skill trees.
struct SkillNodeIconResources {
  static constexpr std::string_view resource = "ArtResourceObjects/SkillNodeIconResources";
  struct SkillNodeIcon {
    FreeText Id;
    Sprite Icon;
    WORDS(Id, Icon)
    FIELDS(Id, Icon)
  };
  Sprite m_defaultFallbackIcon;
  std::vector<SkillNodeIcon> m_skillNodeIcons;
  std::string_view GetSpriteById(std::string_view statusEffectIconId) const;
  FIELDS(m_defaultFallbackIcon, m_skillNodeIcons)
};

ENUM(DialogCharacterType, Fan, General, Anchor, None)
ENUM(DialogCharacterExpressionType, Neutral, Happy, Sad, Angry)

// The speakers in lessons, and their portraits.
struct DialogResources {
  static constexpr std::string_view resource = "ArtResourceObjects/DialogResources";
  struct CharacterExpressions {
    Sprite Neutral, Happy, Sad, Angry;
    FIELDS(Neutral, Happy, Sad, Angry)
  };
  struct DialogCharacterResource {
    DialogCharacterType CharacterType{};
    TextKey StringId;
    CharacterExpressions Full, Small;
    std::string_view GetExpression(DialogCharacterExpressionType, bool isFullPortrait) const;
    WORDS(CharacterType, StringId)
    FIELDS(CharacterType, StringId, Full, Small)
  };
  std::vector<DialogCharacterResource> m_characters;
  const DialogCharacterResource* GetCharacterResource(DialogCharacterType) const;
  // Returns the portrait of a speaker; empty if there is none. Nothing uses it yet.
  std::string_view GetSprite(DialogCharacterType, DialogCharacterExpressionType, bool isFullPortrait) const;
  LINES(m_characters)
  FIELDS(m_characters)
};

// How the camera shakes: a curve of its strength over the duration.
struct CameraShakePreset {
  Curve curve{{{0, 1}, {1, 0}}};
  float duration = 0.5f;  // how long the camera shakes, in seconds
  float amplitude = 1;    // how strongly the camera shakes where `curve` is 1; 10 is like an earthquake
  FIELDS(curve, duration, amplitude)
};
struct CameraShakeResources {
  static constexpr std::string_view resource = "ArtResourceObjects/CameraShakeResources";
  CameraShakePreset Footstep;  // how the camera shakes when the active monster puts a foot down
  FIELDS(Footstep)
};

ENUM(ProfileType, MonsterCollection, MonsterProfile, Pet, Evo, GachaSequence, JoinBossHunt)

// How an offer looks.
struct LTOVisualConfig {
  FreeText VisualThemeId;
  Colour TitleGradientColor, BackgroundColorOverlay, OuterBannerColor, InnerBannerColor, DescriptionTextColor,
      SunburstColor, BottomColor;
  ColourGradient BannerGradient;
  Sprite BackgroundImage, RewardImage;
  ProfileType ProfileTypeFor3dContent{};
  bool Toggle3dContent = false, ToggleRewardDetails = true, ToggleFanImage = false,
       ToggleNonSalePrice = false;
  WORDS(VisualThemeId)
  FIELDS(VisualThemeId, TitleGradientColor, BackgroundColorOverlay, OuterBannerColor, InnerBannerColor,
         DescriptionTextColor, SunburstColor, BottomColor, BannerGradient, BackgroundImage, RewardImage,
         ProfileTypeFor3dContent, Toggle3dContent, ToggleRewardDetails, ToggleFanImage, ToggleNonSalePrice)
};
struct LTOVisualConfigResources {
  static constexpr std::string_view resource = "ArtResourceObjects/LTOVisualConfigResources";
  std::vector<LTOVisualConfig> m_visualConfigs;
  const LTOVisualConfig* GetConfig(std::string_view visualTheme) const;  // null if there is no such theme
  LINES(m_visualConfigs)
  FIELDS(m_visualConfigs)
};
}  // namespace data
